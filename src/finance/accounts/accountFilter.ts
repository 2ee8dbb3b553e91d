import { useState } from 'react';
import { serverNow } from '@/core/serverClock';
import { normalizedNumericInput } from '@/ui/input/digits';

/** Length of each period in days, counted back from now. */
const periodDays = { '7D': 7, '30D': 30, '90D': 90, '6M': 183, '1Y': 365 };
export type AccountPeriod = keyof typeof periodDays | 'CUSTOM';
export const accountPeriods: AccountPeriod[] = ['7D', '30D', '90D', '6M', '1Y', 'CUSTOM'];
export const transactionStatuses = ['POSTED', 'PENDING', 'FAILED', 'CANCELED'] as const;

const DAY_MS = 86_400_000;
const USUAL_PERIOD = '30D';
export const TRANSACTIONS_ON_PAGE = 10;

type Choice = { period: AccountPeriod; from: string; to?: string; status?: string; currency?: string; search?: string };

function periodUntilNow(period: Exclude<AccountPeriod, 'CUSTOM'>): Choice {
  return { period, from: new Date(serverNow() - periodDays[period] * DAY_MS).toISOString(), to: undefined };
}

/**
 * Filters, page and search text of the account. A period starts at a fixed time, set when it is chosen, so that all
 * pages of the list belong to the same transactions.
 */
export function useAccountFilter() {
  const [choice, setChoice] = useState<Choice>(() => periodUntilNow(USUAL_PERIOD));
  const [page, setPage] = useState(1);
  const [typed, setTyped] = useState('');

  function change(changed: Partial<Choice>) {
    setChoice({ ...choice, ...changed });
    setPage(1);
  }

  function find(text: string) {
    const search = text.trim() || undefined;
    if (search !== choice.search) change({ search });
  }

  const { period, ...filters } = choice;
  return {
    ...choice,
    setPage,
    /** Whether the filters differ from those at the start. */
    isNarrowed: Boolean(period !== USUAL_PERIOD || choice.status || choice.currency || choice.search),
    query: { ...filters, page, take: TRANSACTIONS_ON_PAGE },
    showPeriod: (chosen: Exclude<AccountPeriod, 'CUSTOM'>) => chosen !== period && change(periodUntilNow(chosen)),
    showDays: (days: { from: string; to: string }) => change({ period: 'CUSTOM', ...days }),
    showStatus: (status?: string) => status !== choice.status && change({ status }),
    showCurrency: (currency?: string) => currency !== choice.currency && change({ currency }),
    typed,
    /** Typing does not search yet (`find` does), but clearing the field removes the search. */
    type: (text: string) => {
      setTyped(text);
      if (text === '') find('');
    },
    find: () => find(typed),
    reset: () => {
      setChoice(periodUntilNow(USUAL_PERIOD));
      setPage(1);
      setTyped('');
    },
  };
}
export type AccountFilter = ReturnType<typeof useAccountFilter>;

/** A typed date as "2026-05-31", or undefined if there is no such day. */
export function readDay(typed: string): string | undefined {
  const day = normalizedNumericInput(typed);
  const time = /^\d{4}-\d{2}-\d{2}$/.test(day) ? Date.parse(`${day}T00:00:00.000Z`) : Number.NaN;
  return !Number.isNaN(time) && new Date(time).toISOString().startsWith(day) ? day : undefined;
}

/** A period that includes both days, in UTC like the server's days. Undefined if it ends before it begins. */
export function customPeriod(first: string, last: string): { from: string; to: string } | undefined {
  const [from, to] = [readDay(first), readDay(last)];
  return from && to && from <= to ? { from: `${from}T00:00:00.000Z`, to: `${to}T23:59:59.999Z` } : undefined;
}
