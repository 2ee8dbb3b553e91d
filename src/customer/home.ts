import { mapCustomerOrder } from '@/business/orders/customerOrders';
import { asArray, asNumber, asRecord, asString, isRecord, optionalString } from '@/core/coercion';

export type CustomerDashboard = ReturnType<typeof mapDashboard>;
/** Unread while it has no `readAt`. */
export type CustomerHomeNotification = ReturnType<typeof mapNotification>;

export function mapDashboard(payload: unknown) {
  const dashboard = asRecord(payload);
  const kpis = asRecord(dashboard.kpis);
  return {
    customerId: asString(dashboard.customerId),
    zoneId: dashboard.zoneId ?? null,
    now: optionalString(dashboard.now),
    kpis: {
      totalOrders: asNumber(kpis.totalOrders),
      delivered: asNumber(kpis.delivered),
      inProgress: asNumber(kpis.inProgress),
      lateNow: asNumber(kpis.lateNow),
      onTimeDelivered: asNumber(kpis.onTimeDelivered),
      lateDelivered: asNumber(kpis.lateDelivered),
      totalSpent: asNumber(kpis.totalSpent),
    },
    latestOrders: asArray(dashboard.latestOrders).map(mapCustomerOrder),
  };
}

export function mapNotification(payload: unknown) {
  const notification = asRecord(payload);
  const { data } = notification;
  return {
    id: asString(notification.id),
    tenantId: optionalString(notification.tenantId),
    recipientType: optionalString(notification.recipientType),
    recipientId: optionalString(notification.recipientId),
    type: asString(notification.type, 'GENERAL'),
    title: asString(notification.title, 'Notification'),
    body: asString(notification.body),
    data: isRecord(data) && Object.keys(data).length > 0 ? data : null,
    readAt: asString(notification.readAt) || null,
    createdAt: asString(notification.createdAt, new Date().toISOString()),
  };
}
