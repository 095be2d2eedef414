package com.quivel.phone.calls

import android.app.NotificationManager
import android.content.Context
import android.media.AudioAttributes
import android.media.AudioManager
import android.media.MediaPlayer
import android.os.SystemClock
import android.os.Vibrator
import com.quivel.phone.push.RING_MS
import com.quivel.phone.push.soundUri

/** What the phone plays for others, it doesn't play now: it's silent, or isn't to disturb. */
fun isSilent(context: Context): Boolean =
  context.getSystemService(AudioManager::class.java).ringerMode != AudioManager.RINGER_MODE_NORMAL ||
    context.getSystemService(NotificationManager::class.java).currentInterruptionFilter > NotificationManager.INTERRUPTION_FILTER_ALL

private val BUZZ = longArrayOf(0, 800, 1200)

/**
 * A call that rings in the open app: as loud as the phone rings, however low its music is, and not on a silent phone. It
 * vibrates where the phone does for calls.
 */
class Ringtone {
  private val likeCalls by lazy {
    AudioAttributes.Builder()
      .setContentType(AudioAttributes.CONTENT_TYPE_SONIFICATION)
      .setUsage(AudioAttributes.USAGE_NOTIFICATION_RINGTONE)
      .build()
  }
  private var player: MediaPlayer? = null
  private var vibrator: Vibrator? = null
  private var end = 0L

  @Synchronized
  fun start(context: Context, sound: String, vibrates: Boolean) {
    stop()
    player = MediaPlayer.create(context, soundUri(context, sound), null, likeCalls, AudioManager.AUDIO_SESSION_ID_GENERATE)
    player?.isLooping = true
    if (vibrates) vibrator = context.getSystemService(Vibrator::class.java)
    goOn()
    end = SystemClock.elapsedRealtime() + RING_MS
  }

  @Suppress("DEPRECATION") // What replaces it is unknown to older phones, and does the same.
  private fun goOn() {
    player?.start()
    vibrator?.vibrate(BUZZ, 0, likeCalls)
  }

  /**
   * Out of sight the app can't tell when it's over. A window that opens over the lock screen leaves and comes back at
   * once, and rings on.
   */
  @Synchronized
  fun follow(inFront: Boolean) {
    try {
      if (!inFront) {
        vibrator?.cancel()
        player?.pause()
      } else if (SystemClock.elapsedRealtime() < end) goOn()
    } catch (_: RuntimeException) {
      stop() // The phone's player has failed.
    }
  }

  @Synchronized
  fun stop() {
    vibrator?.cancel()
    vibrator = null
    player?.release()
    player = null
  }
}
