package com.nolto.devid.kiosk

import android.app.Activity
import android.content.Context
import expo.modules.core.interfaces.Package
import expo.modules.core.interfaces.ReactActivityLifecycleListener

/**
 * Locks the tablet as soon as the app is visible. Waiting for its JavaScript would leave the tablet unlocked for
 * seconds.
 */
class KioskPackage : Package {
  override fun createReactActivityLifecycleListeners(activityContext: Context): List<ReactActivityLifecycleListener> =
    listOf(
      object : ReactActivityLifecycleListener {
        override fun onResume(activity: Activity) = Kiosk(activity.applicationContext).settle(activity)
      }
    )
}
