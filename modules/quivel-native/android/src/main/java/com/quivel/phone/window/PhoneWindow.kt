package com.quivel.phone.window

import android.app.Activity
import android.content.Intent
import android.os.Build
import android.os.Bundle
import android.view.WindowManager
import expo.modules.core.interfaces.ReactActivityLifecycleListener

/** Follows the app's one window. */
class PhoneWindow : ReactActivityLifecycleListener {
  private var activity: Activity? = null

  override fun onCreate(activity: Activity, savedInstanceState: Bundle?) {
    this.activity = activity
    if (isRinging(activity.intent)) activity.showOverLockScreen(true)
    PictureInPicture.follow(activity)
  }

  override fun onNewIntent(intent: Intent): Boolean {
    if (isRinging(intent)) activity?.showOverLockScreen(true)
    return false
  }

  override fun onResume(activity: Activity) {
    inFront = true
    KeyWatch.install(activity.window)
  }

  override fun onPause(activity: Activity) {
    inFront = false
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
private fun isRinging(intent: Intent?) = intent?.data?.let { it.scheme == "quivel" && it.host == "incoming" } ?: false

fun Activity.showOverLockScreen(on: Boolean) {
  if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.O_MR1) {
    setShowWhenLocked(on)
    setTurnScreenOn(on)
  } else {
    @Suppress("DEPRECATION")
    setFlags(on, WindowManager.LayoutParams.FLAG_SHOW_WHEN_LOCKED or WindowManager.LayoutParams.FLAG_TURN_SCREEN_ON)
  }
}

fun Activity.keepScreenOn(on: Boolean) = setFlags(on, WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON)

private fun Activity.setFlags(on: Boolean, flags: Int) = if (on) window.addFlags(flags) else window.clearFlags(flags)
