package com.quivel.phone.push

import android.app.Notification
import android.app.NotificationManager
import android.app.PendingIntent
import android.content.Context
import android.graphics.Bitmap
import android.os.Build
import android.os.Handler
import android.os.Looper
import android.service.notification.StatusBarNotification
import androidx.core.app.NotificationCompat
import androidx.core.app.NotificationCompat.MessagingStyle
import androidx.core.app.NotificationManagerCompat
import androidx.core.app.Person
import androidx.core.graphics.drawable.IconCompat
import com.quivel.phone.QuivelNativeModule
import com.quivel.phone.R
import com.quivel.phone.calls.CallButtons
import com.quivel.phone.calls.hashOf
import com.quivel.phone.calls.newSecret
import kotlin.concurrent.thread

/** Each notification is known by its kind's number and the id of its chat, call or notice. */
private const val CHAT = 1
private const val CALL = 2
private const val NOTICE = 3

private const val SOUNDS = "quivel-sounds"
private const val SECRET_HASH = "quivel.secretHash"
private val BUZZ = longArrayOf(0, 250, 150, 250)

/** Everything that shows outside the app, but for the ongoing call. */
class Notifications(private val context: Context) {
  private val manager = NotificationManagerCompat.from(context)
  private val system = context.getSystemService(NotificationManager::class.java)
  private val channels = Channels(context)
  private val chosen = context.getSharedPreferences(SOUNDS, Context.MODE_PRIVATE)

  fun enabled(): Boolean = manager.areNotificationsEnabled()

  fun mayFillScreen(): Boolean =
    Build.VERSION.SDK_INT < Build.VERSION_CODES.UPSIDE_DOWN_CAKE || system.canUseFullScreenIntent()

  /** Names of sounds in the app's resources. */
  fun setSounds(message: String, ringtone: String) =
    chosen.edit().putString("message", message).putString("ringtone", ringtone).apply()

  fun cancelChat(id: String) = manager.cancel(id, CHAT)

  fun cancelCall(id: String) = manager.cancel(id, CALL)

  fun cancelAll() {
    lastCall = null
    manager.cancelAll()
  }

  /** Of the notification that shows for the call, if one does. */
  fun secretHashOf(callId: String): ByteArray? =
    shown(CALL, callId)?.notification?.extras?.getByteArray(SECRET_HASH)

  fun run(step: Step, settings: PushSettings) {
    when (step) {
      Step.Nothing -> Unit
      is Step.ShowMessage -> showMessage(step.message, settings)
      is Step.ClearChat -> clearChat(step.chatId, step.until)
      is Step.Ring -> ring(step.call, settings)
      is Step.RingInApp -> {
        lastCall = step.call
        // It may not have heard: a connection can be dead for a while and look alive.
        QuivelNativeModule.tell("called", "callId" to step.call.id)
      }
      is Step.StopRinging -> {
        // Whoever has just left the app would hear it ring again.
        if (lastCall?.id == step.callId) lastCall = null
        cancelCall(step.callId)
      }
      is Step.ShowNotice -> showNotice(step.notice, settings)
    }
  }

  private fun showMessage(message: Push.Message, settings: PushSettings) {
    val picture = Avatars(context, settings).held(message.from)
    val me = Person.Builder().setKey(settings.meId).setName(settings.meName.ifEmpty { "Quivel" }).build()
    val style = shownChat(message.chatId)?.let(::styleOf) ?: MessagingStyle(me)
    style.setConversationTitle(message.title).setGroupConversation(message.title != null)
    style.addMessage(message.body ?: "New message", message.at, personOf(message.from, picture))
    style.messages.sortBy { it.timestamp }
    val tap = openInApp(context, message.path)
    manager.notify(message.chatId, CHAT, chat(style, tap, sounds(settings), message.silent))
    if (picture == null) fetch(message.from, settings) { addPicture(message, it, settings) }
  }

  /** Their picture came after the message: it was shown without, so that a slow network holds nothing up. */
  private fun addPicture(message: Push.Message, picture: Bitmap, settings: PushSettings) {
    val shown = shownChat(message.chatId) ?: return
    val style = styleOf(shown) ?: return
    val person = personOf(message.from, picture)
    val messages = style.messages.map {
      if (it.person?.key == message.from.id) MessagingStyle.Message(it.text, it.timestamp, person) else it
    }
    style.messages.clear()
    messages.forEach(style::addMessage)
    manager.notify(message.chatId, CHAT, chat(style, shown.contentIntent, sounds(settings), again = true))
  }

  private fun clearChat(id: String, until: Long) {
    val shown = shownChat(id) ?: return
    val style = styleOf(shown)
    style?.messages?.removeAll { it.timestamp <= until }
    if (style == null || style.messages.isEmpty()) return cancelChat(id)
    manager.notify(id, CHAT, chat(style, shown.contentIntent, sounds(null), again = true))
  }

  /** `again`: it shows already, and only what it says has changed. */
  private fun chat(
    style: MessagingStyle,
    tap: PendingIntent?,
    sounds: Sounds,
    silent: Boolean = false,
    again: Boolean = false,
  ): Notification = builder(Kind.MESSAGES, sounds, silent)
    .setStyle(style)
    .setContentIntent(tap)
    .setCategory(NotificationCompat.CATEGORY_MESSAGE)
    .setWhen(style.messages.lastOrNull()?.timestamp ?: 0)
    .setSilent(again)
    .setAutoCancel(true)
    .build()

  /** The app has taken its notification away to show the call itself, and was left while that still rings. */
  fun ringAgain(callId: String) {
    val call = lastCall?.takeIf { it.id == callId && it.ringingUntil > timeNow() } ?: return
    PushSettings.read(context)?.let { ring(call, it) }
  }

  private fun ring(call: Push.Call, settings: PushSettings) {
    lastCall = call
    val picture = Avatars(context, settings).held(call.from)
    val secret = newSecret()
    showCall(call, secret, picture, settings)
    endOnTime(call)
    if (picture == null) {
      fetch(call.from, settings) { if (shown(CALL, call.id) != null) showCall(call, secret, it, settings) }
    }
  }

  /** Whoever has signed out meanwhile is shown nothing more. */
  private fun fetch(person: Sender, settings: PushSettings, show: (Bitmap) -> Unit) {
    if (person.avatar == null) return
    thread {
      val picture = Avatars(context, settings).fetch(person) ?: return@thread
      synchronized(PushSettings) { if (PushSettings.read(context)?.meId == settings.meId) show(picture) }
    }
  }

  /** Later phones do it by themselves, even when the app has ended. */
  private fun endOnTime(call: Push.Call) {
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.O) return
    val left = call.ringingUntil - timeNow()
    Handler(Looper.getMainLooper()).postDelayed({ cancelCall(call.id) }, left)
  }

  private fun showCall(call: Push.Call, secret: String, picture: Bitmap?, settings: PushSettings) {
    val screen = "/incoming/${call.id}?secret=$secret"
    val answer = openInApp(context, "$screen&answer=${if (call.video) "video" else "voice"}")
    val decline = CallButtons.decline(context, call.id)
    val what = if (call.video) "Incoming video call" else "Incoming call"
    val notification = builder(Kind.CALLS, sounds(settings), call.silent)
      .setStyle(
        NotificationCompat.CallStyle.forIncomingCall(personOf(call.from, picture), decline, answer)
          .setIsVideo(call.video),
      )
      .setContentTitle(call.from.name)
      .setContentText(listOfNotNull(what, call.title).joinToString(" · "))
      .setContentIntent(openInApp(context, screen))
      .setFullScreenIntent(openInApp(context, screen), true)
      .setCategory(NotificationCompat.CATEGORY_CALL)
      .setOngoing(true)
      .setTimeoutAfter((call.ringingUntil - timeNow()).coerceAtLeast(1))
      .build()
    notification.extras.putByteArray(SECRET_HASH, hashOf(secret))
    // Its sound goes on until somebody decides, also when the picture comes: Android would end it "alerted once".
    if (!call.silent) notification.flags = notification.flags or NotificationCompat.FLAG_INSISTENT
    manager.notify(call.id, CALL, notification)
  }

  private fun showNotice(notice: Push.Notice, settings: PushSettings) {
    val notification = builder(Kind.NOTICES, sounds(settings), notice.silent)
      .setContentTitle(notice.title)
      .setContentText(notice.body)
      .setStyle(NotificationCompat.BigTextStyle().bigText(notice.body))
      .setContentIntent(openLink(context, notice.link))
      .setCategory(NotificationCompat.CATEGORY_SOCIAL)
      .setAutoCancel(true)
      .build()
    manager.notify(notice.id, NOTICE, notification)
  }

  private fun builder(kind: Kind, sounds: Sounds, silent: Boolean): NotificationCompat.Builder {
    val builder = NotificationCompat.Builder(context, channels.open(kind, sounds, silent))
      .setSmallIcon(R.drawable.quivel_notification)
      .setPriority(if (silent && kind != Kind.CALLS) NotificationCompat.PRIORITY_LOW else NotificationCompat.PRIORITY_HIGH)
    // Where there are no channels yet, each notification has its own sound.
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.O && !silent) {
      builder.setSound(soundUri(context, kind.sound(sounds)))
      if (sounds.vibrate) builder.setVibrate(BUZZ)
    }
    return builder
  }

  private fun sounds(settings: PushSettings?) = Sounds(
    message = chosen.getString("message", null) ?: "quivel_message",
    ringtone = chosen.getString("ringtone", null) ?: "quivel_ringtone",
    vibrate = (settings ?: PushSettings.read(context))?.vibrate ?: true,
  )

  private fun shownChat(id: String): Notification? = shown(CHAT, id)?.notification

  private fun shown(kind: Int, id: String): StatusBarNotification? =
    system.activeNotifications.find { it.id == kind && it.tag == id }

  private fun styleOf(shown: Notification) = MessagingStyle.extractMessagingStyleFromNotification(shown)

  private companion object {
    @Volatile var lastCall: Push.Call? = null
  }
}

private fun personOf(sender: Sender, picture: Bitmap?): Person = Person.Builder()
  .setKey(sender.id)
  .setName(sender.name)
  .setIcon(picture?.let(IconCompat::createWithBitmap))
  .build()
