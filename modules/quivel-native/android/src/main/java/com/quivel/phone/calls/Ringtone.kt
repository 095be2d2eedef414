package com.quivel.phone.calls

import android.content.Context
import android.media.AudioAttributes
import android.media.AudioManager
import android.media.MediaPlayer
import android.os.SystemClock
import com.quivel.phone.push.RING_MS
import com.quivel.phone.push.soundUri

/** What the phone plays for others, it doesn't play now. */
fun isSilent(context: Context): Boolean =
  context.getSystemService(AudioManager::class.java).ringerMode != AudioManager.RINGER_MODE_NORMAL

/** A call that rings in the open app: as loud as the phone rings, however low its music is, and not on a silent phone. */
class Ringtone {
  private var player: MediaPlayer? = null
  private var end = 0L

  @Synchronized
  fun start(context: Context, sound: String) {
    stop()
    val likeCalls = AudioAttributes.Builder()
      .setContentType(AudioAttributes.CONTENT_TYPE_SONIFICATION)
      .setUsage(AudioAttributes.USAGE_NOTIFICATION_RINGTONE)
      .build()
    player = MediaPlayer.create(context, soundUri(context, sound), null, likeCalls, AudioManager.AUDIO_SESSION_ID_GENERATE)
    player?.isLooping = true
    player?.start()
    end = SystemClock.elapsedRealtime() + RING_MS
  }

  /**
   * Out of sight the app can't tell when it's over. A window that opens over the lock screen leaves and comes back at
   * once, and rings on.
   */
  @Synchronized
  fun follow(inFront: Boolean) {
    try {
      if (!inFront) player?.pause()
      else if (SystemClock.elapsedRealtime() < end) player?.start()
    } catch (_: RuntimeException) {
      stop() // The phone's player has failed.
    }
  }

  @Synchronized
  fun stop() {
    player?.release()
    player = null
  }
}
