package com.quivel.phone.calls

import android.app.PendingIntent
import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import android.net.Uri
import com.quivel.phone.QuivelNativeModule
import com.quivel.phone.push.Notifications
import com.quivel.phone.push.PushSettings
import com.quivel.phone.push.Server
import java.io.IOException
import kotlin.concurrent.thread

private const val DECLINE = "com.quivel.phone.DECLINE"
private const val HANG_UP = "com.quivel.phone.HANG_UP"
private const val CALL_ID = "callId"

/** Android ends an app whose button takes 10 s. */
private const val LONGEST_MS = 8_000L

/** The buttons of a call's notifications that open no screen. */
class CallButtons : BroadcastReceiver() {
  override fun onReceive(context: Context, intent: Intent) {
    val callId = intent.getStringExtra(CALL_ID) ?: return
    when (intent.action) {
      DECLINE -> declineCall(context, callId)
      HANG_UP -> {
        QuivelNativeModule.tell("callEnd", "callId" to callId)
        OngoingCallService.stop(context)
      }
    }
  }

  private fun declineCall(context: Context, callId: String) {
    Notifications(context).cancelCall(callId)
    QuivelNativeModule.tell("callDeclined", "callId" to callId)
    val settings = PushSettings.read(context) ?: return
    val posting = thread {
      try {
        val server = Server(settings)
        val path = "/calls/${Uri.encode(callId)}/decline"
        try {
          server.post(path)
        } catch (_: IOException) {
          server.post(path)
        }
      } catch (_: IOException) {
        // Without a network the ringing ends by itself.
      }
    }
    val work = goAsync()
    thread {
      posting.join(LONGEST_MS)
      work.finish()
    }
  }

  companion object {
    fun decline(context: Context, callId: String) = button(context, DECLINE, callId)

    fun hangUp(context: Context, callId: String) = button(context, HANG_UP, callId)

    private fun button(context: Context, action: String, callId: String): PendingIntent {
      val intent = Intent(context, CallButtons::class.java)
        .setAction(action)
        .setData(Uri.fromParts("call", callId, null)) // Tells two calls' buttons apart.
        .putExtra(CALL_ID, callId)
      return PendingIntent.getBroadcast(context, 0, intent, PendingIntent.FLAG_IMMUTABLE)
    }
  }
}
