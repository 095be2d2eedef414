package com.quivel.phone.window

import android.app.Activity
import android.content.Intent
import android.os.Bundle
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
    activity.showOnceUnlocked()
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

/** A ringing call shows on a locked phone only if its window may from the start. */
private fun Activity.takeCall(intent: Intent?) {
  val link = intent?.data?.takeIf { it.scheme == "quivel" && it.host == "incoming" } ?: return
  // Opened from the list of recent apps, a window gets the link that opened it long ago.
  if (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0) return
  hideWhileLocked()
  showOverLockScreen(true)
  // The app takes a moment to start: whoever has answered would hear it ring on.
  if (link.getQueryParameter("answer") == "1") link.lastPathSegment?.let(Notifications(applicationContext)::cancelCall)
}
