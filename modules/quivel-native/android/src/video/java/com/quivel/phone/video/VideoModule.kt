package com.quivel.phone.video

import android.annotation.SuppressLint
import android.content.Context
import androidx.media3.common.MediaItem
import androidx.media3.common.MimeTypes
import androidx.media3.effect.Presentation
import androidx.media3.transformer.Composition
import androidx.media3.transformer.DefaultEncoderFactory
import androidx.media3.transformer.EditedMediaItem
import androidx.media3.transformer.Effects
import androidx.media3.transformer.ExportException
import androidx.media3.transformer.ExportResult
import androidx.media3.transformer.Transformer
import androidx.media3.transformer.VideoEncoderSettings
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File

/** A phone films more in half a minute than can be sent. Its other side is `src/platform/smallerVideo.ts`. */
class VideoModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("QuivelVideo")

    AsyncFunction("makeSmaller") { uri: String, width: Int, height: Int, bitrate: Int, promise: Promise ->
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      makeSmaller(context.applicationContext, uri, width, height, bitrate, promise)
    }.runOnQueue(Queues.MAIN)
  }
}

@SuppressLint("UnsafeOptInUsageError") // Its makers may still change these parts of the library.
private fun makeSmaller(context: Context, uri: String, width: Int, height: Int, bitrate: Int, promise: Promise) {
  val file = File.createTempFile("smaller", ".mp4", context.cacheDir)
  val end = object : Transformer.Listener {
    override fun onCompleted(composition: Composition, exportResult: ExportResult) =
      promise.resolve("file://${file.path}")

    override fun onError(composition: Composition, exportResult: ExportResult, exportException: ExportException) {
      file.delete()
      promise.reject("ERR_VIDEO", exportException.message, exportException)
    }
  }
  val encoder = DefaultEncoderFactory.Builder(context)
    .setRequestedVideoEncoderSettings(VideoEncoderSettings.Builder().setBitrate(bitrate).build())
    .build()
  val size = Presentation.createForWidthAndHeight(width, height, Presentation.LAYOUT_SCALE_TO_FIT)
  val video = EditedMediaItem.Builder(MediaItem.fromUri(uri)).setEffects(Effects(listOf(), listOf(size))).build()
  Transformer.Builder(context)
    .setVideoMimeType(MimeTypes.VIDEO_H264)
    .setEncoderFactory(encoder)
    .addListener(end)
    .build()
    .start(video, file.path)
}
