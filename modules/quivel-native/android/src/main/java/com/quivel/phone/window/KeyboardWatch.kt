package com.quivel.phone.window

import android.os.Build
import android.view.ViewTreeObserver
import android.view.Window
import android.view.WindowInsets
import com.quivel.phone.QuivelNativeModule

/** A keyboard can grow while it's open, as by a row of digits. Since Android 11, React Native tells only that it opens. */
class KeyboardWatch(private val window: Window) : ViewTreeObserver.OnGlobalLayoutListener {
  private var told = 0

  fun start() = window.decorView.viewTreeObserver.addOnGlobalLayoutListener(this)

  override fun onGlobalLayout() {
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.R) return
    val insets = window.decorView.rootWindowInsets ?: return
    val keyboard = insets.getInsets(WindowInsets.Type.ime()).bottom
    val height = maxOf(0, keyboard - insets.getInsets(WindowInsets.Type.systemBars()).bottom)
    if (height == told) return
    told = height
    val points = height / window.context.resources.displayMetrics.density
    QuivelNativeModule.tell("keyboardHeight", "height" to points.toString())
  }
}
