import { goesOn, type OwnedCollection } from '@/payments/ownedCollection';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { inOwnDirection, localeList } from '@/ui/locale/locale';
import type { CheckoutAttempt } from '../attempt/attempt';
import { reviewCopy } from './review.copy';
import { destinationOf } from './terms';

type OpenPaymentNoticeProps = {
  attempt: CheckoutAttempt;
  orders: OwnedCollection['orders'] | undefined;
  /** Whether the payment can only be given up. */
  isStuck: boolean;
  /** Whether the payment can be cancelled, and no money was sent for it. */
  canPayCash: boolean;
};

/** Tells a customer who comes back to an open payment what it is for, and how to order something else. */
export function OpenPaymentNotice({ attempt, orders = [], isStuck, canPayCash }: OpenPaymentNoticeProps) {
  const { language } = useCodUI();
  const copy = reviewCopy[language];
  // An order that was cancelled before has no part in the payment. All others expire together with it.
  const stores = orders
    .filter((order) => goesOn(order) || order.status === 'EXPIRED')
    .map(({ merchantName }) => inOwnDirection(merchantName));
  const contents = [
    stores.length > 0 && `${copy.orderFrom}: ${localeList(stores, language)}`,
    destinationOf(attempt, language),
    canPayCash && copy.cashInstead,
  ];
  return (
    <V2Notice
      tone="warning"
      title={isStuck ? copy.paymentStuck : copy.paymentOpen}
      body={contents.filter(Boolean).join('\n')}
    />
  );
}
