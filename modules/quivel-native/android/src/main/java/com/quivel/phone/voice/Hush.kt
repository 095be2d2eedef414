package com.quivel.phone.voice

import android.content.Context
import android.media.AudioManager
import com.quivel.phone.calls.OngoingCallService

/** Lets music and whatever else plays on the phone pause, and go on afterwards. A call that I'm in goes on. */
class Hush(context: Context) : AudioManager.OnAudioFocusChangeListener {
  private val audio = context.getSystemService(AudioManager::class.java)

  @Suppress("DEPRECATION") // What replaces it is unknown to older phones, and does the same.
  fun begin() {
    if (OngoingCallService.isOn) return
    audio.requestAudioFocus(this, AudioManager.STREAM_MUSIC, AudioManager.AUDIOFOCUS_GAIN_TRANSIENT_EXCLUSIVE)
  }

  @Suppress("DEPRECATION")
  fun end() {
    audio.abandonAudioFocus(this)
  }

  /** Whoever records decides when it ends. */
  override fun onAudioFocusChange(change: Int) = Unit
}
