package com.quivel.phone.window

import android.os.Build
import android.view.KeyEvent
import android.view.KeyboardShortcutGroup
import android.view.Menu
import android.view.Window
import com.quivel.phone.QuivelNativeModule

/** The app's shortcut that a key of a keyboard stands for. */
fun keyCommand(key: Int, ctrl: Boolean, alt: Boolean, shift: Boolean): String? = when {
  shift -> null
  ctrl && !alt -> when (key) {
    KeyEvent.KEYCODE_K -> "quick"
    KeyEvent.KEYCODE_F -> "find"
    KeyEvent.KEYCODE_SLASH -> "shortcuts"
    KeyEvent.KEYCODE_N -> "newMessage"
    else -> null
  }
  alt && !ctrl -> when (key) {
    KeyEvent.KEYCODE_DPAD_UP -> "prevNebula"
    KeyEvent.KEYCODE_DPAD_DOWN -> "nextNebula"
    else -> null
  }
  ctrl -> null
  else -> when (key) {
    KeyEvent.KEYCODE_ESCAPE -> "escape"
    KeyEvent.KEYCODE_DPAD_UP -> "editLast"
    else -> null
  }
}

/** Sees keys before the window does: text fields would keep Esc and ↑ for themselves. */
class KeyWatch(private val inner: Window.Callback) : Window.Callback by inner {
  override fun dispatchKeyEvent(event: KeyEvent): Boolean {
    val command = keyCommand(event.keyCode, event.isCtrlPressed, event.isAltPressed, event.isShiftPressed)
    if (command == null || command !in wanted) return inner.dispatchKeyEvent(event)
    if (event.action == KeyEvent.ACTION_DOWN && event.repeatCount == 0) {
      QuivelNativeModule.tell("keyCommand", "id" to command)
    }
    return true
  }

  // Kotlin hands on only what has no default of its own.
  override fun onProvideKeyboardShortcuts(data: MutableList<KeyboardShortcutGroup>, menu: Menu?, deviceId: Int) =
    inner.onProvideKeyboardShortcuts(data, menu, deviceId)

  override fun onPointerCaptureChanged(hasCapture: Boolean) {
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.O) inner.onPointerCaptureChanged(hasCapture)
  }

  companion object {
    /** What the screens answer now; other keys keep their usual meaning. */
    @Volatile var wanted: Set<String> = emptySet()

    fun install(window: Window) {
      val inner = window.callback ?: return
      if (inner !is KeyWatch) window.callback = KeyWatch(inner)
    }
  }
}
