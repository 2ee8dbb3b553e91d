package com.nolto.devid.kiosk

import android.app.admin.DeviceAdminReceiver

/** The component that is registered with Android as the owner of the device. */
class KioskAdminReceiver : DeviceAdminReceiver()
