import { renderHook } from '@testing-library/react-native';
import { mapOrder } from '@/business/orders/order';
import { useStoreDecision } from './AcceptanceBand';

const waiting = {
  status: 'PENDING_STORE_CONFIRMATION',
  storeDecisionState: 'PENDING',
  storeDecisionLegacy: false,
  serverNow: '2026-05-01T10:00:00Z',
  storeDecisionDeadlineAt: '2026-05-01T10:02:00Z',
};
const late = { storeDecisionDeadlineAt: '2026-05-01T09:59:00Z' };

test.each([
  ['in time', {}, 'open'],
  ['late', late, 'closing'],
  ['whose window the server closes', { storeDecisionState: 'TIMING_OUT' }, 'closing'],
  ['about which something else is decided', { storeDecisionState: 'TIMEOUT' }, 'over'],
  ['without the time of the server', { serverNow: undefined }, 'over'],
  ['late, and from before there were windows', { ...late, storeDecisionLegacy: true }, 'open'],
  [
    'late, although the server does not say that the deadline applies',
    { ...late, storeDecisionLegacy: undefined },
    'open',
  ],
  ['without an end of the window', { storeDecisionDeadlineAt: undefined }, 'open'],
])('the decision about an order %s', async (_, changes, decision) => {
  const order = mapOrder({ ...waiting, ...changes });
  const { result } = await renderHook(() => useStoreDecision(order));
  expect(result.current).toBe(decision);
});
