package com.quivel.phone.window

import android.app.Activity
import android.app.PictureInPictureParams
import android.os.Build
import android.util.Rational
import androidx.core.app.OnPictureInPictureModeChangedProvider
import com.facebook.react.ReactApplication
import com.facebook.react.bridge.LifecycleEventListener
import com.facebook.react.uimanager.UIManagerHelper
import com.facebook.react.uimanager.common.UIManagerType
import com.quivel.phone.QuivelNativeModule

/** A call's small window over other apps. */
object PictureInPicture {
  private var allowed = false

  /** Shapes the window, and lets it open by itself when the app is left. Phones without it change nothing. */
  fun allow(activity: Activity?, on: Boolean, width: Int, height: Int) {
    allowed = on
    if (activity == null || Build.VERSION.SDK_INT < Build.VERSION_CODES.O || width <= 0 || height <= 0) return
    val shape = PictureInPictureParams.Builder().setAspectRatio(Rational(width, height))
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.S) shape.setAutoEnterEnabled(on)
    attempt { activity.setPictureInPictureParams(shape.build()) }
  }

  fun isOn(activity: Activity?): Boolean = activity?.isInPictureInPictureMode ?: false

  /** Newer phones open it by themselves. */
  fun leaving(activity: Activity) {
    if (!allowed || Build.VERSION.SDK_INT < Build.VERSION_CODES.O) return
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.S) return
    attempt { activity.enterPictureInPictureMode(PictureInPictureParams.Builder().build()) }
  }

  fun follow(activity: Activity) {
    (activity as? OnPictureInPictureModeChangedProvider)?.addOnPictureInPictureModeChangedListener {
      keepDrawing(activity)
      QuivelNativeModule.tell("pipChanged", "inPip" to it.isInPictureInPictureMode.toString())
    }
  }

  /** A small window counts as paused, and React Native draws nothing new in one that is. */
  fun keepDrawing(activity: Activity) {
    // Once React Native has heard of the pause, too.
    activity.window.decorView.post {
      val react = (activity.application as ReactApplication).reactHost?.currentReactContext ?: return@post
      val drawing = UIManagerHelper.getUIManager(react, UIManagerType.FABRIC) as? LifecycleEventListener
      if (PhoneWindow.inFront || isOn(activity)) drawing?.onHostResume() else drawing?.onHostPause()
    }
  }

  /** Some phones, and some users' settings, refuse it. */
  private fun attempt(change: () -> Unit) {
    try {
      change()
    } catch (_: RuntimeException) {
      // The call goes on in its notification.
    }
  }
}
