import { mapCustomerOrder } from '@/business/orders/customerOrders';
import { canCustomerModifyOrder, hasMerchantAcceptedOrder } from './orderRules';

const TIME = '2026-05-01T12:00:00Z';

test.each([
  [{ status: 'CREATED' }, true, false],
  [{ status: 'PENDING_STORE_CONFIRMATION', storeDecisionState: 'pending' }, true, false],
  [{ status: 'NEW_ORDER' }, false, false],
  [{ status: 'PREPARING' }, false, true],
  [{ status: 'CANCELLED' }, false, false],
  [{ status: 'CREATED', storeDecisionState: 'ACCEPTED' }, false, true],
  [{ status: 'CREATED', storeDecisionState: 'accepted' }, false, false],
  [{ status: 'CREATED', storeDecisionState: 'REJECTED' }, false, false],
  [{ status: 'CREATED', storeDecisionState: 'TIMEOUT' }, false, false],
  [{ status: 'PENDING_STORE_CONFIRMATION', merchantAcceptedAt: TIME }, false, true],
  [{ status: 'PENDING_STORE_CONFIRMATION', storeDecisionAt: TIME }, false, true],
])('%j can be changed: %j, was accepted: %j', (payload, canModify, isAccepted) => {
  const order = mapCustomerOrder(payload);
  expect([canCustomerModifyOrder(order), hasMerchantAcceptedOrder(order)]).toEqual([canModify, isAccepted]);
});
