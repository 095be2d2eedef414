package com.quivel.phone

import android.content.ActivityNotFoundException
import android.content.Context
import android.content.Intent
import android.net.Uri
import android.os.Build
import android.provider.Settings

/** False where the phone has no such page: the app then opens its own page of the settings. */
fun openNotificationSettings(context: Context): Boolean {
  if (Build.VERSION.SDK_INT < Build.VERSION_CODES.O) return false
  val page = Intent(Settings.ACTION_APP_NOTIFICATION_SETTINGS)
    .putExtra(Settings.EXTRA_APP_PACKAGE, context.packageName)
  return open(context, page)
}

fun openFullScreenSettings(context: Context): Boolean {
  if (Build.VERSION.SDK_INT < Build.VERSION_CODES.UPSIDE_DOWN_CAKE) return false
  val app = Uri.fromParts("package", context.packageName, null)
  return open(context, Intent(Settings.ACTION_MANAGE_APP_USE_FULL_SCREEN_INTENT, app))
}

private fun open(context: Context, page: Intent): Boolean = try {
  context.startActivity(page.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK))
  true
} catch (_: ActivityNotFoundException) {
  false
}
