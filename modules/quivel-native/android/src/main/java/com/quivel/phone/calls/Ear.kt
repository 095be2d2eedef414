package com.quivel.phone.calls

import android.content.Context
import android.os.PowerManager

/** Darkens the screen while the phone is held to the ear: a cheek would mute the call, or end it. */
class Ear {
  private var lock: PowerManager.WakeLock? = null

  @Synchronized
  fun follow(context: Context) {
    val power = context.getSystemService(PowerManager::class.java)
    if (lock != null || !power.isWakeLockLevelSupported(PowerManager.PROXIMITY_SCREEN_OFF_WAKE_LOCK)) return
    lock = power.newWakeLock(PowerManager.PROXIMITY_SCREEN_OFF_WAKE_LOCK, "quivel:ear").apply { acquire() }
  }

  /** The screen comes back once the phone is taken from the ear. */
  @Synchronized
  fun leave() {
    lock?.release(PowerManager.RELEASE_FLAG_WAIT_FOR_NO_PROXIMITY)
    lock = null
  }
}
