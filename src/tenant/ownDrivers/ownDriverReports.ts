import { z } from 'zod';
import { currencyCode, flag, optionalText } from '@/core/fields';
import { listAnswer, optionalList } from '@/core/listOf';
import { optionalMinorUnits, withMoney } from '@/core/money';
import { storeDriverSchema, storeSettlementMode } from '@/network/ownDrivers/storeDriver';

/** A page of stores with their own drivers. */
export const ownDriverStorePageSchema = z.object({
  stores: listAnswer(
    z.object({
      id: z.string(),
      name: z.string().catch(''),
      mode: storeSettlementMode,
      drivers: listAnswer(storeDriverSchema),
    }),
  ),
  nextCursor: optionalText,
});
export type OwnDriverStore = z.infer<typeof ownDriverStorePageSchema>['stores'][number];

/** Totals of one driver at one store, for one settlement mode and currency. */
const total = z
  .object({
    merchantId: z.string(),
    merchantName: z.string().catch(''),
    driverId: z.string(),
    driverName: optionalText,
    /** As the server names it, so that no two totals are taken for one. */
    mode: optionalText,
    currencyCode,
    completedDeliveries: z.int().nonnegative(),
    driverEarningMinor: optionalMinorUnits,
    merchantDeliveryFeeMinor: optionalMinorUnits,
  })
  .transform(withMoney);
export type OwnDriverReportSummary = z.infer<typeof total>;

/** One assignment of an order to a store's own driver. An order that was reassigned has several. */
const assignment = z
  .object({
    id: z.string(),
    orderId: z.string(),
    merchantName: z.string().catch(''),
    driverName: optionalText,
    assignedAt: optionalText,
    deliveredAt: optionalText,
    mode: storeSettlementMode,
    currencyCode,
    deliveryFeeMinor: optionalMinorUnits,
    driverEarningMinor: optionalMinorUnits,
    earned: z.boolean(),
    currentAssignment: flag,
  })
  .transform(withMoney);
export type OwnDriverReportRow = z.infer<typeof assignment>;

export const ownDriverReportPageSchema = z.object({
  /** Only the first page needs it. */
  summary: optionalList(total),
  rows: listAnswer(assignment),
  nextCursor: optionalText,
});

export type AssignmentState = 'earned' | 'open' | 'previous';

export function assignmentStateOf({
  earned,
  currentAssignment,
}: Pick<OwnDriverReportRow, 'earned' | 'currentAssignment'>): AssignmentState {
  if (earned) return 'earned';
  return currentAssignment ? 'open' : 'previous';
}
