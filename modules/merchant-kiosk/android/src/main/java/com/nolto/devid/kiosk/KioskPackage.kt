package com.nolto.devid.kiosk

import android.app.Activity
import android.content.Context
import expo.modules.core.interfaces.Package
import expo.modules.core.interfaces.ReactActivityLifecycleListener

/** Takes the lock as soon as the app can be seen. Waiting for its JavaScript would leave the tablet open for seconds. */
class KioskPackage : Package {
  override fun createReactActivityLifecycleListeners(activityContext: Context) = listOf(
    object : ReactActivityLifecycleListener {
      override fun onResume(activity: Activity) = Kiosk(activity.applicationContext).settle(activity)
    }
  )
}
