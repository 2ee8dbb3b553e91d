// The phone remembers running tasks by these names, also after an update of the app.
export const DRIVER_LOCATION_TASK_NAME = 'nolto-sy-driver-active-delivery-location';
export const DRIVER_AVAILABILITY_TASK_NAME = 'nolto-sy-driver-online-availability';
