/*
 * Sends a merchant price to the server and checks the answer against a schema that joins its
 * amounts with their currency.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { currencyCode } from '@/core/fields';
import { http } from '@/core/http';
import { minorUnits, withMoney } from '@/core/money';
import type { MobileSession } from '@/core/session/record';

/**
 * Null and a missing field both become undefined, so an amount that the server leaves out does not
 * make the answer invalid.
 */
const amount = minorUnits.nullish().transform((minor) => minor ?? undefined);

const merchantPricePreviewSchema = z
  .object({
    merchantPriceMinor: amount,
    tenantMarkupMinor: amount,
    customerPriceMinor: amount,
    currency: currencyCode,
  })
  .transform(({ currency, ...amounts }) => withMoney({ ...amounts, currencyCode: currency }));

/** What customers would pay for a product with this merchant price. Nothing is saved. */
export function previewPrice(session: MobileSession, priceMinor: number, productId: string | undefined) {
  return http({
    method: 'POST',
    path: '/api/merchant/products/price-preview',
    ...call(session),
    body: { productId, priceMinor },
    answer: merchantPricePreviewSchema,
  });
}
