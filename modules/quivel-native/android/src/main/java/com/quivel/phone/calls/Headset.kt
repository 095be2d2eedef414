package com.quivel.phone.calls

import android.app.KeyguardManager
import android.content.Context
import android.media.AudioDeviceInfo
import android.media.AudioManager
import android.os.Build

private val WIRELESS =
  setOf(AudioDeviceInfo.TYPE_BLUETOOTH_A2DP, AudioDeviceInfo.TYPE_BLUETOOTH_SCO, AudioDeviceInfo.TYPE_BLE_HEADSET)

/**
 * Since Android 12 a call may use a headset without a cable only if its user allows it. Nobody else is asked, and
 * nobody who answers on a locked phone: the question would hold the call up until it is unlocked.
 */
fun hasHeadsetToAskFor(context: Context): Boolean {
  if (Build.VERSION.SDK_INT < Build.VERSION_CODES.S) return false
  if (context.getSystemService(KeyguardManager::class.java).isKeyguardLocked) return false
  val outputs = context.getSystemService(AudioManager::class.java).getDevices(AudioManager.GET_DEVICES_OUTPUTS)
  return outputs.any { it.type in WIRELESS }
}
