package com.quivel.phone.push

import java.io.IOException
import java.net.HttpURLConnection
import java.net.URL

private const val TIMEOUT_MS = 4_000
private const val LARGEST_ANSWER = 2 * 1024 * 1024

/** Asks the server while the app isn't running, in the name of who is signed in. Never on the main thread. */
class Server(private val settings: PushSettings) {
  /** Null when it refuses, or answers more than any picture holds. */
  @Throws(IOException::class)
  fun get(path: String): ByteArray? = ask("GET", path) { connection ->
    if (connection.responseCode != HttpURLConnection.HTTP_OK) return@ask null
    connection.inputStream.use { answer ->
      val bytes = answer.readUpTo(LARGEST_ANSWER + 1)
      bytes.takeIf { it.size <= LARGEST_ANSWER }
    }
  }

  @Throws(IOException::class)
  fun post(path: String): Boolean = ask("POST", path) { it.responseCode in 200..299 }

  private fun <Answer> ask(method: String, path: String, read: (HttpURLConnection) -> Answer): Answer {
    val connection = URL(settings.serverUrl + path).openConnection() as HttpURLConnection
    try {
      connection.requestMethod = method
      connection.connectTimeout = TIMEOUT_MS
      connection.readTimeout = TIMEOUT_MS
      connection.instanceFollowRedirects = false // The headers name whoever is signed in.
      settings.headers.forEach(connection::setRequestProperty)
      if (method == "POST") connection.setFixedLengthStreamingMode(0)
      if (method == "POST") connection.doOutput = true
      return read(connection)
    } finally {
      connection.disconnect()
    }
  }
}

private fun java.io.InputStream.readUpTo(limit: Int): ByteArray {
  val all = java.io.ByteArrayOutputStream()
  val part = ByteArray(16 * 1024)
  while (all.size() < limit) {
    val count = read(part, 0, minOf(part.size, limit - all.size()))
    if (count < 0) break
    all.write(part, 0, count)
  }
  return all.toByteArray()
}
