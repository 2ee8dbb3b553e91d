import { useState } from 'react';
import { serverNow } from '@/core/serverClock';
import { readDay, toLatinDigits } from '@/ui/input/digits';
import { useToday } from '@/ui/reads/useToday';

/** Length of each period in days, counted back from the first look on each day. */
const periodDays = { '7D': 7, '30D': 30, '90D': 90, '6M': 183, '1Y': 365 };
export type AccountPeriod = keyof typeof periodDays | 'CUSTOM';
export const accountPeriods: AccountPeriod[] = ['7D', '30D', '90D', '6M', '1Y', 'CUSTOM'];
export const transactionStatuses = ['POSTED', 'PENDING', 'FAILED', 'CANCELED'] as const;

const DAY_MS = 86_400_000;
const USUAL_PERIOD = '30D';
export const TRANSACTIONS_ON_PAGE = 10;

type Days = { from: string; to: string };
type Choice = {
  period: keyof typeof periodDays | Days;
  status?: string;
  currency?: string;
  search?: string;
};

/**
 * Filters, page and search text of the account. Within a day, a period always starts at the same time, so that all
 * pages of the list belong to the same transactions, and a visit reads them again without loading them anew.
 */
export function useAccountFilter() {
  const [{ period, ...filters }, setChoice] = useState<Choice>({ period: USUAL_PERIOD });
  const [page, setPage] = useState(1);
  const [typed, setTyped] = useState('');
  const today = useToday();
  const [firstLook, setFirstLook] = useState(() => ({ today, at: serverNow() }));
  if (firstLook.today !== today) setFirstLook({ today, at: serverNow() });

  function change(changed: Partial<Choice>) {
    setChoice({ period, ...filters, ...changed });
    setPage(1);
  }

  function find(text: string) {
    const search = toLatinDigits(text).trim() || undefined;
    if (search !== filters.search) change({ search });
  }

  const days =
    typeof period === 'object'
      ? period
      : { from: new Date(firstLook.at - periodDays[period] * DAY_MS).toISOString(), to: undefined };
  return {
    ...filters,
    period: typeof period === 'object' ? ('CUSTOM' as const) : period,
    setPage,
    /** Whether the filters differ from those at the start. */
    isNarrowed: Boolean(period !== USUAL_PERIOD || filters.status || filters.currency || filters.search),
    query: { ...filters, ...days, page, take: TRANSACTIONS_ON_PAGE },
    showPeriod: (chosen: keyof typeof periodDays) => chosen !== period && change({ period: chosen }),
    showDays: (chosen: Days) => change({ period: chosen }),
    showStatus: (status?: string) => status !== filters.status && change({ status }),
    showCurrency: (currency?: string) => currency !== filters.currency && change({ currency }),
    typed,
    /** Typing does not search yet (`find` does), but clearing the field removes the search. */
    type: (text: string) => {
      setTyped(text);
      if (text === '') find('');
    },
    find: () => find(typed),
    reset: () => {
      setChoice({ period: USUAL_PERIOD });
      setPage(1);
      setTyped('');
    },
  };
}
export type AccountFilter = ReturnType<typeof useAccountFilter>;

/** A period that includes both days, in UTC like the server's days. Undefined if it ends before it begins. */
export function customPeriod(first: string, last: string): { from: string; to: string } | undefined {
  const [from, to] = [readDay(first), readDay(last)];
  return from && to && from <= to ? { from: `${from}T00:00:00.000Z`, to: `${to}T23:59:59.999Z` } : undefined;
}
