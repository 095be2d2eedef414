package com.quivel.phone.push

import android.content.Context
import android.graphics.Bitmap
import android.graphics.BitmapFactory
import android.graphics.BitmapShader
import android.graphics.Canvas
import android.graphics.Matrix
import android.graphics.Paint
import android.graphics.Shader
import android.net.Uri
import java.io.File
import java.io.IOException

/** People's pictures for notifications. Each version of one is fetched once, if it may be kept. */
class Avatars(context: Context, private val settings: PushSettings) {
  private val folder = folderIn(context)

  fun held(person: Sender): Bitmap? = try {
    fileOf(person)?.readBytes()?.let(::decode)?.let(::round)
  } catch (_: IOException) {
    null // Not fetched yet.
  }

  /** Takes as long as the network does. */
  fun fetch(person: Sender): Bitmap? {
    val file = fileOf(person) ?: return null
    try {
      val bytes = Server(settings).get("/avatars/${Uri.encode(person.id)}/${Uri.encode(person.avatar)}") ?: return null
      val picture = decode(bytes) ?: return null
      if (settings.keep) {
        folder.mkdirs()
        file.writeBytes(bytes)
      }
      return round(picture)
    } catch (_: IOException) {
      return null
    }
  }

  private fun fileOf(person: Sender): File? =
    person.avatar?.let { File(folder, "${Uri.encode(person.id)}-${Uri.encode(it)}") }

  companion object {
    private fun folderIn(context: Context) = File(context.cacheDir, "notification-pictures")

    fun deleteAll(context: Context) {
      folderIn(context).deleteRecursively()
    }
  }
}

private const val LARGEST = 256
private const val MOST_POINTS = 16_000_000L

/** A small file can hold a picture that is larger than the phone's memory: its size is read first. */
private fun decode(bytes: ByteArray): Bitmap? {
  val options = BitmapFactory.Options().apply { inJustDecodeBounds = true }
  BitmapFactory.decodeByteArray(bytes, 0, bytes.size, options)
  options.inSampleSize = everyNthPoint(options.outWidth, options.outHeight) ?: return null
  options.inJustDecodeBounds = false
  return BitmapFactory.decodeByteArray(bytes, 0, bytes.size, options)
}

/** Which points are read: as few as the notification needs. Null for what is no picture, or no sensible one. */
fun everyNthPoint(width: Int, height: Int): Int? {
  if (width <= 0 || height <= 0 || width.toLong() * height > MOST_POINTS) return null
  return (minOf(width, height) / LARGEST).coerceAtLeast(1).takeHighestOneBit()
}

/** Android draws a person's picture as it is, and hands it from app to app. */
private fun round(picture: Bitmap): Bitmap {
  val shorter = minOf(picture.width, picture.height)
  val size = minOf(shorter, LARGEST)
  val scale = size.toFloat() / shorter
  val middle = Matrix().apply {
    setScale(scale, scale)
    postTranslate((size - picture.width * scale) / 2, (size - picture.height * scale) / 2)
  }
  val paint = Paint(Paint.ANTI_ALIAS_FLAG or Paint.FILTER_BITMAP_FLAG)
  paint.shader = BitmapShader(picture, Shader.TileMode.CLAMP, Shader.TileMode.CLAMP).apply { setLocalMatrix(middle) }
  val radius = size / 2f
  return Bitmap.createBitmap(size, size, Bitmap.Config.ARGB_8888).also { Canvas(it).drawCircle(radius, radius, radius, paint) }
}
