package com.nolto.devid.kiosk

import android.Manifest
import android.app.Activity
import android.app.ActivityManager
import android.app.admin.DevicePolicyManager
import android.content.ComponentName
import android.content.Context
import android.content.Intent
import android.content.IntentFilter
import android.content.pm.PackageManager
import android.net.Uri
import android.os.Build
import android.os.UserManager
import android.provider.MediaStore
import android.provider.Settings

/**
 * Keeps a company's tablet in the app. Only the owner of a device may do that without asking the person in front of it, so
 * on every other device nothing happens.
 */
class Kiosk(private val context: Context) {
  private val policies = context.getSystemService(Context.DEVICE_POLICY_SERVICE) as DevicePolicyManager
  private val activities = context.getSystemService(Context.ACTIVITY_SERVICE) as ActivityManager
  private val settings = context.getSharedPreferences("merchant-kiosk", Context.MODE_PRIVATE)
  private val admin = ComponentName(context, KioskAdminReceiver::class.java)
  private val home = ComponentName(context, KioskHomeActivity::class.java)

  val isDeviceOwner: Boolean
    get() = policies.isDeviceOwnerApp(context.packageName)

  val isLocked: Boolean
    get() = activities.lockTaskModeState == ActivityManager.LOCK_TASK_MODE_LOCKED

  /** Whether the tablet is to be locked. Remembered while the app is closed and the device switched off. */
  val isOn: Boolean
    get() = isDeviceOwner && settings.getBoolean(ON, false)

  fun enter(activity: Activity?) {
    // The server asks for the lock every minute. Taking it again would close the Wi-Fi panel under somebody's hands.
    if (isOn && isLocked) return
    settings.edit().putBoolean(ON, true).apply()
    settle(activity)
  }

  fun exit(activity: Activity?) {
    settings.edit().putBoolean(ON, false).apply()
    settle(activity)
  }

  /**
   * Locks or unlocks the tablet as `isOn` says. Android does so only for an activity that can be seen, so this runs whenever
   * the app comes into view, too.
   */
  fun settle(activity: Activity?) {
    if (activity == null || !isDeviceOwner) return
    if (isOn) {
      policies.setLockTaskPackages(admin, appsForWork().toTypedArray())
      if (!isHomeApp()) becomeHomeApp()
      // Android refuses while another app is just coming to the front. The next time that this app does, it is tried again.
      if (!isLocked) runCatching { activity.startLockTask() }
    } else if (policies.isLockTaskPermitted(context.packageName)) {
      // In this order: Android closes an app that loses its permission while it holds the lock.
      if (isLocked) activity.stopLockTask()
      giveBack()
    }
  }

  /** Lets somebody choose a network. The settings stay open to them until the app comes into view again. */
  fun openWifi(activity: Activity) {
    val panel = Intent(
      if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.Q) Settings.Panel.ACTION_WIFI else Settings.ACTION_WIFI_SETTINGS
    )
    if (isOn) policies.setLockTaskPackages(admin, (appsForWork() + listOfNotNull(appFor(panel))).toTypedArray())
    activity.startActivity(panel)
  }

  /** This app, and those that take photos, find pictures and files, show documents and update the app. */
  private fun appsForWork(): Set<String> = setOf(context.packageName) + listOf(
    Intent(MediaStore.ACTION_IMAGE_CAPTURE),
    Intent(MediaStore.ACTION_PICK_IMAGES).setType("image/*"),
    Intent(Intent.ACTION_OPEN_DOCUMENT).addCategory(Intent.CATEGORY_OPENABLE).setType("*/*"),
    Intent(Intent.ACTION_VIEW).setDataAndType(Uri.parse("content://document"), "application/pdf"),
    Intent(Intent.ACTION_VIEW, Uri.parse("market://details?id=${context.packageName}"))
  ).mapNotNull(::appFor)

  /** Android names itself where it would let the person choose among several apps. */
  private fun appFor(intent: Intent): String? =
    context.packageManager.resolveActivity(intent, PackageManager.MATCH_DEFAULT_ONLY)?.activityInfo?.packageName

  private fun isHomeApp(): Boolean =
    context.packageManager.getComponentEnabledSetting(home) == PackageManager.COMPONENT_ENABLED_STATE_ENABLED

  /** The tablet starts in the app and returns to it, with notifications, and without a way around it at the next start. */
  private fun becomeHomeApp() {
    policies.addUserRestriction(admin, UserManager.DISALLOW_SAFE_BOOT)
    // Somebody who has refused notifications could not allow them again, as the lock hides the settings of the app.
    allowNotifications(DevicePolicyManager.PERMISSION_GRANT_STATE_GRANTED)
    // Older versions of Android keep notifications silent on a locked device, and nothing changes that.
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.P) policies.setLockTaskFeatures(admin, FEATURES)
    val homeButton = IntentFilter(Intent.ACTION_MAIN).apply {
      addCategory(Intent.CATEGORY_HOME)
      addCategory(Intent.CATEGORY_DEFAULT)
    }
    policies.addPersistentPreferredActivity(admin, homeButton, home)
    enableHome(PackageManager.COMPONENT_ENABLED_STATE_ENABLED)
  }

  /** Leaves the device as it was before the lock. The permission goes last, as it shows that there is more to give back. */
  private fun giveBack() {
    enableHome(PackageManager.COMPONENT_ENABLED_STATE_DEFAULT)
    policies.clearPackagePersistentPreferredActivities(admin, context.packageName)
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.P) {
      policies.setLockTaskFeatures(admin, DevicePolicyManager.LOCK_TASK_FEATURE_GLOBAL_ACTIONS)
    }
    allowNotifications(DevicePolicyManager.PERMISSION_GRANT_STATE_DEFAULT)
    policies.clearUserRestriction(admin, UserManager.DISALLOW_SAFE_BOOT)
    policies.setLockTaskPackages(admin, emptyArray())
  }

  private fun allowNotifications(state: Int) {
    // Before Android 13 nobody had to allow them, and the name of the permission would be an error.
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.TIRAMISU) return
    policies.setPermissionGrantState(admin, context.packageName, Manifest.permission.POST_NOTIFICATIONS, state)
  }

  private fun enableHome(state: Int) =
    context.packageManager.setComponentEnabledSetting(home, state, PackageManager.DONT_KILL_APP)

  private companion object {
    const val ON = "on"

    /** Power menu, status bar and notifications, which Android allows only together with the home button. */
    const val FEATURES = DevicePolicyManager.LOCK_TASK_FEATURE_GLOBAL_ACTIONS or
      DevicePolicyManager.LOCK_TASK_FEATURE_SYSTEM_INFO or
      DevicePolicyManager.LOCK_TASK_FEATURE_HOME or
      DevicePolicyManager.LOCK_TASK_FEATURE_NOTIFICATIONS
  }
}
