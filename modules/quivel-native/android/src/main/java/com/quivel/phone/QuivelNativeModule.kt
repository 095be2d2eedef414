package com.quivel.phone

import android.app.Activity
import android.content.Context
import android.content.IntentFilter
import android.media.AudioManager
import android.os.Handler
import android.os.Looper
import com.quivel.phone.calls.Ear
import com.quivel.phone.calls.NotifiedCalls
import com.quivel.phone.calls.OngoingCall
import com.quivel.phone.calls.OngoingCallService
import com.quivel.phone.calls.Ringtone
import com.quivel.phone.calls.hasHeadsetToAskFor
import com.quivel.phone.calls.isSilent
import com.quivel.phone.push.Notifications
import com.quivel.phone.push.PushSettings
import com.quivel.phone.push.PushSettingsRecord
import com.quivel.phone.push.pushToken
import com.quivel.phone.voice.Unplugged
import com.quivel.phone.voice.VoiceRecorder
import com.quivel.phone.window.KeyWatch
import com.quivel.phone.window.OverLockScreen
import com.quivel.phone.window.PictureInPicture
import com.quivel.phone.window.isElsewhere
import com.quivel.phone.window.isLocked
import com.quivel.phone.window.keepScreenOn
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** A window that opens over the lock screen leaves and comes back at once. */
private const val AWAY_MS = 500L

/** What the app asks of the phone. Its other side is `src/platform/nativeModuleTypes.ts`. */
class QuivelNativeModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  /** Null while the app has no window: what concerns the window is let go then. */
  private val activity: Activity?
    get() = appContext.currentActivity

  @Volatile private var recorder: VoiceRecorder? = null
  private val notifications by lazy { Notifications(context.applicationContext) }
  private val ringtone = Ringtone()
  private val ear = Ear()
  private val unplugged = Unplugged()

  override fun definition() = ModuleDefinition {
    Name("QuivelNative")

    Events(
      "pushToken", "voipToken", "keyCommand", "pipChanged", "callAudio",
      "hangUp", "called", "callAnswer", "callEnd", "callDeclined", "callMute", "keyboardHeight", "unplugged",
    )

    OnCreate {
      running = this@QuivelNativeModule
      context.registerReceiver(unplugged, IntentFilter(AudioManager.ACTION_AUDIO_BECOMING_NOISY))
    }
    OnDestroy {
      // The app's code starts anew, or is gone: nobody else would end what it began.
      if (running === this@QuivelNativeModule) running = null
      recorder?.cancel()
      ringtone.stop()
      ear.leave()
      appContext.reactContext?.unregisterReceiver(unplugged)
      appContext.reactContext?.let(OngoingCallService::stop)
      appContext.reactContext?.let(PushSettings::appEnded)
    }

    AsyncFunction("startVoice") {
      (recorder ?: VoiceRecorder(context.applicationContext).also { recorder = it }).start()
    }
    Function("voiceLevel") { recorder?.level() ?: 0.0 }
    AsyncFunction("stopVoice") { recorder?.stop()?.toMap() }
    Function("cancelVoice") { recorder?.cancel() ?: Unit }

    Function("notificationsEnabled") { notifications.enabled() }
    Function("openNotificationSettings") { openNotificationSettings(context) }
    Function("canUseFullScreenIntent") { notifications.mayFillScreen() }
    Function("openFullScreenIntentSettings") { openFullScreenSettings(context) }
    AsyncFunction("getPushToken") { promise: Promise -> pushToken(context) { promise.resolve(it) } }
    Function("configurePush") { settings: PushSettingsRecord ->
      PushSettings.keep(context, settings.toSettings())
    }
    Function("clearPush") {
      PushSettings.forget(context)
      notifications.cancelAll()
    }
    Function("setSounds") { message: String, ringtone: String -> notifications.setSounds(message, ringtone) }
    Function("cancelChatNotification") { conversationId: String -> notifications.cancelChat(conversationId) }
    Function("cancelCallNotification") { callId: String -> notifications.cancelCall(callId) }

    Function("ringOutside") { callId: String ->
      // By then the app's code may have ended.
      val app = context.applicationContext
      Handler(Looper.getMainLooper()).postDelayed({ if (isElsewhere(app)) Notifications(app).ringAgain(callId) }, AWAY_MS)
    }

    Function("startOngoingCall") { callId: String, conversationId: String, title: String, video: Boolean ->
      OngoingCallService.start(context, OngoingCall(callId, conversationId, title, video))
    }
    Function("stopOngoingCall") { OngoingCallService.stop(context) }
    Function("followEar") { on: Boolean -> if (on) ear.follow(context) else ear.leave() }
    Function("hasHeadsetToAskFor") { hasHeadsetToAskFor(context) }
    Function("isSilent") { isSilent(context) }
    Function("ring") { sound: String, vibrates: Boolean -> ringtone.start(context, sound, vibrates) }
    Function("stopRinging") { ringtone.stop() }
    OnActivityEntersBackground {
      ringtone.follow(inFront = false)
      recorder?.pause()
    }
    OnActivityEntersForeground {
      ringtone.follow(inFront = true)
      recorder?.resume()
    }

    Function("takeAnswer") { callId: String -> NotifiedCalls.here.takeAnswer(callId) }
    AsyncFunction("showCall") { activity?.let(OverLockScreen::showCall) ?: Unit }.runOnQueue(Queues.MAIN)
    AsyncFunction("showOverLockScreen") { on: Boolean ->
      // Only a call's notification begins it.
      if (!on) activity?.let(OverLockScreen::end)
    }.runOnQueue(Queues.MAIN)
    Function("isLocked") { isLocked(context) }
    AsyncFunction("unlock") { promise: Promise ->
      activity?.let { OverLockScreen.unlock(it) { promise.resolve() } } ?: promise.resolve()
    }.runOnQueue(Queues.MAIN)
    AsyncFunction("keepScreenOn") { on: Boolean -> activity?.keepScreenOn(on) ?: Unit }
      .runOnQueue(Queues.MAIN)
    AsyncFunction("setPipCall") { on: Boolean, width: Int, height: Int ->
      PictureInPicture.allow(activity, on, width, height)
    }.runOnQueue(Queues.MAIN)
    Function("isInPip") { PictureInPicture.isOn(activity) }
    AsyncFunction("wait") { ms: Double, promise: Promise ->
      Handler(Looper.getMainLooper()).postDelayed({ promise.resolve() }, ms.toLong())
    }
    Function("setKeyCommands") { ids: List<String> -> KeyWatch.wanted = ids.toSet() }
  }

  companion object {
    @Volatile private var running: QuivelNativeModule? = null

    /** Tells the app, if it runs. */
    fun tell(event: String, vararg payload: Pair<String, String>) {
      running?.sendEvent(event, mapOf(*payload))
    }
  }
}
