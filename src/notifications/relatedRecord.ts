/*
 * Decides which record the app should request for a notification, without requesting it. The role
 * selects a group of paths, and within it the first id found in the notification wins, so the
 * order of the checks is the priority. Payment events are settled before that by their type. The
 * result pairs a path that still contains `{id}` with the id to put there and the field of the
 * answer to read. Undefined means that there is no record to show.
 */
import type { MobileRole } from '@/core/session/record';
import { type InboxNotification, isDriverStatement, relatedIds } from './notifications';
import { shamCashEvent, shamCashNotificationAction } from './shamCashEvents';

/** Request path of the record that a notification is about, with its id, and the field of the answer that holds it. */
export type RelatedRecord = NonNullable<ReturnType<typeof notificationResource>>;

/**
 * The `const` type parameters keep each path and key as a literal type, so `RelatedRecord` is a
 * union of exact pairs instead of plain strings. The id is omitted for paths without `{id}`.
 */
const record = <const Path extends string, const Key extends string>(path: Path, key: Key, id = '') => ({
  path,
  key,
  id,
});

/**
 * The return type is left to inference because `RelatedRecord` is built from it; writing `string`
 * here would lose the exact paths.
 */
export function notificationResource(notification: Pick<InboxNotification, 'id' | 'type' | 'data'>, role: MobileRole) {
  const { id: notificationId, type, data } = notification;
  const ids = relatedIds(notification);
  const { relationshipRequestId, statementId, ticketId, orderId, directRequestId, promotionId, applicationId } = ids;

  if (shamCashEvent(type)) {
    // An event that has no screen for this role has no record either. A sandbox type with the
    // gateway mode 'live' therefore ends here, even if the data also holds an order id.
    if (!shamCashNotificationAction(type, data, role)) return undefined;
    if (role === 'superadmin') return record('/api/superadmin/finance/v2/sham-cash', 'shamCash');
    // Only a customer with a collection id gets that single payment; the remaining cases share the
    // path without an id.
    return role === 'customer' && ids.collectionId
      ? record('/api/customer/checkout/central/{id}', 'collection', ids.collectionId)
      : record('/api/finance/v2/sham-cash', 'shamCash');
  }

  switch (role) {
    case 'customer':
      // A message with both a ticket and an order leads to the ticket, since the more specific
      // subject is checked first.
      if (ticketId) return record('/api/customer/support/tickets/{id}', 'ticket', ticketId);
      if (orderId) return record('/api/customer/orders/{id}', 'order', orderId);
      if (directRequestId) return record('/api/customer/direct-requests/{id}', 'request', directRequestId);
      // The promotion id only shows that there is a promotion. The path takes the id of the
      // notification itself, so passing `promotionId` would ask for the wrong thing.
      return promotionId ? record('/api/customer/notifications/{id}/context', 'promotion', notificationId) : undefined;

    case 'merchant':
      if (relationshipRequestId) {
        return record('/api/merchant/tenant-relationships/{id}', 'request', relationshipRequestId);
      }
      if (statementId) return record('/api/merchant/settlements/{id}', 'statement', statementId);
      if (ticketId) return record('/api/merchant/support/tickets/{id}', 'ticket', ticketId);
      if (orderId) return record('/api/merchant/orders/{id}', 'order', orderId);
      // Unlike for a customer, the promotion's own id goes into the path.
      return promotionId ? record('/api/merchant/promotions/{id}', 'promotion', promotionId) : undefined;

    case 'driver':
      // As with a customer's promotion, the request is made with the notification id, and the
      // mission id only selects this case.
      if (ids.missionId) return record('/api/driver/notifications/{id}/context', 'mission', notificationId);
      if (statementId) return record('/api/driver/payouts/{id}', 'statement', statementId);
      if (ticketId) return record('/api/driver/support/tickets/{id}', 'ticket', ticketId);
      return orderId ? record('/api/driver/orders/{id}', 'order', orderId) : undefined;

    case 'tenant':
      if (relationshipRequestId) {
        return record('/api/tenant/merchant-relationships/{id}', 'request', relationshipRequestId);
      }
      if (ids.invoiceId) return record('/api/tenant/billing/invoices/{id}', 'invoice', ids.invoiceId);
      if (statementId) {
        // Payouts to drivers and settlements both arrive as `statementId`, so the notification has
        // to tell which path the id belongs to.
        return isDriverStatement(notification)
          ? record('/api/tenant/driver-payouts/{id}', 'statement', statementId)
          : record('/api/tenant/settlements/{id}', 'statement', statementId);
      }
      if (ticketId) return record('/api/tenant/support/tickets/{id}', 'ticket', ticketId);
      // The id alone does not say whose application it is. With a kind other than these two, the
      // check goes on to the order and the direct request.
      if (applicationId && data?.applicationKind === 'MERCHANT') {
        return record('/api/tenant/merchant-applications/{id}', 'application', applicationId);
      }
      if (applicationId && data?.applicationKind === 'DRIVER') {
        return record('/api/tenant/driver-applications/{id}', 'application', applicationId);
      }
      if (orderId) return record('/api/tenant/orders/{id}', 'order', orderId);
      return directRequestId ? record('/api/tenant/direct-requests/{id}', 'request', directRequestId) : undefined;

    case 'support':
      // Support staff get a record for tickets only; an order id in the same message is ignored.
      return ticketId ? record('/api/support/tickets/{id}', 'ticket', ticketId) : undefined;

    case 'superadmin':
      if (ids.invoiceId) return record('/api/superadmin/billing/invoices/{id}', 'invoice', ids.invoiceId);
      if (ticketId) return record('/api/superadmin/support/tickets/{id}', 'ticket', ticketId);
      // Only applications of tenants have a path here. One of the kind 'MERCHANT' gives undefined
      // for this role.
      return applicationId && data?.applicationKind === 'TENANT'
        ? record('/api/superadmin/tenant-applications/{id}', 'application', applicationId)
        : undefined;
  }
}
