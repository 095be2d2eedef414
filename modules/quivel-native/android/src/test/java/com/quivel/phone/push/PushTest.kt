package com.quivel.phone.push

import android.content.ContextWrapper
import java.io.File
import java.nio.file.Files
import org.json.JSONArray
import org.junit.Assert.assertEquals
import org.junit.Assert.assertFalse
import org.junit.Assert.assertNotNull
import org.junit.Assert.assertNull
import org.junit.Test

/** What the server sends; its own tests hold it to the same list. */
private val examples: List<Map<String, String>> =
  JSONArray(File("../../../service/pushes/examples.json").readText()).let { list ->
    List(list.length()) { i ->
      val push = list.getJSONObject(i)
      push.keys().asSequence().map { "$it" }.associateWith(push::getString)
    }
  }
private const val ME = "maya"

private inline fun <reified Kind : Push> example() =
  examples.firstNotNullOf { readPush(it, ME) as? Kind }

class PushTest {
  @Test fun readsWhatTheServerSends() {
    for (data in examples) {
      val push = readPush(data, ME)
      assertNotNull("$data", push)
      val lost = data.filter { (name, value) -> name !in setOf("type", "userId") && value != "1" && value !in "$push" }
      assertEquals("$push", emptyMap<String, String>(), lost)
    }
    assertEquals(listOf(false, true), examples.take(2).map { (readPush(it, ME) as Push.Message).silent })
  }

  @Test fun leavesAloneWhatIsNotForItOrCannotBeRead() {
    val notice = examples.first { it["type"] == "notice" }
    val call = examples.first { it["type"] == "call" }
    val wrong = listOf(
      notice + ("userId" to "theo"),
      notice - "userId",
      notice + ("type" to "something new"),
      notice + ("link" to "intent://scan/#Intent;scheme=zxing;end"),
      notice + ("link" to "http://example.com"),
      call + ("ringingUntil" to "soon"),
      call - "callerName",
    )
    for (data in wrong) assertNull("$data", readPush(data, ME))
  }
}

class PushDeskTest {
  private val away = Situation(now = 1790000000000, appInFront = false, inCall = false)
  private val message = example<Push.Message>()
  private val call = example<Push.Call>()

  @Test fun showsAMessageOnceAndNotAfterItWasRead() {
    val desk = PushDesk()
    assertEquals(Step.ShowMessage(message), desk.take(message, away))
    assertEquals("twice", Step.Nothing, desk.take(message, away))
    val late = message.copy(id = "late")
    desk.take(Push.Read(message.chatId, late.at), away)
    assertEquals("read meanwhile", Step.Nothing, desk.take(late, away))
    val next = message.copy(id = "next", at = late.at + 1)
    assertEquals(Step.ShowMessage(next), deskOf(textOf(desk)).take(next, away))
    assertEquals("after a restart", Step.Nothing, deskOf(textOf(desk)).take(message, away))
    val elsewhere = late.copy(id = "elsewhere", chatId = "another")
    assertEquals(Step.ShowMessage(elsewhere), desk.take(elsewhere, away))
  }

  @Test fun showsNothingToWhoeverLooksAtTheApp() {
    val desk = PushDesk()
    val inFront = away.copy(appInFront = true)
    assertEquals(Step.Nothing, desk.take(message, inFront))
    assertEquals("the app may not have heard", Step.RingInApp(call), desk.take(call, inFront))
    assertEquals("a second copy, after the app was left", Step.Nothing, desk.take(message, away))
  }

  @Test fun ringsOnceAndOnlyWhileItStillRings() {
    assertEquals(Step.Ring(call), PushDesk().take(call, away))
    assertEquals("too late", Step.Nothing, PushDesk().take(call, away.copy(now = call.ringingUntil)))
    assertEquals("in a call", Step.Nothing, PushDesk().take(call, away.copy(inCall = true)))

    val desk = PushDesk()
    assertEquals(Step.StopRinging(call.id), desk.take(Push.CallEnded(call.id), away))
    assertEquals("it had ended already", Step.Nothing, deskOf(textOf(desk)).take(call, away))
    val again = call.copy(ringingUntil = call.ringingUntil + 60_000)
    assertEquals("rung once more", Step.Ring(again), desk.take(again, away.copy(now = away.now + 60_000)))
  }

  @Test fun remembersTheNewestThingsOnly() {
    val desk = PushDesk()
    repeat(1000) { desk.take(message.copy(id = "$it", at = message.at + it), away) }
    val kept = desk.memory().getValue("seen").keys
    assertEquals(listOf(300, "999"), listOf(kept.size, kept.last()))
    assertEquals("a damaged file", Step.ShowMessage(message), deskOf("{\"seen\":").take(message, away))
  }
}

class PushSettingsTest {
  private val phone = object : ContextWrapper(null) {
    val files: File = Files.createTempDirectory("phone").toFile()
    override fun getNoBackupFilesDir() = files
    override fun getCacheDir() = files
  }

  @Test fun leavesNoFileOfASessionThatEndsWithTheApp() {
    val settings = PushSettings("https://quivel.example", "secret", "1.0.0", "android", ME, "Maya", null, vibrate = true, keep = false)
    PushSettings.keep(phone, settings)
    PushMemory(phone, settings.keep).run { keep(desk().apply { take(example<Push.Read>(), Situation(0, appInFront = false, inCall = false)) }) }
    assertEquals(settings, PushSettings.read(phone))
    assertEquals("remembered", 1, PushMemory(phone, settings.keep).desk().memory().getValue("readUntil").size)
    assertEquals(emptyList<File>(), phone.files.listFiles()?.toList())
    PushSettings.appEnded(phone)
    assertNull(PushSettings.read(phone))
  }
}

class AvatarsTest {
  @Test fun readsNoMoreOfAPictureThanItNeeds() {
    val sizes = listOf(512 to 512, 200 to 300, 4000 to 3000, 16_383 to 16_383, 1 to 65_535, -1 to -1)
    assertEquals(listOf(2, 1, 8, null, 1, null), sizes.map { (width, height) -> everyNthPoint(width, height) })
  }
}

class ChannelsTest {
  @Test fun haveOneOfTheirOwnForEachSoundAndVibration() {
    val sounds = Sounds("quivel_msg_nudge", "quivel_ringtone", vibrate = true)
    val changed = listOf(sounds, sounds.copy(vibrate = false), sounds.copy(message = "quivel_msg_ripple"))
    assertEquals(3, changed.map { channelId(Kind.MESSAGES, it, silent = false) }.toSet().size)
    assertEquals(1, changed.map { channelId(Kind.MESSAGES, it, silent = true) }.toSet().size)
    assertFalse(channelId(Kind.CALLS, sounds, silent = false) == channelId(Kind.MESSAGES, sounds, silent = false))
    assertEquals("a silent call is seen", Kind.CALLS.importance, importance(Kind.CALLS, silent = true))
    val held = changed.map { channelId(Kind.MESSAGES, it, silent = false) } + listOf("ongoing-call", "from a library")
    assertEquals(held.slice(1..2), outdated(held, Kind.MESSAGES, sounds))
    assertEquals("a call's notification", emptyList<String>(), outdated(held, Kind.ONGOING_CALL, Sounds("", "", vibrate = false)))
  }
}
