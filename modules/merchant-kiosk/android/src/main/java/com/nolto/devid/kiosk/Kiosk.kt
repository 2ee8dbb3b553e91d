package com.nolto.devid.kiosk

import android.app.Activity
import android.app.ActivityManager
import android.app.admin.DevicePolicyManager
import android.content.ComponentName
import android.content.Context

/**
 * Keeps a company's tablet in the app. Only the owner of a device may do that without asking the person in front of it, so
 * on every other device nothing happens.
 */
class Kiosk(private val context: Context) {
  private val policies = context.getSystemService(Context.DEVICE_POLICY_SERVICE) as DevicePolicyManager
  private val activities = context.getSystemService(Context.ACTIVITY_SERVICE) as ActivityManager
  private val settings = context.getSharedPreferences("merchant-kiosk", Context.MODE_PRIVATE)

  val isDeviceOwner: Boolean
    get() = policies.isDeviceOwnerApp(context.packageName)

  val isLocked: Boolean
    get() = activities.lockTaskModeState != ActivityManager.LOCK_TASK_MODE_NONE

  /** Outlives the app and the device being switched off. */
  val isOn: Boolean
    get() = isDeviceOwner && settings.getBoolean(ON, false)

  fun enter(activity: Activity?) {
    settings.edit().putBoolean(ON, true).apply()
    settle(activity)
  }

  fun exit(activity: Activity?) {
    settings.edit().putBoolean(ON, false).apply()
    settle(activity)
  }

  /** Android takes and lifts the lock only for an activity that can be seen, so this runs whenever one comes up, too. */
  fun settle(activity: Activity?) {
    if (activity == null || !isDeviceOwner || isOn == isLocked) return
    if (isOn) {
      policies.setLockTaskPackages(ComponentName(context, KioskAdminReceiver::class.java), arrayOf(context.packageName))
      activity.startLockTask()
    } else {
      activity.stopLockTask()
    }
  }

  private companion object {
    const val ON = "on"
  }
}
