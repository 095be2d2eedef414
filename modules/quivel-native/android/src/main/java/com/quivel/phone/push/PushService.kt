package com.quivel.phone.push

import android.content.Context
import android.os.Build
import android.os.SystemClock
import com.google.firebase.FirebaseApp
import com.google.firebase.messaging.FirebaseMessaging
import com.google.firebase.messaging.FirebaseMessagingService
import com.google.firebase.messaging.RemoteMessage
import com.quivel.phone.QuivelNativeModule
import com.quivel.phone.calls.OngoingCallService
import com.quivel.phone.window.PhoneWindow
import java.time.DateTimeException

/** Takes what the server sends, one after another. */
class PushService : FirebaseMessagingService() {
  override fun onNewToken(token: String) = QuivelNativeModule.tell("pushToken")

  override fun onMessageReceived(message: RemoteMessage) = synchronized(PushSettings) {
    // Whoever was signed in may have gone with the app, which then left what it showed.
    val settings = PushSettings.read(this) ?: return Notifications(applicationContext).cancelAll()
    val push = readPush(message.data, settings.meId) ?: return
    val memory = PushMemory(this, settings.keep)
    val desk = memory.desk()
    val now = Situation(timeNow(), PhoneWindow.inFront, OngoingCallService.isOn)
    val step = desk.take(push, now)
    memory.keep(desk)
    Notifications(applicationContext).run(step, settings)
  }
}

/** By the network's clock where the phone has one: by its own, which may be hours ahead, no call would ring. */
fun timeNow(): Long {
  if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) {
    try {
      return SystemClock.currentNetworkTimeClock().millis()
    } catch (_: DateTimeException) {
      // Not yet asked since the phone started.
    }
  }
  return System.currentTimeMillis()
}

/** Null without the owner's Firebase project, and while there is none: "pushToken" follows then. */
fun pushToken(context: Context, answer: (String?) -> Unit) {
  if (FirebaseApp.getApps(context).isEmpty()) return answer(null)
  FirebaseMessaging.getInstance().token.addOnCompleteListener { task ->
    answer(if (task.isSuccessful) task.result else null)
  }
}
