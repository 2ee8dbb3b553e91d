import { marketDay } from '@/core/marketDay';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';

/** The clock of a phone that sleeps stands still. In the morning, the new day must be there before the first press. */
const A_SECOND = 1_000;
const today = () => marketDay(serverNow());

/**
 * Today's date in the market, such as "2026-08-02". A screen may stay open for days, so it never keeps the date. A
 * hidden one has the new date when it comes into view.
 */
export const useToday = () => useClock(today, A_SECOND);
