package com.quivel.phone.calls

import android.Manifest
import android.app.Notification
import android.app.Service
import android.content.Context
import android.content.Intent
import android.content.pm.PackageManager
import android.content.pm.ServiceInfo
import android.os.IBinder
import androidx.core.app.NotificationCompat
import androidx.core.app.NotificationManagerCompat
import androidx.core.app.Person
import androidx.core.app.ServiceCompat
import androidx.core.content.ContextCompat
import com.quivel.phone.QuivelNativeModule
import com.quivel.phone.R
import com.quivel.phone.push.Channels
import com.quivel.phone.push.Kind
import com.quivel.phone.push.Sounds
import com.quivel.phone.push.openInApp

data class OngoingCall(val callId: String, val conversationId: String, val title: String, val video: Boolean)

private const val ONGOING = 4

/**
 * Keeps the microphone, and the camera of a video call, while the app is in the background. Android allows
 * both only to a service that was started while the app was seen, and that shows a notification.
 */
class OngoingCallService : Service() {
  private var inFront = false

  override fun onBind(intent: Intent?): IBinder? = null

  override fun onStartCommand(intent: Intent?, flags: Int, startId: Int): Int {
    val call = current
    if (call == null) {
      stopSelf()
      return START_NOT_STICKY
    }
    try {
      ServiceCompat.startForeground(this, ONGOING, notification(call), serviceTypes(call.video, ::isGranted))
      inFront = true
    } catch (_: RuntimeException) {
      // Not allowed just now: what runs keeps the microphone, and without it the call lasts while the app is seen.
      if (inFront) NotificationManagerCompat.from(this).notify(ONGOING, notification(call)) else stopSelf()
    }
    return START_NOT_STICKY
  }

  /** Somebody swiped the app away: its call ends with it, also for the others. */
  override fun onTaskRemoved(rootIntent: Intent?) {
    current?.let { QuivelNativeModule.tell("callEnd", "callId" to it.callId) }
    stop(this)
  }

  private fun notification(call: OngoingCall): Notification {
    val channel = Channels(this).open(Kind.ONGOING_CALL, Sounds("", "", vibrate = false))
    val with = Person.Builder().setName(call.title.ifBlank { "Quivel" }).build()
    return NotificationCompat.Builder(this, channel)
      .setSmallIcon(R.drawable.quivel_notification)
      .setStyle(NotificationCompat.CallStyle.forOngoingCall(with, CallButtons.hangUp(this, call.callId)))
      .setContentTitle(call.title)
      .setContentText(if (call.video) "Ongoing video call" else "Ongoing call")
      .setContentIntent(openInApp(this, "/call"))
      .setCategory(NotificationCompat.CATEGORY_CALL)
      .setForegroundServiceBehavior(NotificationCompat.FOREGROUND_SERVICE_IMMEDIATE)
      .setWhen(since)
      .setUsesChronometer(true)
      .setOngoing(true)
      .build()
  }

  private fun isGranted(permission: String) =
    ContextCompat.checkSelfPermission(this, permission) == PackageManager.PERMISSION_GRANTED

  companion object {
    @Volatile private var current: OngoingCall? = null
    @Volatile private var since = 0L

    val isOn: Boolean
      get() = current != null

    /** Also for a call that goes on: its title may be another one, or its camera on. */
    fun start(context: Context, call: OngoingCall) {
      if (current?.callId != call.callId) since = System.currentTimeMillis()
      current = call
      try {
        // An ordinary start: one "for the foreground" ends the app when the call is over too soon.
        context.startService(Intent(context, OngoingCallService::class.java))
      } catch (_: RuntimeException) {
        // The app is in the background, and no service of it runs.
      }
    }

    fun stop(context: Context) {
      current = null
      context.stopService(Intent(context, OngoingCallService::class.java))
      NotificationManagerCompat.from(context).cancel(ONGOING)
    }
  }
}

/** Android refuses a service that names a type whose permission isn't granted. To listen takes none. */
fun serviceTypes(video: Boolean, isGranted: (permission: String) -> Boolean): Int {
  val microphone = if (isGranted(Manifest.permission.RECORD_AUDIO)) ServiceInfo.FOREGROUND_SERVICE_TYPE_MICROPHONE else 0
  val camera = if (video && isGranted(Manifest.permission.CAMERA)) ServiceInfo.FOREGROUND_SERVICE_TYPE_CAMERA else 0
  return (microphone or camera).takeIf { it != 0 } ?: ServiceInfo.FOREGROUND_SERVICE_TYPE_MEDIA_PLAYBACK
}
