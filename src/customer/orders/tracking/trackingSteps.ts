import { isLost, isMerchantAcceptanceTimedOut, ORDER_STEPS, type OrderStatus } from '@/business/orders/orderStatus';
import { customerCheckoutLabel, describeCustomerOrderStatus } from '@/checkout/orderLabels';
import type { Language } from '@/core/market';
import { formatDate } from '@/ui/locale/formatDate';
import type { TrackedOrder } from './trackedOrder';

export type TrackingStep = {
  key: string;
  label: string;
  timestamp?: string;
  done: boolean;
  current: boolean;
  tone?: 'error';
};

/**
 * Steps that are shown while the server has sent no timeline. For the customer, a completed order ends with its
 * delivery.
 */
const defaultTrackingSteps: OrderStatus[] = ['CREATED', ...ORDER_STEPS.filter((step) => step !== 'COMPLETED')];

/** Position of a status among the default steps. -1 for an order that will never arrive. */
function statusStepRank(status: OrderStatus): number {
  if (isLost(status)) return -1;
  return Math.max(defaultTrackingSteps.indexOf(status === 'COMPLETED' ? 'DELIVERED' : status), 0);
}

/** The steps of the timeline: what has happened to the order, or the default steps while the server has sent none. */
export function buildTrackingSteps(order: TrackedOrder, language: Language): TrackingStep[] {
  if (isMerchantAcceptanceTimedOut(order)) return stepsAfterTimeout(order, language);
  const { status, timeline } = order;
  if (timeline.length === 0) {
    const here = statusStepRank(status);
    return defaultTrackingSteps.map((step, position) => ({
      key: step,
      label: describeCustomerOrderStatus(step, language),
      done: position < here,
      current: position === here,
    }));
  }
  let reached = 'CREATED';
  const steps = timeline.map(({ id, eventType, toStatus, createdAt }, position) => {
    // An event without a status changes none. Only the last one can have led to where the order stands now.
    const isLast = position > 0 && position === timeline.length - 1;
    reached = eventType === 'MERCHANT_REJECTED' ? 'REJECTED' : toStatus || (isLast ? status : reached);
    return {
      key: id,
      label: describeCustomerOrderStatus(reached, language),
      timestamp: whenIt(createdAt, language),
    };
  });
  // Nothing is told twice: the end of the accounts, a day after the delivery, would be read as a second one.
  const news = steps.filter(({ label }, position) => label !== steps[position - 1]?.label);
  return news.map((step) => ({ ...step, done: step !== news.at(-1), current: step === news.at(-1) }));
}

function stepsAfterTimeout(order: TrackedOrder, language: Language): TrackingStep[] {
  const label = (key: Parameters<typeof customerCheckoutLabel>[1]) => customerCheckoutLabel(language, key);
  const ahead = { done: false, current: false };
  return [
    { ...ahead, key: 'payment-authorized', label: label('paymentAuthorized'), done: wasPaidElectronically(order) },
    {
      key: 'store-timeout',
      label: label('storeDecisionTimedOut'),
      timestamp: whenIt(order.storeDecisionAt, language),
      done: false,
      current: true,
      tone: 'error',
    },
    { ...ahead, key: 'logistics-not-started', label: label('logisticsNotStarted') },
    { ...ahead, key: 'handover-not-started', label: label('finalHandoverNotStarted') },
  ];
}

const whenIt = (time: string | undefined, language: Language) => formatDate(time, 'dateAndTime', language) || time;

const NOT_AUTHORIZED = [undefined, 'UNPAID', 'PENDING', 'COD', 'FAILED'];

function wasPaidElectronically({ paymentMethod, paymentStatus }: TrackedOrder): boolean {
  return paymentMethod !== 'COD' && !NOT_AUTHORIZED.includes(paymentStatus);
}

/** Says what happens to the customer's money after the store has not answered in time. */
export function timeoutPaymentNote(order: TrackedOrder, language: Language): string {
  const { paymentMethod, paymentStatus = '' } = order;
  if (!isMerchantAcceptanceTimedOut(order)) return '';
  if (paymentMethod === 'COD') return customerCheckoutLabel(language, 'codTimedOut');
  if (paymentStatus === 'REFUNDED') return customerCheckoutLabel(language, 'refunded');
  if (['PAID', 'CAPTURED', 'REFUND_PENDING', 'REFUNDING'].includes(paymentStatus)) {
    return customerCheckoutLabel(language, 'refundPending');
  }
  const isCard = paymentMethod === 'CARD' || paymentMethod === 'ONLINE';
  return isCard ? customerCheckoutLabel(language, 'authorizationReleasePending') : '';
}
