package com.quivel.phone.calls

import java.security.MessageDigest
import java.util.UUID

fun newSecret(): String = UUID.randomUUID().toString()

/** What a notification keeps of its secret: other apps may read notifications. */
fun hashOf(secret: String): ByteArray = MessageDigest.getInstance("SHA-256").digest(secret.toByteArray())

/**
 * Knows what was pressed in the phone's own notifications of calls. Anybody can write the addresses that these open, also
 * on a web page: so each notification has a secret, which its addresses bring along.
 */
class NotifiedCalls {
  private val used = mutableSetOf<String>()
  private val answers = mutableMapOf<String, String>()

  /** False for somebody else's address. `hash` is that of the call's notification, if one shows. A secret answers once. */
  @Synchronized
  fun tap(callId: String, secret: String?, hash: ByteArray?, answer: String?): Boolean {
    if (secret == null || hash == null || secret in used) return false
    if (!MessageDigest.isEqual(hashOf(secret), hash)) return false
    if (answer != null) {
      used += secret
      answers[callId] = answer
    }
    return true
  }

  /** "voice" or "video", once, for a call that was answered in its notification. */
  @Synchronized
  fun takeAnswer(callId: String): String? = answers.remove(callId)

  companion object {
    val here = NotifiedCalls()
  }
}
