package com.quivel.phone.push

import android.content.Context
import android.graphics.Bitmap
import android.graphics.BitmapFactory
import android.net.Uri
import java.io.File
import java.io.IOException

/** People's pictures for notifications. Each version of one is fetched once. */
class Avatars(context: Context, private val settings: PushSettings) {
  private val folder = folderIn(context)

  fun held(person: Sender): Bitmap? = fileOf(person)?.takeIf { it.exists() }?.let { BitmapFactory.decodeFile(it.path) }

  /** Takes as long as the network does. */
  fun fetch(person: Sender): Bitmap? {
    val file = fileOf(person) ?: return null
    try {
      val bytes = Server(settings).get("/avatars/${Uri.encode(person.id)}/${Uri.encode(person.avatar)}") ?: return null
      val picture = BitmapFactory.decodeByteArray(bytes, 0, bytes.size) ?: return null
      folder.mkdirs()
      file.writeBytes(bytes)
      return picture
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
