package com.nolto.devid.kiosk

import android.app.admin.DeviceAdminReceiver

/** The name under which Android knows the app as the owner of a device. */
class KioskAdminReceiver : DeviceAdminReceiver()
