package com.nolto.devid.kiosk

import android.content.Context
import android.content.Intent
import android.net.ConnectivityManager
import android.net.NetworkCapabilities
import android.os.BatteryManager
import android.os.Build
import android.os.StatFs
import android.provider.Settings
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.util.UUID

class MerchantKioskModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  private val kiosk by lazy { Kiosk(context.applicationContext) }

  override fun definition() = ModuleDefinition {
    Name("MerchantKiosk")

    AsyncFunction("getDeviceInfo") {
      deviceInfo()
    }

    AsyncFunction("applyKioskPolicy") { policy: Map<String, Any?> ->
      if (policy["kioskEnabled"] == true) kiosk.enter(appContext.currentActivity)
    }.runOnQueue(Queues.MAIN)

    AsyncFunction("exitKiosk") {
      kiosk.exit(appContext.currentActivity)
    }.runOnQueue(Queues.MAIN)

    AsyncFunction("openWifi") {
      kiosk.openWifi(appContext.throwingActivity)
    }.runOnQueue(Queues.MAIN)

    AsyncFunction("restartApplication") {
      restart()
    }
  }

  private fun deviceInfo(): Map<String, Any?> {
    val battery = context.getSystemService(Context.BATTERY_SERVICE) as BatteryManager
    return mapOf(
      "deviceUuid" to deviceUuid(),
      "deviceName" to (Settings.Global.getString(context.contentResolver, Settings.Global.DEVICE_NAME) ?: Build.MODEL),
      "manufacturer" to Build.MANUFACTURER,
      "model" to Build.MODEL,
      "androidVersion" to Build.VERSION.RELEASE,
      "appVersion" to context.packageManager.getPackageInfo(context.packageName, 0).versionName,
      "deviceOwnerEnabled" to kiosk.isDeviceOwner,
      "kioskEnabled" to kiosk.isOn,
      "lockTaskEnabled" to kiosk.isLocked,
      "batteryLevel" to battery.getIntProperty(BatteryManager.BATTERY_PROPERTY_CAPACITY),
      "chargingStatus" to (if (battery.isCharging) "CHARGING" else "DISCHARGING"),
      "networkStatus" to networkStatus(),
      "storageAvailableBytes" to StatFs(context.filesDir.path).availableBytes.toDouble()
    )
  }

  /** An id of the device that stays the same until it is reset, also when the app is installed again. */
  private fun deviceUuid(): String {
    val androidId = Settings.Secure.getString(context.contentResolver, Settings.Secure.ANDROID_ID)
    return UUID.nameUUIDFromBytes("$androidId".toByteArray()).toString()
  }

  private fun networkStatus(): String {
    val networks = context.getSystemService(Context.CONNECTIVITY_SERVICE) as ConnectivityManager
    val current = networks.getNetworkCapabilities(networks.activeNetwork) ?: return "OFFLINE"
    return when {
      current.hasTransport(NetworkCapabilities.TRANSPORT_WIFI) -> "WIFI"
      current.hasTransport(NetworkCapabilities.TRANSPORT_CELLULAR) -> "CELLULAR"
      current.hasTransport(NetworkCapabilities.TRANSPORT_ETHERNET) -> "ETHERNET"
      else -> "OTHER"
    }
  }

  /** Restarts the whole process, not only the JavaScript. */
  private fun restart() {
    val app = context.packageManager.getLaunchIntentForPackage(context.packageName)?.component
    context.startActivity(Intent.makeRestartActivityTask(app))
    Runtime.getRuntime().exit(0)
  }
}
