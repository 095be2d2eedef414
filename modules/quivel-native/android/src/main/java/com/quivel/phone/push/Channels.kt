package com.quivel.phone.push

import android.app.NotificationManager
import android.content.ContentResolver
import android.content.Context
import android.media.AudioAttributes
import android.net.Uri
import android.os.Build
import androidx.core.app.NotificationChannelCompat
import androidx.core.app.NotificationManagerCompat

/** What a notification is about: in the phone's settings, people switch each kind on and off. */
enum class Kind(val id: String, val label: String, val importance: Int) {
  MESSAGES("messages", "Messages", NotificationManagerCompat.IMPORTANCE_HIGH),
  CALLS("calls", "Calls", NotificationManagerCompat.IMPORTANCE_HIGH),
  NOTICES("notices", "Friends and events", NotificationManagerCompat.IMPORTANCE_DEFAULT),
  ONGOING_CALL("ongoing-call", "Ongoing call", NotificationManagerCompat.IMPORTANCE_LOW),
}

data class Sounds(val message: String, val ringtone: String, val vibrate: Boolean)

/**
 * Android never changes the sound or vibration of a channel that exists, so each pair has one of its own,
 * named after both; the others are deleted.
 */
fun channelId(kind: Kind, sounds: Sounds, silent: Boolean): String = when {
  kind == Kind.ONGOING_CALL -> kind.id
  silent -> "${kind.id}-silent"
  else -> listOf(kind.id, kind.sound(sounds), if (sounds.vibrate) "vibrates" else "still").joinToString("-")
}

/** A silent call is still seen at once: it is over before anybody looks for it. */
fun importance(kind: Kind, silent: Boolean): Int =
  if (silent && kind != Kind.CALLS) NotificationManagerCompat.IMPORTANCE_LOW else kind.importance

fun Kind.sound(sounds: Sounds) = if (this == Kind.CALLS) sounds.ringtone else sounds.message

/** The kind's channels that an earlier choice of sounds has left behind. */
fun outdated(held: List<String>, kind: Kind, sounds: Sounds): List<String> {
  val current = listOf(true, false).map { channelId(kind, sounds, it) }
  return held.filter { it !in current && it.startsWith("${kind.id}-") }
}

class Channels(private val context: Context) {
  private val manager = NotificationManagerCompat.from(context)

  /** Makes the channel when it's the first of its kind, and answers its id. */
  fun open(kind: Kind, sounds: Sounds, silent: Boolean = false): String {
    val id = channelId(kind, sounds, silent)
    val held = manager.notificationChannelsCompat.map { it.id }
    val left = outdated(held, kind, sounds)
    if (left.isNotEmpty()) (left - inUse()).forEach(manager::deleteNotificationChannel)
    if (id in held) return id
    val quiet = silent || kind == Kind.ONGOING_CALL
    val channel = NotificationChannelCompat.Builder(id, importance(kind, silent))
      .setName(if (silent) "${kind.label}, silent" else kind.label)
      .setSound(if (quiet) null else soundUri(context, kind.sound(sounds)), attributes(kind))
      .setVibrationEnabled(!quiet && sounds.vibrate)
      .setShowBadge(kind != Kind.ONGOING_CALL)
      .build()
    manager.createNotificationChannel(channel)
    return id
  }

  /** What still shows would go with its channel: that one is deleted later. */
  private fun inUse(): Set<String> {
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.O) return emptySet()
    val shown = context.getSystemService(NotificationManager::class.java).activeNotifications
    return shown.mapNotNull { it.notification.channelId }.toSet()
  }

  private fun attributes(kind: Kind) = AudioAttributes.Builder()
    .setContentType(AudioAttributes.CONTENT_TYPE_SONIFICATION)
    .setUsage(if (kind == Kind.CALLS) AudioAttributes.USAGE_NOTIFICATION_RINGTONE else AudioAttributes.USAGE_NOTIFICATION)
    .build()
}

fun soundUri(context: Context, name: String): Uri =
  Uri.parse("${ContentResolver.SCHEME_ANDROID_RESOURCE}://${context.packageName}/raw/$name")
