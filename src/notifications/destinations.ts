/*
 * Translates a notification and a role into a route with its params, without navigating itself.
 * Sham cash events are handed over to their own lookup first. For the others, the ids are tested
 * in an order that depends on the role, and the first match wins, so moving a line changes the
 * target of notifications that carry several ids.
 */
import type { MobileRole } from '@/core/session/record';
import { notificationCategory } from './categories';
import { type InboxNotification, isDriverStatement, type NotificationTarget, relatedIds } from './notifications';
import { shamCashEvent, shamCashNotificationAction } from './shamCashEvents';

/** The screen that a notification opens for a role, or undefined if it can only be read. */
export function mobileNotificationAction(
  notification: Pick<InboxNotification, 'id' | 'type' | 'data'>,
  role: MobileRole,
): NotificationTarget | undefined {
  const { id: notificationId, type, data } = notification;
  // Returns even when the result is undefined, so such an event never falls through to the ids
  // below.
  if (shamCashEvent(type)) return shamCashNotificationAction(type, data, role);

  // The ids are not the raw data: a settlementId is found as statementId, and values such as
  // '../tenant' or the number 7 yield no id, as the tests show.
  const ids = relatedIds(notification);
  const { relationshipRequestId: requestId, statementId, ticketId, directRequestId, orderId, promotionId } = ids;
  const isPromotion = notificationCategory(notification) === 'promotion';
  const screen = (pathname: string, params: Record<string, string>) => ({ pathname, params });

  switch (role) {
    case 'customer':
      if (ticketId) return screen('/(customer)/customer-support', { ticketId, notificationId });
      if (directRequestId) return screen('/(customer)/direct-requests/[id]', { id: directRequestId });
      if (orderId) return screen('/(customer)/order-tracking/[orderId]', { orderId });
      // Needs both ids, since the route is the store's and the promotion is only a param of it.
      if (isPromotion && ids.merchantId && promotionId) {
        return screen('/(customer)/store/[storeId]', { storeId: ids.merchantId, promotionId });
      }
      return undefined;

    case 'merchant':
      // Comes before the order: with request r1 and order o1, a merchant lands on the relationship
      // r1.
      if (requestId) return screen('/(merchant)/tenant-relationships', { requestId });
      if (statementId) return screen('/(merchant)/statement-details/[id]', { id: statementId });
      if (ticketId) return screen('/(merchant)/merchant-support', { ticketId, notificationId });
      if (orderId) return screen('/(merchant)/orders/[id]', { id: orderId });
      // The category is enough to open this screen. Params have to be strings, so a missing
      // promotion id is passed as an empty one.
      return isPromotion ? screen('/(merchant)/promotions', { promotionId: promotionId ?? '' }) : undefined;

    case 'driver':
      if (ids.missionId) return screen('/(driver)/offers/[id]', { id: ids.missionId });
      if (statementId) return screen('/(driver)/statement-details/[id]', { id: statementId });
      if (ticketId) return screen('/(driver)/driver-support', { ticketId, notificationId });
      // Only the presence of the invitation counts; its id is not passed on.
      if (ids.invitationId) return screen('/(driver)/stores', {});
      // The missions route receives the order's id here, whereas a missionId leads to the offers
      // route above.
      return orderId ? screen('/(driver)/missions/[id]', { id: orderId }) : undefined;

    case 'tenant': {
      const { applicationId } = ids;
      if (requestId) return screen('/(tenant)/merchant-relationships', { requestId });
      if (ids.invoiceId) return screen('/(tenant)/invoices/[id]', { id: ids.invoiceId });
      if (statementId) {
        // Both kinds of statement share one route, so the kind has to travel along with the id.
        const kind = isDriverStatement(notification) ? 'driver' : 'merchant';
        return screen('/(tenant)/statement-details/[id]', { id: statementId, kind });
      }
      if (ticketId) return screen('/(tenant)/tenant-support', { ticketId, notificationId });
      // An application of neither kind falls through to the checks further down.
      if (applicationId && data?.applicationKind === 'MERCHANT') {
        return screen('/(tenant)/merchant-requests/[id]', { id: applicationId });
      }
      if (applicationId && data?.applicationKind === 'DRIVER') {
        return screen('/(tenant)/driver-requests/[id]', { id: applicationId });
      }
      if (directRequestId) return screen('/(tenant)/direct-requests/[id]', { id: directRequestId });
      if (ids.payoutId) return screen('/(tenant)/financial-accounts', {});
      return orderId ? screen('/(tenant)/orders/[id]', { id: orderId }) : undefined;
    }

    case 'support':
      return ticketId ? screen('/support/tickets', { ticketId, notificationId }) : undefined;

    case 'superadmin':
      // No screen opens for this role, though its notifications can still have a record to show,
      // such as an invoice.
      return undefined;
  }
}
