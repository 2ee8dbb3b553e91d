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
import android.media.AudioManager
import android.net.Uri
import android.os.BatteryManager
import android.os.Build
import android.os.UserManager
import android.provider.MediaStore
import android.provider.Settings

/**
 * Locks a company's tablet into the app (kiosk mode). Android allows this without asking the user only to the owner of
 * the device, so on every other device nothing happens.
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

  /** Whether the tablet is to be locked. This is stored, so it survives a restart of the app or the tablet. */
  val isOn: Boolean
    get() = isDeviceOwner && settings.getBoolean(ON, false)

  fun enter(activity: Activity?) {
    if (isDeviceOwner) makeAudible()
    // The server repeats the policy every minute. Locking again would close the Wi-Fi panel while the user is in it.
    if (isOn && isLocked) return
    settings.edit().putBoolean(ON, true).apply()
    settle(activity)
  }

  fun exit(activity: Activity?) {
    settings.edit().putBoolean(ON, false).apply()
    settle(activity)
  }

  /**
   * Locks or unlocks the tablet as `isOn` says. Android only allows this for a visible activity, so it also runs
   * whenever the app comes to the foreground.
   */
  fun settle(activity: Activity?) {
    if (activity == null || !isDeviceOwner) return
    if (isOn) {
      allowWork()
      if (!isHomeApp()) becomeHomeApp()
      // Android refuses while another app is coming to the foreground. This runs again when the app returns.
      if (!isLocked) runCatching { activity.startLockTask() }
    } else if (policies.isLockTaskPermitted(context.packageName)) {
      // The lock has to end first: Android closes an app that loses its permission while the lock is active.
      if (isLocked) activity.stopLockTask()
      giveBack()
    }
  }

  /** Opens the Wi-Fi settings. A locked tablet allows them until the app comes to the foreground again. */
  fun openWifi(activity: Activity) {
    val panel = Intent(
      if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.Q) Settings.Panel.ACTION_WIFI else Settings.ACTION_WIFI_SETTINGS
    )
    if (isOn) policies.setLockTaskPackages(admin, (appsForWork() + listOfNotNull(appFor(panel))).toTypedArray())
    activity.startActivity(panel)
  }

  /**
   * Raises the volume of notifications to at least half. Keys on the tablet turn it down, and a locked one hides the
   * setting.
   */
  private fun makeAudible() {
    val audio = context.getSystemService(Context.AUDIO_SERVICE) as AudioManager
    val half = (audio.getStreamMaxVolume(AudioManager.STREAM_NOTIFICATION) + 1) / 2
    if (audio.getStreamVolume(AudioManager.STREAM_NOTIFICATION) >= half) return
    // Older versions of Android let nobody but the user end "Do not disturb".
    runCatching { audio.setStreamVolume(AudioManager.STREAM_NOTIFICATION, half, 0) }
  }

  /**
   * Sets what a locked tablet allows and refuses. This runs each time, so that a new version of the app also changes it
   * on tablets that are already locked.
   */
  private fun allowWork() {
    policies.setLockTaskPackages(admin, appsForWork().toTypedArray())
    val refused = policies.getUserRestrictions(admin)
    // Android writes each restriction to its storage, also one that is there already, and the app would wait for it.
    for (way in WAYS_OUT) if (!refused.getBoolean(way)) policies.addUserRestriction(admin, way)
    // A user who has refused a permission could not allow it later, because a locked tablet hides the app's settings.
    setPermissions(DevicePolicyManager.PERMISSION_GRANT_STATE_GRANTED)
    // On a dark screen, an order is one short chime.
    policies.setGlobalSetting(admin, Settings.Global.STAY_ON_WHILE_PLUGGED_IN, "$ANY_CHARGER")
    // Before Android 9 this cannot be set, and notifications stay hidden on a locked tablet.
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.P) policies.setLockTaskFeatures(admin, FEATURES)
  }

  /**
   * The apps that may be opened on a locked tablet: this one, the camera, the pickers for photos and files, the PDF
   * viewer and the app store.
   */
  private fun appsForWork(): Set<String> = setOf(context.packageName) + listOf(
    Intent(MediaStore.ACTION_IMAGE_CAPTURE),
    Intent(MediaStore.ACTION_PICK_IMAGES).setType("image/*"),
    Intent(Intent.ACTION_OPEN_DOCUMENT).addCategory(Intent.CATEGORY_OPENABLE).setType("*/*"),
    Intent(Intent.ACTION_VIEW).setDataAndType(Uri.parse("content://document"), "application/pdf"),
    Intent(Intent.ACTION_VIEW, Uri.parse("market://details?id=${context.packageName}"))
  ).mapNotNull(::appFor)

  /**
   * The app that handles an intent, or Android's own chooser if there are several. The one that the user chooses then
   * opens within this app's task, which Android always allows.
   */
  private fun appFor(intent: Intent): String? =
    context.packageManager.resolveActivity(intent, PackageManager.MATCH_DEFAULT_ONLY)?.activityInfo?.packageName

  private fun isHomeApp(): Boolean =
    context.packageManager.getComponentEnabledSetting(home) == PackageManager.COMPONENT_ENABLED_STATE_ENABLED

  private fun becomeHomeApp() {
    val homeButton = IntentFilter(Intent.ACTION_MAIN).apply {
      addCategory(Intent.CATEGORY_HOME)
      addCategory(Intent.CATEGORY_DEFAULT)
    }
    policies.addPersistentPreferredActivity(admin, homeButton, home)
    enableHome(PackageManager.COMPONENT_ENABLED_STATE_ENABLED)
  }

  /**
   * Restores the device's own settings. The permission to lock is removed last: as long as it is there, `settle` runs
   * this again.
   */
  private fun giveBack() {
    enableHome(PackageManager.COMPONENT_ENABLED_STATE_DEFAULT)
    policies.clearPackagePersistentPreferredActivities(admin, context.packageName)
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.P) {
      policies.setLockTaskFeatures(admin, DevicePolicyManager.LOCK_TASK_FEATURE_GLOBAL_ACTIONS)
    }
    setPermissions(DevicePolicyManager.PERMISSION_GRANT_STATE_DEFAULT)
    policies.setGlobalSetting(admin, Settings.Global.STAY_ON_WHILE_PLUGGED_IN, "0")
    for (way in WAYS_OUT) policies.clearUserRestriction(admin, way)
    policies.setLockTaskPackages(admin, emptyArray())
  }

  private fun setPermissions(state: Int) {
    val permissions = listOfNotNull(
      Manifest.permission.CAMERA,
      // Before Android 13, notifications needed no permission, and setting an unknown one would fail.
      Manifest.permission.POST_NOTIFICATIONS.takeIf { Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU }
    )
    for (permission in permissions) {
      // Android takes a moment for each change, also for one that changes nothing, and the app would wait for it.
      if (policies.getPermissionGrantState(admin, context.packageName, permission) == state) continue
      policies.setPermissionGrantState(admin, context.packageName, permission, state)
    }
  }

  private fun enableHome(state: Int) =
    context.packageManager.setComponentEnabledSetting(home, state, PackageManager.DONT_KILL_APP)

  private companion object {
    const val ON = "on"

    const val ANY_CHARGER = BatteryManager.BATTERY_PLUGGED_AC or
      BatteryManager.BATTERY_PLUGGED_USB or
      BatteryManager.BATTERY_PLUGGED_WIRELESS

    /** Ways to use a locked tablet without the app. Its Wi-Fi settings lead on to those where most of them begin. */
    val WAYS_OUT = listOf(
      UserManager.DISALLOW_SAFE_BOOT,
      UserManager.DISALLOW_ADD_USER,
      UserManager.DISALLOW_FACTORY_RESET,
      UserManager.DISALLOW_DEBUGGING_FEATURES
    )

    /** Power menu, status bar and notifications. Android allows notifications only together with the home button. */
    const val FEATURES = DevicePolicyManager.LOCK_TASK_FEATURE_GLOBAL_ACTIONS or
      DevicePolicyManager.LOCK_TASK_FEATURE_SYSTEM_INFO or
      DevicePolicyManager.LOCK_TASK_FEATURE_HOME or
      DevicePolicyManager.LOCK_TASK_FEATURE_NOTIFICATIONS
  }
}
