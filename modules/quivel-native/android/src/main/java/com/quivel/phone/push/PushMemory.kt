package com.quivel.phone.push

import android.content.Context
import java.io.File
import java.io.IOException
import org.json.JSONException
import org.json.JSONObject

/** Keeps between two pushes what has come, in a file where the session outlives the app. */
class PushMemory(context: Context, private val inFile: Boolean) {
  private val file = fileIn(context)

  fun desk(): PushDesk = held ?: try {
    deskOf(file.readText())
  } catch (_: IOException) {
    PushDesk()
  }

  fun keep(desk: PushDesk) {
    held = desk
    if (!inFile) return
    try {
      file.writeText(textOf(desk))
    } catch (_: IOException) {
      // A full phone: at worst a message shows twice.
    }
  }

  companion object {
    private var held: PushDesk? = null

    private fun fileIn(context: Context) = File(context.noBackupFilesDir, "push-memory.json")

    fun delete(context: Context) {
      held = null
      fileIn(context).delete()
    }
  }
}

fun textOf(desk: PushDesk): String {
  val json = JSONObject()
  for ((name, times) in desk.memory()) json.put(name, JSONObject(times))
  return json.toString()
}

fun deskOf(text: String): PushDesk = try {
  val json = JSONObject(text)
  PushDesk(json.times("readUntil"), json.times("rungUntil"), json.times("seen"))
} catch (_: JSONException) {
  PushDesk()
}

/** The oldest first, whatever order the file has. */
private fun JSONObject.times(name: String): MutableMap<String, Long> {
  val json = getJSONObject(name)
  return json.keys().asSequence().map { it.toString() }.map { it to json.getLong(it) }.sortedBy { it.second }.toMap(linkedMapOf())
}
