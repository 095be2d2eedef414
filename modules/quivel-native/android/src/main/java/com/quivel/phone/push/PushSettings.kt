package com.quivel.phone.push

import android.content.Context
import expo.modules.kotlin.records.Field
import expo.modules.kotlin.records.Record
import org.json.JSONException
import org.json.JSONObject

/** Who is signed in here, and how to ask the server in their name while the app isn't running. */
data class PushSettings(
  val serverUrl: String,
  val token: String,
  val version: String,
  val platform: String,
  val meId: String,
  val meName: String,
  val meAvatar: String?,
  val vibrate: Boolean,
  /** Otherwise the session ends with the app: it and all that comes with it are in memory only. */
  val keep: Boolean,
) {
  /** The headers of every call. */
  val headers: Map<String, String>
    get() = mapOf(
      "Authorization" to "Bearer $token",
      "X-Quivel-Version" to version,
      "X-Quivel-Platform" to platform,
      "X-Quivel-Features" to "threads",
    )

  fun toJson(): String = JSONObject()
    .put("serverUrl", serverUrl).put("token", token).put("version", version).put("platform", platform)
    .put("meId", meId).put("meName", meName).put("meAvatar", meAvatar).put("vibrate", vibrate)
    .toString()

  companion object {
    private const val FILE = "push-settings"

    fun fromJson(text: String): PushSettings? = try {
      val json = JSONObject(text)
      PushSettings(
        serverUrl = json.getString("serverUrl"),
        token = json.getString("token"),
        version = json.getString("version"),
        platform = json.getString("platform"),
        meId = json.getString("meId"),
        meName = json.getString("meName"),
        meAvatar = if (json.has("meAvatar")) json.getString("meAvatar") else null,
        vibrate = json.getBoolean("vibrate"),
        keep = true,
      )
    } catch (_: JSONException) {
      null
    }

    @Volatile private var held: PushSettings? = null

    /** Asked for often, mostly with what is there already. */
    @Synchronized
    fun keep(context: Context, settings: PushSettings) {
      if (settings == held) return
      held = settings
      val file = SecretFile(context, FILE)
      if (settings.keep) file.write(settings.toJson()) else file.delete()
    }

    /** The app's code has ended, and with it a session that isn't kept. */
    @Synchronized
    fun appEnded(context: Context) {
      if (held?.keep == false) forget(context)
    }

    /** A push that is being dealt with ends before: nothing of it shows afterwards. */
    @Synchronized
    fun forget(context: Context) {
      held = null
      SecretFile(context, FILE).delete()
      PushMemory.delete(context)
      Avatars.deleteAll(context)
    }

    /** Null when nobody is signed in: then nothing is shown, and nothing asked. */
    @Synchronized
    fun read(context: Context): PushSettings? {
      held = held ?: SecretFile(context, FILE).read()?.let(::fromJson)
      return held
    }
  }
}

/** As the app hands them over. */
class PushSettingsRecord : Record {
  @Field var serverUrl: String = ""
  @Field var token: String = ""
  @Field var version: String = ""
  @Field var platform: String = ""
  @Field var meId: String = ""
  @Field var meName: String = ""
  @Field var meAvatar: String? = null
  @Field var vibrate: Boolean = true
  @Field var keep: Boolean = false

  fun toSettings() = PushSettings(serverUrl, token, version, platform, meId, meName, meAvatar, vibrate, keep)
}
