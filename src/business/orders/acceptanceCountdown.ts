import { type OrderStatus, phaseOf } from './orderStatus';

/**
 * The server's time, tied to the moment at which its answer arrived. The countdown is then right even if the device's
 * clock is wrong.
 */
type MerchantAcceptanceClockAnchor = { serverNowMs: number; monotonicStartedAtMs: number };

type AwaitedOrder = {
  status: OrderStatus;
  storeDecisionState?: string;
  storeDecisionDeadlineAt?: string;
  storeDecisionLegacy?: boolean;
  /** Created together with the record: showing an old answer again does not restart the countdown. */
  acceptanceClock: MerchantAcceptanceClockAnchor | null;
};

type MerchantAcceptanceCountdown = {
  visible: boolean;
  /** Null when the order has no time limit, or the store has already decided. */
  remainingSeconds: number | null;
  formatted: string | null;
  urgent: boolean;
  /** Whether the time is over and the server is about to expire the order. */
  finalizing: boolean;
  canDecide: boolean;
};

const URGENT_SECONDS = 30;

/** Milliseconds on a clock that does not jump when the device's date or time is changed. */
export function monotonicNow(): number {
  return performance.now();
}

export function createMerchantAcceptanceClockAnchor(
  serverNow: string | undefined,
  monotonicStartedAtMs = monotonicNow(),
): MerchantAcceptanceClockAnchor | null {
  const serverNowMs = Date.parse(serverNow ?? '');
  return Number.isNaN(serverNowMs) ? null : { serverNowMs, monotonicStartedAtMs };
}

/** How long the store may still accept or reject the order, and how the countdown is shown. */
export function deriveMerchantAcceptanceCountdown(
  order: AwaitedOrder,
  now = monotonicNow(),
): MerchantAcceptanceCountdown {
  const { acceptanceClock: anchor } = order;
  const deadline = Date.parse(order.storeDecisionDeadlineAt ?? '');
  const state = order.storeDecisionState?.toUpperCase();
  const isClosing = state === 'TIMING_OUT';

  if (order.storeDecisionLegacy || !anchor || Number.isNaN(deadline) || phaseOf(order.status) !== 'placed') {
    return {
      visible: false,
      remainingSeconds: null,
      formatted: null,
      urgent: false,
      finalizing: isClosing,
      canDecide: false,
    };
  }

  const serverTime = anchor.serverNowMs + Math.max(0, now - anchor.monotonicStartedAtMs);
  const remainingSeconds = Math.max(0, Math.ceil((deadline - serverTime) / 1000));
  const isPending = state === 'PENDING';
  return {
    visible: isPending || isClosing,
    remainingSeconds,
    formatted: formatMerchantAcceptanceCountdown(remainingSeconds),
    urgent: remainingSeconds > 0 && remainingSeconds <= URGENT_SECONDS,
    finalizing: isClosing || (isPending && remainingSeconds === 0),
    canDecide: isPending && remainingSeconds > 0,
  };
}

export function formatMerchantAcceptanceCountdown(seconds: number): string {
  const whole = Math.max(0, Math.trunc(seconds));
  const hours = Math.floor(whole / 3600);
  const parts = [Math.floor((whole % 3600) / 60), whole % 60];
  return (hours > 0 ? [hours, ...parts] : parts).map((part) => String(part).padStart(2, '0')).join(':');
}
