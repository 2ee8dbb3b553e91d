package com.nolto.devid.kiosk

import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent

/** A tablet in kiosk mode that was switched off comes up in the app again. */
class KioskBootReceiver : BroadcastReceiver() {
  override fun onReceive(context: Context, intent: Intent) {
    if (intent.action != Intent.ACTION_BOOT_COMPLETED || !Kiosk(context).isOn) return
    val app = context.packageManager.getLaunchIntentForPackage(context.packageName) ?: return
    context.startActivity(app.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK))
  }
}
