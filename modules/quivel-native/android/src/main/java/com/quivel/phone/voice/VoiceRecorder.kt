package com.quivel.phone.voice

import android.Manifest
import android.content.Context
import android.content.pm.PackageManager
import android.media.MediaRecorder
import android.net.Uri
import android.os.Build
import android.os.SystemClock
import androidx.core.content.ContextCompat
import expo.modules.kotlin.exception.CodedException
import java.io.File
import java.util.UUID

class VoiceRecording(private val file: File, private val durationMs: Long) {
  fun toMap(): Map<String, Any> = mapOf(
    "uri" to Uri.fromFile(file).toString(),
    "durationMs" to durationMs.toDouble(),
    "mime" to "audio/mp4",
    "size" to file.length().toDouble(),
  )
}

/** Records one voice note at a time. */
class VoiceRecorder(private val context: Context) {
  private class Running(val recorder: MediaRecorder, val file: File, var startedAt: Long, var pausedAt: Long? = null)

  private var running: Running? = null
  private val hush = Hush(context)

  @Synchronized
  fun start() {
    cancel()
    if (ContextCompat.checkSelfPermission(context, Manifest.permission.RECORD_AUDIO) != PackageManager.PERMISSION_GRANTED) {
      throw CodedException("ERR_MIC_DENIED", "The microphone isn't allowed", null)
    }
    val folder = File(context.cacheDir, "voice").apply { mkdirs() }
    val file = File(folder, "${UUID.randomUUID()}.m4a")
    val recorder = newRecorder()
    hush.begin()
    try {
      recorder.record(file)
    } catch (error: Exception) {
      hush.end()
      recorder.release()
      file.delete()
      throw CodedException("ERR_MIC_BUSY", "The microphone can't be opened", error)
    }
    running = Running(recorder, file, SystemClock.elapsedRealtime())
  }

  /** How loud it was since the last call, from 0 to 1. */
  @Synchronized
  fun level(): Double = try {
    running?.let { loudness(it.recorder.maxAmplitude) } ?: 0.0
  } catch (_: RuntimeException) {
    0.0 // The phone's recorder has ended: stopping tells what is left.
  }

  /** Out of sight the app gets no sound: what was said isn't followed by silence. */
  @Synchronized
  fun pause() = whileItWorks {
    if (it.pausedAt != null) return
    it.recorder.pause()
    it.pausedAt = SystemClock.elapsedRealtime()
    hush.end()
  }

  @Synchronized
  fun resume() = whileItWorks {
    val pausedAt = it.pausedAt ?: return
    hush.begin()
    it.recorder.resume()
    it.startedAt += SystemClock.elapsedRealtime() - pausedAt
    it.pausedAt = null
  }

  private inline fun whileItWorks(change: (Running) -> Unit) {
    try {
      running?.let(change)
    } catch (_: RuntimeException) {
      // It has ended, as `level` says.
    }
  }

  /** Null when nothing was saved: no recording runs, or it ended before its first sound. */
  @Synchronized
  fun stop(): VoiceRecording? {
    val last = running ?: return null
    running = null
    val durationMs = (last.pausedAt ?: SystemClock.elapsedRealtime()) - last.startedAt
    val saved = try {
      last.recorder.stop()
      last.file.length() > 0
    } catch (_: RuntimeException) {
      false
    } finally {
      last.recorder.release()
      hush.end()
    }
    if (saved) return VoiceRecording(last.file, durationMs)
    last.file.delete()
    return null
  }

  @Synchronized
  fun cancel() {
    val last = running ?: return
    running = null
    hush.end()
    last.recorder.release()
    last.file.delete()
  }

  @Suppress("DEPRECATION") // Older phones know no recorder with a context.
  private fun newRecorder() =
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.S) MediaRecorder(context) else MediaRecorder()
}

/** Speech takes little room: one channel, 48 kbit a second. */
private fun MediaRecorder.record(file: File) {
  setAudioSource(MediaRecorder.AudioSource.MIC)
  setOutputFormat(MediaRecorder.OutputFormat.MPEG_4)
  setAudioEncoder(MediaRecorder.AudioEncoder.AAC)
  setAudioChannels(1)
  setAudioSamplingRate(44_100)
  setAudioEncodingBitRate(48_000)
  setOutputFile(file.path)
  prepare()
  start()
}

/** The peak of ordinary speech; whatever is louder shows as full, too. */
private const val LOUD_PEAK = 20_000.0

fun loudness(peak: Int): Double = (peak / LOUD_PEAK).coerceIn(0.0, 1.0)
