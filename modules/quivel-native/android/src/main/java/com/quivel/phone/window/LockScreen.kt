package com.quivel.phone.window

import android.app.Activity
import android.app.KeyguardManager
import android.content.Context
import android.os.Build
import android.view.View
import android.view.WindowManager

private const val LOOK_MS = 200L
private const val FRAMES_MS = 50L

fun isLocked(context: Context): Boolean = context.getSystemService(KeyguardManager::class.java).isKeyguardLocked

/** Lets a call that rings be seen on a locked phone. What it leaves behind isn't. */
fun Activity.showOverLockScreen(on: Boolean) {
  if (!on) hideWhileLocked()
  if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.O_MR1) {
    setShowWhenLocked(on)
    setTurnScreenOn(on)
  } else {
    @Suppress("DEPRECATION")
    setFlags(on, WindowManager.LayoutParams.FLAG_SHOW_WHEN_LOCKED or WindowManager.LayoutParams.FLAG_TURN_SCREEN_ON)
  }
}

/** Whoever holds a locked phone sees nothing of the app until `showCall` says that the call is there. */
fun Activity.hideWhileLocked() {
  if (isLocked(this)) content.visibility = View.INVISIBLE
  showOnceUnlocked()
}

/** React Native draws it with the next frame. */
fun Activity.showCall() {
  content.postDelayed({ content.visibility = View.VISIBLE }, FRAMES_MS)
}

/** Each time that the app comes to the front, too: nothing tells of the lock's end. */
fun Activity.showOnceUnlocked() {
  if (content.visibility == View.VISIBLE) return
  if (!isLocked(this)) content.visibility = View.VISIBLE
  else if (PhoneWindow.inFront) content.postDelayed(::showOnceUnlocked, LOOK_MS)
}

private val Activity.content: View
  get() = findViewById(android.R.id.content)

fun Activity.keepScreenOn(on: Boolean) = setFlags(on, WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON)

private fun Activity.setFlags(on: Boolean, flags: Int) = if (on) window.addFlags(flags) else window.clearFlags(flags)
