package com.quivel.phone.calls

import android.content.Context
import android.media.AudioAttributes
import android.media.AudioManager
import android.media.MediaPlayer
import com.quivel.phone.push.soundUri

/**
 * A call that rings in the open app: as loud as the phone rings, however low its music is, and not on a silent phone.
 * Once the app is out of sight nobody would end it.
 */
class Ringtone {
  private var player: MediaPlayer? = null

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
  }

  @Synchronized
  fun stop() {
    player?.release()
    player = null
  }
}
