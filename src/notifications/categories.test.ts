/*
 * Pins the category for pairs of type and data, above all where several rules compete: a ticket id
 * outranks an order type, but a sham_cash type outranks the ticket id. Null data must work as
 * well.
 */
import { notificationCategory } from './categories';

test.each([
  ['ORDER_PREPARING', { orderId: 'o1' }, 'order'],
  ['ORDER_PREPARING', { orderId: 'o1', ticketId: 't1' }, 'support'],
  ['tenant.approval', null, 'application'],
  ['driver_statement.issued', { payoutStatementId: 's1' }, 'payment'],
  ['sham_cash.payment_verified', { ticketId: 't1' }, 'payment'],
  ['STORE.OFFER_NEW', {}, 'promotion'],
  // Drivers are offered orders and missions, which are no promotions.
  ['ORDER_OFFERED', {}, 'order'],
  ['MISSION_OFFER', {}, 'task'],
  ['PASSWORD_CHANGED', { orderId: '' }, 'security'],
  ['NEWS', null, 'general'],
])('%s with %j is a matter of %s', (type, data, category) => {
  expect(notificationCategory({ type, data })).toBe(category);
});
