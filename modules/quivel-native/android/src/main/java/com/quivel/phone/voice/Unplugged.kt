package com.quivel.phone.voice

import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import com.quivel.phone.QuivelNativeModule

/** Tells when the headphones are gone: what played in them would go on aloud, for everybody to hear. */
class Unplugged : BroadcastReceiver() {
  override fun onReceive(context: Context, intent: Intent) = QuivelNativeModule.tell("unplugged")
}
