import { z } from 'zod';
import { listOf } from '@/core/listOf';
import { minorUnits } from '@/core/money';

// What a delivery costs along its route. All amounts are in the minor unit of the currency.

/** A whole number, which databases may give as text. */
const whole = minorUnits.transform(Number).pipe(z.int());
const amount = whole.pipe(z.number().nonnegative());
const optionalAmount = amount.optional().catch(undefined);
const amountOrZero = amount.catch(0);
const optionalChange = whole.optional().catch(undefined);
const texts = listOf(z.string());
const taskStatus = z.enum(['ROAD_ROUTE', 'CONFIGURED_FALLBACK', 'NOT_REQUIRED']);

/** The length of a route, or null where no road was measured. */
const alongRoad = <Length>(routeStatus: string, length: Length) => (routeStatus === 'ROAD_ROUTE' ? length : null);

/** One trip of a driver, to one store or several. */
const deliveryRouteTask = z
  .object({
    taskId: z.string(),
    totalMinor: amount,
    routeStatus: taskStatus,
    baseFeeMinor: optionalAmount,
    additionalMerchantStopFeeMinor: optionalAmount,
    additionalPickupFeeMinor: optionalAmount,
    additionalDistanceFeeMinor: optionalAmount,
    roundingAdjustmentMinor: optionalChange,
    cityAdjustmentMinor: optionalAmount,
    zoneAdjustmentMinor: optionalChange,
    discountMinor: optionalAmount,
    policyVersion: optionalAmount,
    merchantIds: texts,
    pickupOrder: texts,
    legDistancesMeters: z.array(amount).nullable().catch(null),
    distanceMeters: amount.nullable().catch(null),
  })
  .transform((task) => ({
    ...task,
    legDistancesMeters: alongRoad(task.routeStatus, task.legDistancesMeters),
    distanceMeters: alongRoad(task.routeStatus, task.distanceMeters),
  }));

const deliveryRouteQuote = z
  .object({
    amountUnit: z
      .literal('CURRENCY_MINOR')
      .nullish()
      .transform(() => 'CURRENCY_MINOR' as const),
    routeStatus: z.enum([...taskStatus.options, 'MULTIPLE_TASKS']),
    distanceMeters: amount.nullable().catch(null),
    totalMinor: amount,
    additionalMerchantStopFeeMinor: amountOrZero,
    additionalPickupFeeMinor: amountOrZero,
    policyVersion: z.int().positive().nullable().catch(null),
    /** Time until which the server delivers at this price. */
    expiresAt: z
      .string()
      .refine((time) => !Number.isNaN(Date.parse(time)))
      .nullable()
      .catch(null),
    tasks: listOf(deliveryRouteTask),
  })
  .transform((route) => ({ ...route, distanceMeters: alongRoad(route.routeStatus, route.distanceMeters) }));

/** The price of the delivery before and after what an offer takes off. */
const pricingBreakdown = z.object({
  amountUnit: z.literal('CURRENCY_MINOR'),
  currency: z.string().min(1),
  grossDeliveryFeeMinor: amount,
  deliveryDiscountMinor: amount,
  netDeliveryFeeMinor: amount,
});

export type DeliveryRouteTask = z.infer<typeof deliveryRouteTask>;
export type DeliveryRouteQuote = z.infer<typeof deliveryRouteQuote>;
export type DeliveryPricingBreakdown = z.infer<typeof pricingBreakdown>;

/** Null where a required amount cannot be read: part of a price must not be shown. */
export function deliveryRouteSummary(payload: unknown): DeliveryRouteQuote | null {
  return deliveryRouteQuote.safeParse(payload).data ?? null;
}

export function deliveryPricingBreakdown(payload: unknown): DeliveryPricingBreakdown | null {
  return pricingBreakdown.safeParse(payload).data ?? null;
}
