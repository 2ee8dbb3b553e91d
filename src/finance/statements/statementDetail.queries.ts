/*
 * Reads one statement for an operator, a store or a driver. `statementLink` turns the parameters
 * of a link into an id and a kind, and `useStatementDetail` takes these and reads the statement
 * under a key made from them. The role of the session then decides which path is asked and how the
 * answer is parsed. The results share one shape, `statement` with `facts` and `parts`, so a screen
 * need not know where they came from.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { sameId } from '@/core/fields';
import { http } from '@/core/http';
import { minorUnits, money } from '@/core/money';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { AccountRole } from '../accounts/financialCenter.copy';
import { normalizePayoutStatus } from './financeStatus';

/** Operators have statements of stores and of drivers. Stores and drivers have only their own. */
export type StatementKind = 'merchant' | 'driver';

export type StatementLink = { id: string; kind: StatementKind };

/**
 * Checks the parameters of a link to a statement, which may come from outside the app. Undefined if they are invalid.
 */
export function statementLink(role: AccountRole, id: unknown, kind: unknown): StatementLink | undefined {
  // The pattern leaves out slashes, dots and question marks, so "a/b" is refused, as is an empty
  // id.
  if (typeof id !== 'string' || !/^[A-Za-z0-9_-]{1,191}$/.test(id)) return undefined;
  // For a store or a driver the role is the kind, and whatever kind the link names is ignored.
  // Only an operator has to name a valid one.
  if (role !== 'tenant') return { id, kind: role };
  return kind === 'merchant' || kind === 'driver' ? { id, kind } : undefined;
}

export function useStatementDetail(role: AccountRole, { id, kind }: StatementLink) {
  // The kind is part of the key because an operator may open a store's and a driver's statement
  // with the same id. Without it the two would share one entry.
  return useSessionQuery({
    role,
    key: [...qk.finance[role](), 'statement-detail', kind, id],
    read: (owner) => readStatement(owner, id, kind),
  });
}

async function readStatement(session: MobileSession, id: string, kind: StatementKind) {
  const request = { values: { id }, ...call(session) };
  // The session's role is tested before the kind, so `kind` matters for operators alone. A
  // driver's status is normalised while parsing; the other paths keep the server's text.
  if (session.role === 'driver') {
    const answer = statementAnswer(id, z.string().transform(normalizePayoutStatus));
    return http({ path: '/api/driver/payouts/{id}', ...request, answer });
  }
  if (session.role === 'merchant') {
    return http({ path: '/api/merchant/settlements/{id}', ...request, answer: statementAnswer(id) });
  }
  // `payoutAnswer` wraps the bare answer in `statement` and leaves `parts` undefined, which gives
  // both branches the same outline.
  return kind === 'merchant'
    ? http({ path: '/api/tenant/settlements/{id}', ...request, answer: statementAnswer(id) })
    : http({ path: '/api/tenant/driver-payouts/{id}', ...request, answer: payoutAnswer(id) });
}

/**
 * This order is the order of the result, whatever the order in the answer. Totals with other names
 * are left out of `parts`.
 */
const parts = [
  'grossEligibleSalesCents',
  'merchantFundedDiscountCents',
  'tenantShareAmountCents',
  'merchantDeliveryFeeEntitlementCents',
  'merchantNetAmountCents',
] as const;
export type StatementPart = (typeof parts)[number];

/**
 * `sameId` ties the answer to the id that was asked for. If the totals are null or missing,
 * `parts` is too, which differs from the empty list for totals without a known name.
 */
const statementAnswer = (id: string, status: z.ZodType<string> = z.string()) =>
  z.object({
    statement: z
      .looseObject({
        id: sameId(id),
        currency: z.string(),
        amount: z.number(),
        status,
        totals: z.record(z.string(), z.number().nullish()).nullish(),
      })
      .transform(({ totals, ...facts }) => ({ facts, parts: totals && partsOf(totals, facts.currency) })),
  });

function partsOf(totals: Record<string, number | null | undefined>, currency: string) {
  // The loose comparison drops null and undefined but keeps 0. Totals with a net of 90,000, sales
  // of 100,000 and a null discount give two parts, the sales first and then the net.
  return parts
    .filter((name) => totals[name] != null)
    .map((name) => ({ name, amount: money(minorUnits.safeParse(totals[name]).data, currency) }));
}

/** An operator gets a driver's statement as the answer itself, not in a `statement` field. */
const payoutAnswer = (id: string) =>
  z
    .looseObject({
      id: sameId(id),
      currency: z.enum(['SYP', 'USD', 'EUR']),
      totalDueCents: z.int().nonnegative(),
      status: z.string(),
    })
    .transform(({ amount: _, ...facts }) => ({ statement: { facts, parts: undefined } }));
