package com.nolto.devid.kiosk

import android.app.Activity
import android.os.Bundle

/**
 * The home screen of a locked tablet: it opens the app and closes itself. The app's own activity cannot take this place, as
 * Android keeps home screens apart from apps and would start it a second time beside the one that is open.
 */
class KioskHomeActivity : Activity() {
  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    packageManager.getLaunchIntentForPackage(packageName)?.let(::startActivity)
    finish()
  }
}
