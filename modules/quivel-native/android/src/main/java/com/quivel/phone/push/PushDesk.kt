package com.quivel.phone.push

/** What a push makes the phone do. */
sealed interface Step {
  data object Nothing : Step
  data class ShowMessage(val message: Push.Message) : Step
  data class ClearChat(val chatId: String, val until: Long) : Step
  data class Ring(val call: Push.Call) : Step
  data class RingInApp(val call: Push.Call) : Step
  data class StopRinging(val callId: String) : Step
  data class ShowNotice(val notice: Push.Notice) : Step
}

data class Situation(val now: Long, val appInFront: Boolean, val inCall: Boolean)

/** Everybody stops ringing after that time. */
const val RING_MS = 23_000L
private const val KEPT = 300

/**
 * Decides what a push does. Pushes come late, twice and out of order, so it remembers what has come:
 * until when each chat was read, until when each call's ringing is dealt with, and which ids were shown.
 */
class PushDesk(
  private val readUntil: MutableMap<String, Long> = linkedMapOf(),
  private val rungUntil: MutableMap<String, Long> = linkedMapOf(),
  private val seen: MutableMap<String, Long> = linkedMapOf(),
) {
  fun take(push: Push, situation: Situation): Step = when (push) {
    is Push.Message -> {
      val isNew = isFirst(push.id, push.at) && push.at > (readUntil[push.chatId] ?: 0)
      if (isNew && !situation.appInFront) Step.ShowMessage(push) else Step.Nothing
    }
    is Push.Read -> {
      readUntil.raise(push.chatId, push.at)
      Step.ClearChat(push.chatId, push.at)
    }
    is Push.Call -> {
      val isNew = push.ringingUntil > (rungUntil[push.id] ?: 0)
      rungUntil.raise(push.id, push.ringingUntil)
      when {
        !isNew || situation.inCall || push.ringingUntil <= situation.now -> Step.Nothing
        situation.appInFront -> Step.RingInApp(push)
        else -> Step.Ring(push)
      }
    }
    is Push.CallEnded -> {
      // Its ringing may still be on the way. Whoever is rung once more later on is rung for longer than that.
      if (push.id !in rungUntil) rungUntil.raise(push.id, situation.now + RING_MS)
      Step.StopRinging(push.id)
    }
    is Push.Notice -> if (isFirst(push.id, situation.now)) Step.ShowNotice(push) else Step.Nothing
  }

  /** For the file that keeps it between two pushes. */
  fun memory(): Map<String, Map<String, Long>> =
    mapOf("readUntil" to readUntil, "rungUntil" to rungUntil, "seen" to seen)

  private fun isFirst(id: String, at: Long): Boolean {
    val first = id !in seen
    seen.raise(id, at)
    return first
  }

  private fun MutableMap<String, Long>.raise(id: String, to: Long) {
    val held = remove(id) ?: 0
    put(id, maxOf(held, to)) // The newest stands last, and the oldest goes first.
    while (size > KEPT) remove(keys.first())
  }
}
