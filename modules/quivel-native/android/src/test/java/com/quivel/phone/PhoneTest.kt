package com.quivel.phone

import android.Manifest
import android.content.pm.ServiceInfo
import android.view.KeyEvent
import com.quivel.phone.calls.NotifiedCalls
import com.quivel.phone.calls.hashOf
import com.quivel.phone.calls.newSecret
import com.quivel.phone.calls.serviceTypes
import com.quivel.phone.push.appAddress
import com.quivel.phone.voice.loudness
import com.quivel.phone.window.keyCommand
import java.io.File
import org.junit.Assert.assertEquals
import org.junit.Assert.assertFalse
import org.junit.Assert.assertNull
import org.junit.Assert.assertTrue
import org.junit.Test

/** The app calls by these names; the ones it can do without are tested first. */
class QuivelNativeModuleTest {
  private val types = File("../../../src/platform/nativeModuleTypes.ts").readText()

  private fun namesIn(part: String, followedBy: String) =
    Regex("""^  (\w+)$followedBy""", RegexOption.MULTILINE).findAll(part).map { it.groupValues[1] }.toSet()

  @Test fun offersWhatTheAppCalls() {
    val (required, optional) = types.substringAfter("export type QuivelNative").split("Partial<")
      .map { namesIn(it, followedBy = "\\(") }
    val module = QuivelNativeModule().definition()
    val ofExpo = setOf("startObserving", "stopObserving")
    val offered = module.syncFunctions.keys + module.asyncFunctions.keys - ofExpo
    assertEquals("missing", emptySet<String>(), required - offered)
    assertEquals("unknown to the app", emptySet<String>(), offered - required - optional)
  }

  @Test fun tellsWhatTheAppListensTo() {
    val listened = namesIn(types.substringAfter("export type NativeEvents").substringBefore("\n};"), followedBy = ": ")
    assertEquals(listened, QuivelNativeModule().definition().eventsDefinition?.names?.toSet())
  }
}

class PhoneTest {
  @Test fun knowsTheAppsShortcuts() {
    fun command(key: Int, held: String = "") = keyCommand(key, "ctrl" in held, "alt" in held, "shift" in held)
    assertEquals("quick", command(KeyEvent.KEYCODE_K, "ctrl"))
    assertEquals("shortcuts", command(KeyEvent.KEYCODE_SLASH, "ctrl"))
    assertEquals("escape", command(KeyEvent.KEYCODE_ESCAPE))
    assertEquals("editLast", command(KeyEvent.KEYCODE_DPAD_UP))
    assertEquals("prevNebula", command(KeyEvent.KEYCODE_DPAD_UP, "alt"))
    val others = listOf(
      command(KeyEvent.KEYCODE_K), command(KeyEvent.KEYCODE_K, "ctrl alt"), command(KeyEvent.KEYCODE_N, "ctrl shift"),
      command(KeyEvent.KEYCODE_DPAD_UP, "shift"), command(KeyEvent.KEYCODE_DPAD_UP, "ctrl"),
    )
    assertEquals(listOf(null, null, null, null, null), others)
  }

  @Test fun aCallNamesOnlyWhatItMayUse() {
    val microphone = ServiceInfo.FOREGROUND_SERVICE_TYPE_MICROPHONE
    val camera = ServiceInfo.FOREGROUND_SERVICE_TYPE_CAMERA
    assertEquals(microphone or camera, serviceTypes(video = true) { true })
    assertEquals(microphone, serviceTypes(video = false) { true })
    assertEquals(microphone, serviceTypes(video = true) { it == Manifest.permission.RECORD_AUDIO })
    assertEquals(ServiceInfo.FOREGROUND_SERVICE_TYPE_MEDIA_PLAYBACK, serviceTypes(video = true) { false })
  }

  @Test fun opensAddressesAsTheRouterReadsThem() =
    assertEquals("quivel://incoming/c1?answer=1", appAddress("/incoming/c1?answer=1"))

  @Test fun showsLoudVoicesAsFull() = assertEquals(listOf(0.0, 0.5, 1.0), listOf(0, 10_000, 32_767).map(::loudness))
}

class NotifiedCallsTest {
  private val calls = NotifiedCalls()
  private val secret = newSecret()
  private val hash = hashOf(secret)

  @Test fun believesOnlyAddressesOfTheNotificationItself() {
    assertTrue(calls.tap("c1", secret, hash, answer = null))
    assertFalse("somebody else's", calls.tap("c1", null, hash, "video"))
    assertFalse("guessed", calls.tap("c1", newSecret(), hash, "video"))
    assertFalse("without a notification", calls.tap("c1", secret, null, "video"))
    assertNull(calls.takeAnswer("c1"))
  }

  @Test fun answersOnce() {
    assertTrue(calls.tap("c1", secret, hash, "video"))
    assertNull("another call", calls.takeAnswer("c2"))
    assertEquals("video", calls.takeAnswer("c1"))
    assertFalse("Android opens old links again", calls.tap("c1", secret, hash, "video"))
    assertNull(calls.takeAnswer("c1"))
  }
}
