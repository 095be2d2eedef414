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

/** People's pictures for notifications. Each version of one is fetched once. */
class Avatars(context: Context, private val settings: PushSettings) {
  private val folder = folderIn(context)

  fun held(person: Sender): Bitmap? = fileOf(person)?.takeIf { it.exists() }?.let { BitmapFactory.decodeFile(it.path) }?.let(::round)

  /** Takes as long as the network does. */
  fun fetch(person: Sender): Bitmap? {
    val file = fileOf(person) ?: return null
    try {
      val bytes = Server(settings).get("/avatars/${Uri.encode(person.id)}/${Uri.encode(person.avatar)}") ?: return null
      val picture = BitmapFactory.decodeByteArray(bytes, 0, bytes.size) ?: return null
      folder.mkdirs()
      file.writeBytes(bytes)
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
