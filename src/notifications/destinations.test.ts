/*
 * Checks for each role which screen a notification opens and which API path supplies the details
 * of its record. leadsTo runs both lookups and flattens the results into a pair of strings, which
 * keeps every case to one row of a table. The first table covers ids in the data, the second the
 * sham_cash types, where the gateway mode matters too.
 */
import { buildApiPath } from '@/core/apiPath';
import type { MobileRole } from '@/core/session/record';
import { mobileNotificationAction } from './destinations';
import { notificationResource } from './relatedRecord';

/**
 * The default type contains none of the words that decide a category, so the ids in the data
 * decide alone. The colon in the id shows the encoding: API paths contain n%3A1, while screen
 * params keep n:1.
 */
const about = (data: Record<string, unknown>, type = 'NEWS') => ({ id: 'n:1', type, data });

/**
 * Returns the screen followed by its param values, then the API path. The values are joined in the
 * order in which the params were written, so storeId m1 and promotionId p1 end in "m1 p1", and
 * reordering the params of a screen breaks these rows.
 */
function leadsTo(notification: ReturnType<typeof about>, role: MobileRole) {
  const resource = notificationResource(notification, role);
  const { pathname, params } = mobileNotificationAction(notification, role) ?? {};
  return [
    pathname && [pathname, ...Object.values(params ?? {})].join(' '),
    resource && buildApiPath({ path: resource.path, values: { id: resource.id } }),
  ];
}

// The columns are role, notification, expected screen and expected API path. The last two are
// independent: a driver's invitation has a screen but no record, while a superadmin's invoice has
// a record but no screen. The two rows with settlement s1 differ only in type, which alone turns
// the statement from driver to merchant.
test.each<[MobileRole, ReturnType<typeof about>, string | undefined, string | undefined]>([
  ['customer', about({ orderId: 'o1' }), '/(customer)/order-tracking/[orderId] o1', '/api/customer/orders/o1'],
  // A direct request has a screen of its own, while the details come from its order.
  [
    'customer',
    about({ orderId: 'o1', directRequestId: 'd1' }),
    '/(customer)/direct-requests/[id] d1',
    '/api/customer/orders/o1',
  ],
  [
    'customer',
    about({ merchantId: 'm1', promotionId: 'p1' }),
    '/(customer)/store/[storeId] m1 p1',
    '/api/customer/notifications/n%3A1/context',
  ],
  [
    'merchant',
    about({ ticketId: 't1', orderId: 'o1' }),
    '/(merchant)/merchant-support t1 n:1',
    '/api/merchant/support/tickets/t1',
  ],
  [
    'merchant',
    about({ relationshipRequestId: 'r1', orderId: 'o1' }),
    '/(merchant)/tenant-relationships r1',
    '/api/merchant/tenant-relationships/r1',
  ],
  ['driver', about({ missionId: 'm1' }), '/(driver)/offers/[id] m1', '/api/driver/notifications/n%3A1/context'],
  ['driver', about({ invitationId: 'i1' }), '/(driver)/stores', undefined],
  ['driver', about({ orderId: 'o1' }), '/(driver)/missions/[id] o1', '/api/driver/orders/o1'],
  [
    'tenant',
    about({ settlementId: 's1' }, 'driver_statement.issued'),
    '/(tenant)/statement-details/[id] s1 driver',
    '/api/tenant/driver-payouts/s1',
  ],
  [
    'tenant',
    about({ settlementId: 's1' }, 'settlement.issued'),
    '/(tenant)/statement-details/[id] s1 merchant',
    '/api/tenant/settlements/s1',
  ],
  [
    'tenant',
    about({ applicationId: 'a1', applicationKind: 'DRIVER' }),
    '/(tenant)/driver-requests/[id] a1',
    '/api/tenant/driver-applications/a1',
  ],
  ['tenant', about({ payoutId: 'p1' }), '/(tenant)/financial-accounts', undefined],
  ['support', about({ ticketId: 't1' }), '/support/tickets t1 n:1', '/api/support/tickets/t1'],
  ['superadmin', about({ invoiceId: 'i1' }), undefined, '/api/superadmin/billing/invoices/i1'],
  // An invalid id leads nowhere.
  ['customer', about({ orderId: '../tenant' }), undefined, undefined],
  ['customer', about({ orderId: 7 }), undefined, undefined],
])('a %s told of %j finds it', (role, notification, screen, record) => {
  expect(leadsTo(notification, role)).toEqual([screen, record]);
});

// A sandbox type leads nowhere in live mode, but does in sandbox mode. The support row shows that
// a matching mode is not enough if the role has no screen for payments.
test.each<[MobileRole, string, string, string | undefined]>([
  ['customer', 'sham_cash.payment_verified', 'live', '/(customer)/central-payment/[collectionId] c1'],
  ['customer', 'sham_cash.sandbox.payment_verified', 'live', undefined],
  ['driver', 'sham_cash.sandbox.payout_completed', 'sandbox', '/(driver)/sham-cash'],
  ['support', 'sham_cash.payment_verified', 'live', undefined],
])('a %s told of %s in %s mode finds the payment', (role, type, gatewayMode, screen) => {
  const [target, record] = leadsTo(about({ gatewayMode, collectionId: 'c1' }, type), role);
  expect(target).toBe(screen);
  // Only the presence of a record is compared here, not its path: it must exist exactly when there
  // is a screen.
  expect(record !== undefined).toBe(screen !== undefined);
});
