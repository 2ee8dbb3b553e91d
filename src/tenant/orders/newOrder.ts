import { z } from 'zod';
import { textId } from '@/core/fields';
import { listOf } from '@/core/listOf';
import { majorUnits } from '@/core/money';
import { sameText } from '@/core/sameText';
import { randomUuid } from '@/platform/randomId';
import { readCount, readMinorAmount, toLatinDigits } from '@/ui/input/digits';
import type { TenantMerchant } from '../partners/partners';
import { customerNameOf } from './orderList';
import type { TenantOrderRow } from './tenantOrders';

export const priorities = ['low', 'medium', 'high'] as const;
export type Priority = (typeof priorities)[number];

const text = z.string();

const draftLine = z.object({
  id: text,
  /** "catalog" for a product of the store, "custom" for an item that the user describes. */
  mode: z.enum(['catalog', 'custom']),
  productId: text,
  name: text,
  /** The typed text, which may be empty while the user changes it. */
  quantity: text,
  /** The typed price in major units (pounds). */
  unitPrice: text,
});
export type TenantOrderDraftLine = z.infer<typeof draftLine>;

export const orderDraft = z.object({
  merchantId: text,
  customerName: text,
  customerPhone: text,
  customerEmail: text,
  address: text,
  addressLine2: text,
  addressCity: text,
  addressZip: text,
  addressCountry: text,
  priority: z.enum(priorities),
  notes: text,
  items: z.array(draftLine).min(1),
});
export type TenantOrderDraft = z.infer<typeof orderDraft>;

export const emptyDraftItem = (mode: TenantOrderDraftLine['mode'] = 'catalog'): TenantOrderDraftLine => ({
  id: randomUuid(),
  mode,
  productId: '',
  name: '',
  quantity: '1',
  unitPrice: '',
});

export const emptyOrderForm = (): TenantOrderDraft => ({
  merchantId: '',
  customerName: '',
  customerPhone: '',
  customerEmail: '',
  address: '',
  addressLine2: '',
  addressCity: '',
  addressZip: '',
  addressCountry: '',
  priority: 'medium',
  notes: '',
  items: [emptyDraftItem()],
});

const named = z.object({ id: textId, name: z.string().catch('') });

/** A product without a readable price is left out: it would count as free in the total that the recipient is told. */
const product = z
  .union([
    named.extend({ priceCents: majorUnits }),
    named.extend({ price: majorUnits }).transform(({ price, ...rest }) => ({ ...rest, priceCents: price * 100 })),
  ])
  .transform(({ priceCents, ...rest }) => ({ ...rest, priceCents: Math.max(0, Math.round(priceCents)) }));
export type TenantOrderCatalogProduct = z.infer<typeof product>;

export const catalogSchema = z.object({ products: listOf(product) });

/** The typed quantity: at least 1, also for an empty field, and undefined for text that is no whole number. */
export function quantityOf({ quantity }: TenantOrderDraftLine): number | undefined {
  const count = readCount(quantity.trim() || '1');
  return count === undefined ? undefined : Math.max(1, count);
}

/** The typed price in hundredths: 0 for an empty field, undefined for text that is no amount. */
function unitPriceOf({ unitPrice }: TenantOrderDraftLine): number | undefined {
  const cents = readMinorAmount(unitPrice.trim() || '0', 2);
  return cents === undefined ? undefined : Number(cents);
}

/** The field of the line that holds text in place of a number, if there is one. */
export function unreadableField(line: TenantOrderDraftLine): 'qty' | 'unitPrice' | undefined {
  if (quantityOf(line) === undefined) return 'qty';
  return line.mode === 'custom' && unitPriceOf(line) === undefined ? 'unitPrice' : undefined;
}

/**
 * The fields without which a server may refuse an order, as far as they are empty. Those of an item come with its
 * position, from 1.
 */
export function emptyFields({ merchantId, customerName, customerPhone, address, items }: TenantOrderDraft) {
  const needed = [
    { field: 'store', text: merchantId },
    { field: 'recipientName', text: customerName },
    { field: 'recipientPhone', text: customerPhone },
    { field: 'deliveryAddress', text: address },
    ...items.map(({ mode, productId, name }, index) =>
      mode === 'catalog'
        ? ({ field: 'storeProduct', text: productId, position: index + 1 } as const)
        : ({ field: 'itemName', text: name, position: index + 1 } as const),
    ),
  ] as const;
  return needed.filter(({ text }) => text.trim() === '');
}

export const isPercentRate = ({ type }: { type: string }) => type.includes('PERCENT');

/** What the recipient will pay, in hundredths. */
export function previewOf(
  { items }: TenantOrderDraft,
  products: TenantOrderCatalogProduct[],
  rate: TenantMerchant['deliveryRate'],
) {
  const priceOf = (line: TenantOrderDraftLine) =>
    line.mode === 'custom' ? unitPriceOf(line) : products.find(({ id }) => id === line.productId)?.priceCents;
  const subtotal = items.reduce((sum, line) => sum + (priceOf(line) ?? 0) * (quantityOf(line) ?? 0), 0);
  const fee = feeOf(rate, subtotal);
  return { subtotal, fee, total: subtotal + fee };
}

function feeOf(rate: TenantMerchant['deliveryRate'], subtotal: number): number {
  if (!rate || rate.type === 'NONE') return 0;
  return Math.max(0, Math.round(isPercentRate(rate) ? subtotal * (rate.value / 100) : rate.value * 100));
}

export function requestOf(draft: TenantOrderDraft) {
  return {
    ...draft,
    items: draft.items.map((line) => {
      const quantity = quantityOf(line) ?? 1;
      if (line.mode === 'catalog') return { productId: line.productId, quantity };
      const priceCents = unitPriceOf(line) ?? 0;
      return { name: line.name, quantity, price: priceCents / 100, priceCents };
    }),
  };
}
export type TenantOrderRequest = ReturnType<typeof requestOf>;

/** A request that was sent, with the total in hundredths that the form showed. */
export type SentOrder = TenantOrderRequest & { total: number };

export const isUntouched = (draft: TenantOrderDraft) =>
  JSON.stringify(requestOf(draft)) === JSON.stringify(requestOf(emptyOrderForm()));

/** Tolerated difference between the server's clock and the app's estimate of it. */
const CLOCK_DOUBT_MS = 5_000;

/** The last digits of a phone number. The first ones differ when the server adds the country code. */
const ownDigits = (phone = '') => toLatinDigits(phone).replace(/\D/g, '').slice(-8);

/**
 * Returns a check whether an order was created by this request. It compares the time as well, because the same
 * recipient may have ordered before, and the phone number, because another customer may have the same name. The name
 * counts only without a number: the server may give the name, or just the id, of the account with that number. Some
 * lists name no recipient at all, and then the total has to agree.
 */
export function isOrderOf({ merchantId, customerName, customerPhone, address, total }: SentOrder, askedAt: number) {
  const isSameRecipient = (order: TenantOrderRow) => {
    const { phone } = order.customer;
    if (phone) return ownDigits(phone) === ownDigits(customerPhone);
    const name = customerNameOf(order);
    return name ? sameText(name, customerName) : order.total?.minor === BigInt(total);
  };
  return (order: TenantOrderRow) =>
    order.merchantId === merchantId &&
    isSameRecipient(order) &&
    sameText(order.address ?? '', address ?? '') &&
    Date.parse(order.createdAt) >= askedAt - CLOCK_DOUBT_MS;
}
