package com.nolto.devid.kiosk

import android.app.Activity
import android.os.Bundle

/**
 * The home screen of a locked tablet: it opens the app and closes itself. The app's main activity cannot be the home
 * screen, because Android would then start it a second time beside the open one.
 */
class KioskHomeActivity : Activity() {
  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    packageManager.getLaunchIntentForPackage(packageName)?.let(::startActivity)
    finish()
  }
}
