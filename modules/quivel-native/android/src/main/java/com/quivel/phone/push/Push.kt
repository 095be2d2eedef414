package com.quivel.phone.push

/** What the server can send to a phone whose app isn't open. `service/pushes/examples.json` has one of each. */
sealed interface Push {
  data class Message(
    val chatId: String,
    val id: String,
    val from: Sender,
    /** The group's or nebula's name; none in a direct chat. */
    val title: String?,
    /** None when this phone doesn't show what messages say. */
    val body: String?,
    val path: String,
    val at: Long,
    val silent: Boolean,
  ) : Push

  /** Everything that had come to the chat until then was read elsewhere. */
  data class Read(val chatId: String, val at: Long) : Push

  data class Call(
    val id: String,
    val from: Sender,
    val title: String?,
    val video: Boolean,
    val ringingUntil: Long,
    val silent: Boolean,
  ) : Push

  data class CallEnded(val id: String) : Push

  /** Anything else worth knowing: a friend's request, a stream, an event that begins. */
  data class Notice(
    val id: String,
    val title: String,
    val body: String?,
    val link: String,
    val silent: Boolean,
  ) : Push
}

/** `avatar` is the version of their picture; without one they have none. */
data class Sender(val id: String, val name: String, val avatar: String?)

/** Null for what is meant for somebody else, is incomplete, or comes from a newer server. */
fun readPush(data: Map<String, String>, myId: String): Push? {
  if (data["userId"] != myId) return null
  val fields = Fields(data)
  return try {
    when (data["type"]) {
      "message" -> Push.Message(
        chatId = fields.text("conversationId"),
        id = fields.text("messageId"),
        from = fields.person("sender"),
        title = data["title"],
        body = data["body"],
        path = fields.path("path"),
        at = fields.time("at"),
        silent = fields.flag("silent"),
      )
      "read" -> Push.Read(fields.text("conversationId"), fields.time("at"))
      "call" -> Push.Call(
        id = fields.text("callId"),
        from = fields.person("caller"),
        title = data["title"],
        video = fields.flag("video"),
        ringingUntil = fields.time("ringingUntil"),
        silent = fields.flag("silent"),
      )
      "callEnded" -> Push.CallEnded(fields.text("callId"))
      "notice" -> Push.Notice(
        id = fields.text("id"),
        title = fields.text("title"),
        body = data["body"],
        link = fields.link("link"),
        silent = fields.flag("silent"),
      )
      else -> null
    }
  } catch (_: IllegalArgumentException) {
    null
  }
}

private class Fields(private val data: Map<String, String>) {
  fun text(name: String): String = requireNotNull(data[name]?.takeIf { it.isNotEmpty() }) { name }

  fun time(name: String): Long = text(name).toLong()

  fun flag(name: String): Boolean = data[name] == "1"

  fun person(role: String) = Sender(text("${role}Id"), text("${role}Name"), data["${role}Avatar"])

  fun path(name: String): String = text(name).also { require(it.startsWith("/")) { name } }

  /** A path in the app or a page of the web: nothing that starts another app. */
  fun link(name: String): String =
    text(name).also { require(it.startsWith("/") || it.startsWith("https://")) { name } }
}
