package com.quivel.phone.window

import android.app.Activity
import android.app.Application
import android.content.Intent
import android.os.Bundle
import expo.modules.core.interfaces.ApplicationLifecycleListener

/**
 * A window that Android brings back, from the list of recent apps or after it ended the app, gets the link that once
 * opened it. The router would follow it again: to a call that is long over. Older phones than Android 10 don't ask here.
 */
class OldLinks : ApplicationLifecycleListener, Application.ActivityLifecycleCallbacks {
  override fun onCreate(application: Application) = application.registerActivityLifecycleCallbacks(this)

  override fun onActivityPreCreated(activity: Activity, savedInstanceState: Bundle?) {
    val isOld = savedInstanceState != null || activity.intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (isOld && activity.intent.action == Intent.ACTION_VIEW) activity.intent = Intent(Intent.ACTION_MAIN)
  }

  override fun onActivityCreated(activity: Activity, savedInstanceState: Bundle?) = Unit
  override fun onActivityStarted(activity: Activity) = Unit
  override fun onActivityResumed(activity: Activity) = Unit
  override fun onActivityPaused(activity: Activity) = Unit
  override fun onActivityStopped(activity: Activity) = Unit
  override fun onActivitySaveInstanceState(activity: Activity, outState: Bundle) = Unit
  override fun onActivityDestroyed(activity: Activity) = Unit
}
