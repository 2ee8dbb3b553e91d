package com.nolto.devid.kiosk

import android.app.Activity
import android.os.Bundle

/**
 * What a locked tablet shows as its home screen: it leads to the app and is gone. The app's own activity cannot take this
 * place, as Android keeps home screens apart from apps and would start it a second time beside the one that is open.
 */
class KioskHomeActivity : Activity() {
  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    packageManager.getLaunchIntentForPackage(packageName)?.let(::startActivity)
    finish()
  }
}
