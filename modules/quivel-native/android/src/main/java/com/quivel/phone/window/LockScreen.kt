package com.quivel.phone.window

import android.app.Activity
import android.app.KeyguardManager
import android.content.Context
import android.os.Build
import android.os.PowerManager
import android.view.View
import android.view.WindowManager
import com.quivel.phone.push.RING_MS

private const val LOOK_MS = 200L
private const val FRAMES_MS = 50L

fun isLocked(context: Context): Boolean = context.getSystemService(KeyguardManager::class.java).isKeyguardLocked

/** Whoever has darkened the screen by hand wants silence, and has gone nowhere. */
fun isElsewhere(context: Context): Boolean =
  !PhoneWindow.inFront && context.getSystemService(PowerManager::class.java).isInteractive

/**
 * Lets a call that rings be seen on a locked phone, and nothing else of the app: whoever holds the phone sees the window
 * empty until the app says that the call is drawn. Only the call's own notification may ask for it.
 */
object OverLockScreen {
  private var isAllowed = false
  private var isUnlocking = false
  private var timeout: Runnable? = null
  private val untilSeen = mutableListOf<() -> Unit>()

  fun allow(activity: Activity) {
    change(activity, true)
    endLater(activity)
  }

  /** React Native draws the call with the next frame. */
  fun showCall(activity: Activity) {
    if (!isAllowed) return
    endLater(activity)
    activity.content.postDelayed({ if (isAllowed) activity.content.visibility = View.VISIBLE }, FRAMES_MS)
  }

  fun end(activity: Activity) {
    // Android lets only a window that is seen ask for the lock's end.
    if (!isUnlocking) change(activity, false)
  }

  /** A call was answered: its user is asked to unlock the phone. `then` follows once the app can be seen, maybe much later. */
  fun unlock(activity: Activity, then: () -> Unit) {
    untilSeen += then
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.O || !isLocked(activity)) return end(activity)
    isAllowed = false
    isUnlocking = true
    hide(activity)
    endLater(activity)
    activity.getSystemService(KeyguardManager::class.java).requestDismissKeyguard(
      activity,
      object : KeyguardManager.KeyguardDismissCallback() {
        override fun onDismissSucceeded() = change(activity, false)
        override fun onDismissCancelled() = change(activity, false)
        override fun onDismissError() = change(activity, false)
      },
    )
  }

  /** The phone may have been locked meanwhile. A call that still rings is shown anew. */
  fun comeToFront(activity: Activity) = if (isAllowed) hide(activity) else showOnceUnlocked(activity)

  /** No call rings for longer, and the app may never tell: the call was over, or nobody is signed in any more. */
  private fun endLater(activity: Activity) {
    timeout?.let(activity.content::removeCallbacks)
    timeout = Runnable { change(activity, false) }.also { activity.content.postDelayed(it, RING_MS) }
  }

  private fun change(activity: Activity, on: Boolean) {
    isAllowed = on
    isUnlocking = false
    timeout?.let(activity.content::removeCallbacks)
    hide(activity)
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.O_MR1) {
      activity.setShowWhenLocked(on)
      activity.setTurnScreenOn(on)
    } else {
      @Suppress("DEPRECATION")
      activity.setFlags(on, WindowManager.LayoutParams.FLAG_SHOW_WHEN_LOCKED or WindowManager.LayoutParams.FLAG_TURN_SCREEN_ON)
    }
  }

  private fun hide(activity: Activity) {
    if (isLocked(activity)) activity.content.visibility = View.INVISIBLE
    showOnceUnlocked(activity)
  }

  /** Each time that the app comes to the front, too: nothing tells of the lock's end. */
  private fun showOnceUnlocked(activity: Activity) {
    if (!isLocked(activity)) {
      activity.content.visibility = View.VISIBLE
      untilSeen.forEach { it() }
      untilSeen.clear()
    } else if (activity.content.visibility != View.VISIBLE && PhoneWindow.inFront) {
      activity.content.postDelayed({ showOnceUnlocked(activity) }, LOOK_MS)
    }
  }
}

private val Activity.content: View
  get() = findViewById(android.R.id.content)

fun Activity.keepScreenOn(on: Boolean) = setFlags(on, WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON)

private fun Activity.setFlags(on: Boolean, flags: Int) = if (on) window.addFlags(flags) else window.clearFlags(flags)
