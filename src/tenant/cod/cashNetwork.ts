import { z } from 'zod';
import { everyText, optional, optionalFlag, optionalText, textId } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';
import { minorUnits, money } from '@/core/money';
import type { MobileSession } from '@/core/session/record';

export const COD_CURRENCIES = ['SYP', 'USD'] as const;
export type CodCurrency = (typeof COD_CURRENCIES)[number];

export const CASH_POINT_TYPES = [
  'TENANT_OFFICE',
  'TENANT_BRANCH',
  'AUTHORIZED_CASHIER',
  'REGIONAL_AGENT',
  'GOVERNORATE_CENTER',
  'BANK_DEPOSIT',
  'WALLET_PROVIDER',
  'OTHER_AUTHORIZED_POINT',
] as const;
export type CashPointType = (typeof CASH_POINT_TYPES)[number];

/** Whether the cash goes into an account. Then the transfer's reference takes the place of a handover code. */
export const isDirectDeposit = (type: string) => type === 'BANK_DEPOSIT' || type === 'WALLET_PROVIDER';

const id = z.string().trim().min(1).max(191);
const currency = z.enum(COD_CURRENCIES);
const safeMinor = z.int().nonnegative();
const byCurrency = z.strictObject({ SYP: safeMinor.optional(), USD: safeMinor.optional() });
/** Amounts by currency. The answer may hold further currencies. */
const shownByCurrency = z
  .record(z.string(), optional(minorUnits))
  .nullish()
  .transform((amounts): Partial<Record<CodCurrency, bigint>> => amounts ?? {});
const clockTime = z.string().regex(/^([01]\d|2[0-3]):[0-5]\d$/);
const custodyAge = z.int().min(15).max(10_080);

const switches = {
  directDepositPriority: z.boolean(),
  cashPointNetworkEnabled: z.boolean(),
  tenantOfficeFallback: z.boolean(),
  endOfShiftRequired: z.boolean(),
  blockNewCodAssignmentsWhenDue: z.boolean(),
};
export type PolicySwitch = keyof typeof switches;
export const POLICY_SWITCHES = Object.keys(switches) as PolicySwitch[];

/** The policy as it is sent to the server, always as a whole. */
export const policySchema = z.strictObject({
  ...switches,
  maxCustodyAgeMinutes: custodyAge,
  thresholdByCurrency: byCurrency,
  dailyCutoffLocalTime: clockTime.nullable(),
});
export type PolicyBody = z.infer<typeof policySchema>;

const shownPolicy = z.object({
  ...switches,
  maxCustodyAgeMinutes: custodyAge,
  thresholdByCurrency: shownByCurrency,
  dailyCutoffLocalTime: z.string().nullable(),
});
export type CodPolicy = z.infer<typeof shownPolicy>;

/** The current policy in the form in which it is sent. */
export function policyBodyOf({ thresholdByCurrency: { SYP, USD }, ...policy }: CodPolicy): PolicyBody {
  const thresholdByCurrency = {
    ...(SYP !== undefined && { SYP: Number(SYP) }),
    ...(USD !== undefined && { USD: Number(USD) }),
  };
  return { ...policy, thresholdByCurrency };
}

const windows = z.array(z.tuple([z.string(), z.string()]));

export const pointSchema = z.object({
  id,
  type: z.enum(CASH_POINT_TYPES),
  name: z.string(),
  governorateId: optionalText,
  cityId: optionalText,
  zoneId: optionalText,
  notes: optionalText,
  address: optionalText,
  latitude: z.number().nullish(),
  longitude: z.number().nullish(),
  /** Empty for a point that is always open. */
  openingHours: z
    .record(z.string(), windows)
    .nullish()
    .transform((hours) => hours ?? {}),
  acceptedCurrencies: z.array(currency),
  capacityByCurrency: shownByCurrency,
  /** Accounts that may receive cash at this point. */
  authorizedCashierIds: everyText,
  active: z.boolean(),
  openNow: optionalFlag,
  priority: z.int().nullish(),
  updatedAt: z.string(),
});
export type CashPoint = z.infer<typeof pointSchema>;

const optionalId = id.nullable();

export const pointCreateSchema = z.strictObject({
  type: z.enum(CASH_POINT_TYPES),
  name: z.string().trim().min(1).max(200),
  governorateId: optionalId,
  cityId: optionalId,
  zoneId: optionalId,
  notes: z.string().trim().max(2000).nullable(),
  address: z.string().trim().max(1000).nullable(),
  latitude: z.number().min(-90).max(90).nullable(),
  longitude: z.number().min(-180).max(180).nullable(),
  openingHours: z.record(z.string(), z.array(z.tuple([clockTime, clockTime])).max(8)).optional(),
  acceptedCurrencies: z.array(currency).min(1).max(COD_CURRENCIES.length),
  capacityByCurrency: byCurrency,
  authorizedCashierIds: z.array(id).max(100),
  active: z.boolean(),
  priority: z.int().min(0).max(10_000),
});
export type PointBody = z.infer<typeof pointCreateSchema>;

export const pointPatchSchema = pointCreateSchema.partial().extend({ expectedUpdatedAt: z.iso.datetime() });
export type PointChange = z.infer<typeof pointPatchSchema>;

const batchItem = z
  .object({ id: z.string(), orderId: id, amountMinor: minorUnits, currencyCode: currency })
  .transform(({ amountMinor, currencyCode, ...item }) => ({ ...item, amount: money(amountMinor, currencyCode) }));

/** The cash that a driver hands over at once. */
export const batchSchema = z
  .object({
    id,
    driverId: id,
    cashPointId: optionalText,
    destinationType: z.string(),
    currencyCode: currency,
    expectedMinor: minorUnits,
    actualMinor: minorUnits.nullish(),
    differenceMinor: minorUnits.nullish(),
    status: z.string(),
    evidenceReference: optionalText,
    receiptReference: optionalText,
    createdByActorId: optionalText,
    receiverActorId: optionalText,
    receiverConfirmedAt: optionalText,
    driverConfirmedAt: optionalText,
    closedAt: optionalText,
    createdAt: z.string(),
    cashPoint: pointSchema.pick({ name: true, authorizedCashierIds: true }).extend({ id: optionalText }).nullish(),
    items: listOf(batchItem),
  })
  .transform(({ expectedMinor, actualMinor, differenceMinor, ...batch }) => ({
    ...batch,
    expected: money(expectedMinor, batch.currencyCode),
    /** Undefined until the receiver has counted the cash. */
    actual: money(actualMinor, batch.currencyCode),
    difference: money(actualMinor == null ? undefined : differenceMinor, batch.currencyCode),
  }));
export type Batch = z.infer<typeof batchSchema>;

/** The cash of one order, and who holds it. */
const custodyOrderSchema = z
  .object({
    orderId: id,
    driverId: optionalText,
    merchantId: optionalText,
    currencyCode: currency,
    collectedMinor: minorUnits,
    remittedMinor: minorUnits,
    heldMinor: minorUnits,
    collectedAt: optionalText,
    holderType: z.string().min(1).catch('UNKNOWN'),
    holderId: optionalText,
  })
  .transform(({ collectedMinor, remittedMinor, heldMinor, ...order }) => ({
    ...order,
    collected: money(collectedMinor, order.currencyCode),
    remitted: money(remittedMinor, order.currencyCode),
    held: money(heldMinor, order.currencyCode),
  }));
export type CustodyOrder = z.infer<typeof custodyOrderSchema>;

const held = z
  .object({ currencyCode: currency, heldMinor: minorUnits })
  .transform(({ currencyCode, heldMinor }) => money(heldMinor, currencyCode));

export const overviewSchema = z
  .object({
    policy: shownPolicy,
    cashPoints: listAnswer(pointSchema),
    batches: z.array(z.unknown()),
    heldByCurrency: z.array(held),
    custodyOrders: z.array(z.unknown()),
  })
  .transform(({ custodyOrders: records, batches: handovers, ...overview }) => {
    // The point decides who may receive the cash. A batch may hold no more of it than its name.
    const batches = listOf(batchSchema)
      .parse(handovers)
      .map((batch) => {
        const { cashPoint, cashPointId = cashPoint?.id } = batch;
        return { ...batch, cashPoint: overview.cashPoints.find((point) => point.id === cashPointId) ?? cashPoint };
      });
    /** Whether a batch is damaged and left out. */
    const areBatchesIncomplete = batches.length < handovers.length;
    const custodyOrders = listOf(custodyOrderSchema).parse(records);
    /**
     * Whether an order is damaged and left out. The app's own sums then lack its cash, and the screen has to say so.
     */
    const isCustodyIncomplete = custodyOrders.length < records.length;
    return { ...overview, batches, areBatchesIncomplete, custodyOrders, isCustodyIncomplete };
  });
export type CodOverview = z.infer<typeof overviewSchema>;

export const batchCreateSchema = z.strictObject({
  driverId: id,
  currencyCode: currency,
  cashPointId: id,
  receiptReference: z.string().trim().min(1).max(1000).optional(),
  orderIds: z.array(id).min(1).max(500).optional(),
});
export type BatchBody = z.infer<typeof batchCreateSchema>;

export const receiverSchema = z
  .strictObject({
    handoverToken: z.string().trim().min(24).max(512).optional(),
    pin: z
      .string()
      .regex(/^\d{6}$/)
      .optional(),
    actualMinor: safeMinor,
    receiptReference: z.string().trim().max(1000).optional(),
  })
  .refine(({ handoverToken, pin, receiptReference }) => handoverToken || pin || receiptReference);
export type ReceiptBody = z.infer<typeof receiverSchema>;

/** The only answer that holds the handover PIN. */
export const createdBatchSchema = z.object({ batch: batchSchema, handoverPin: z.string() });
export type CreatedBatch = z.infer<typeof createdBatchSchema>;

export const cashiersSchema = z.object({
  items: z.array(z.object({ id: z.string(), name: z.string() })),
  total: z.int().nonnegative(),
});
export type CodCashierPage = z.infer<typeof cashiersSchema>;

const READERS = ['TENANT_ADMIN', 'TENANT_MANAGER', 'TENANT_FINANCE', 'TENANT_DISPATCHER'];

export function codRoleCapabilities(backendRole = '') {
  const canRead = READERS.includes(backendRole);
  return { canRead, canConfigure: canRead && backendRole !== 'TENANT_DISPATCHER' };
}

/** Whether the user may confirm that a batch has arrived. The server checks it again. */
export function canReceiveBatch(batch: Batch, user: MobileSession | null): boolean {
  const role = user?.backendRole ?? '';
  const isWaiting = ['AWAITING_RECEIVER', 'RECEIVER_CONFIRMED'].includes(batch.status);
  if (!codRoleCapabilities(role).canRead || !isWaiting) return false;
  if (isDirectDeposit(batch.destinationType) || ['TENANT_ADMIN', 'TENANT_FINANCE'].includes(role)) return true;
  const cashiers = batch.cashPoint?.authorizedCashierIds ?? [];
  return cashiers.length > 0 ? cashiers.includes(user?.authUserId || user?.id || '') : role === 'TENANT_MANAGER';
}

/** Whether a batch of this driver waits for a receiver, who needs its handover code. */
export const awaitsCode = ({ batches }: CodOverview, driver: string | undefined): boolean =>
  batches.some(
    ({ driverId, status, destinationType }) =>
      driverId === driver && status === 'AWAITING_RECEIVER' && !isDirectDeposit(destinationType),
  );

const handoverCode = z.object({
  type: z.literal('NOLTO_COD_REMITTANCE'),
  batchId: textId,
  token: z.string().trim().min(24).max(512),
});

/** The token in a typed or scanned handover code. Undefined for the code of another batch, or of something else. */
export function handoverTokenFromInput(text: string, batchId: string): string | undefined {
  const typed = text.trim();
  if (!typed.startsWith('{')) return typed;
  try {
    const code = handoverCode.parse(JSON.parse(typed));
    return code.batchId === batchId ? code.token : undefined;
  } catch {
    return undefined;
  }
}
