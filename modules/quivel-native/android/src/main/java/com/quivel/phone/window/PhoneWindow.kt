package com.quivel.phone.window

import android.app.Activity
import android.content.Intent
import android.os.Bundle
import com.quivel.phone.calls.NotifiedCalls
import com.quivel.phone.push.Notifications
import expo.modules.core.interfaces.ReactActivityLifecycleListener

/** Follows the app's one window. */
class PhoneWindow : ReactActivityLifecycleListener {
  private var activity: Activity? = null

  override fun onCreate(activity: Activity, savedInstanceState: Bundle?) {
    this.activity = activity
    activity.takeCall(activity.intent)
    PictureInPicture.follow(activity)
    KeyboardWatch(activity.window).start()
  }

  override fun onNewIntent(intent: Intent): Boolean {
    // Where Android had ended the app, its code only starts now, and asks the window later for the link that was tapped.
    activity?.intent = intent
    activity?.takeCall(intent)
    return false
  }

  override fun onResume(activity: Activity) {
    inFront = true
    OverLockScreen.comeToFront(activity)
    KeyWatch.install(activity.window)
  }

  override fun onPause(activity: Activity) {
    inFront = false
    PictureInPicture.keepDrawing(activity)
  }

  override fun onUserLeaveHint(activity: Activity) = PictureInPicture.leaving(activity)

  override fun onDestroy(activity: Activity) {
    if (this.activity === activity) this.activity = null
  }

  companion object {
    /** Whoever looks at the app hears and sees there what has come. */
    @Volatile var inFront = false
      private set
  }
}

/** A call shows on a locked phone only if its window may from the start. Nothing but its own notification asks for that. */
private fun Activity.takeCall(intent: Intent?) {
  val link = intent?.data?.takeIf { it.scheme == "quivel" && it.host == "incoming" } ?: return
  val callId = link.lastPathSegment ?: return
  val notifications = Notifications(applicationContext)
  val answer = link.getQueryParameter("answer")
  val hash = notifications.secretHashOf(callId)
  if (!NotifiedCalls.here.tap(callId, link.getQueryParameter("secret"), hash, answer)) return
  OverLockScreen.allow(this)
  // The app takes a moment to start: whoever has answered would hear it ring on.
  if (answer != null) notifications.cancelCall(callId)
}
