package com.quivel.phone.push

import android.app.PendingIntent
import android.content.Context
import android.content.Intent
import android.net.Uri

/** The app's router opens these addresses by itself, whether the app runs or not. */
fun appAddress(path: String): String = "quivel://${path.removePrefix("/")}"

fun openInApp(context: Context, path: String): PendingIntent =
  open(context, Intent(Intent.ACTION_VIEW, Uri.parse(appAddress(path))).setPackage(context.packageName))

/** A path in the app, or a page of the web. */
fun openLink(context: Context, link: String): PendingIntent =
  if (link.startsWith("/")) openInApp(context, link)
  else open(context, Intent(Intent.ACTION_VIEW, Uri.parse(link)))

private fun open(context: Context, intent: Intent): PendingIntent =
  PendingIntent.getActivity(context, 0, intent, PendingIntent.FLAG_IMMUTABLE or PendingIntent.FLAG_UPDATE_CURRENT)
