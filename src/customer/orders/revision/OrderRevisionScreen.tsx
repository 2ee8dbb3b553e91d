/*
 * Shows the order named by the route and gates its editing: the order is read first, then the
 * change stored on the device, and the editor mounts only when both are there and the order does
 * not name another customer. The editor holds no changes itself. They live in `useOrderRevision`,
 * to which the lines, the address fields and the buttons report. While the order may be changed,
 * the page shows the edited copy from that hook; afterwards the same sections show the order as
 * read, with their inputs disabled.
 */
import { useLocalSearchParams } from 'expo-router';
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import type { CustomerOrderRevisionDetails } from '@/business/orders/orderRevision';
import { useStoreProducts } from '@/catalogue/stores.queries';
import { useAuth } from '@/core/auth/AuthProvider';
import { takenAway } from '@/core/money';
import { hasFailed } from '@/core/queryCache';
import { errorText } from '@/ui/dialogs/safeMessage';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { canCustomerModifyOrder } from '../orderRules';
import { useOrderDetails } from '../orders.queries';
import { SeveralOrdersNotice } from '../tracking/SeveralOrdersNotice';
import { RevisionAddress } from './RevisionAddress';
import { RevisionLine } from './RevisionLine';
import { editOrder, haveSameLines, isChanged, productOf, whyClosed } from './revision';
import { revisionCopy } from './revision.copy';
import { type RevisionStart, useStoredRevision } from './storedRevision.queries';
import { useOrderRevision } from './useOrderRevision';

/** Lets the customer change the products and the address of an order that the store has not accepted yet. */
export function OrderRevisionScreen() {
  const { language } = useI18n();
  const { user } = useAuth();
  const { orderId = '' } = useLocalSearchParams<{ orderId: string }>();
  const details = useOrderDetails(orderId);
  const { data: order } = details;
  // Runs while `order` is still undefined, too, as hooks must be called on every render. The query
  // then has a `skipToken`, so the device is not read until the order has arrived.
  const stored = useStoredRevision(order);
  // Where the order does not say whose it is, the server knows.
  const isOwn = !order?.customerId || order.customerId === user?.id;
  const copy = revisionCopy[language];

  // What the page shows instead of the editor. A missing order comes first, because without one
  // `isOwn` is true and the stored change has not been read. An order of another customer gets the
  // same text as a failed read.
  function standIn() {
    if (!order) return <ReadPlaceholder read={details} failure={{ title: copy.failed }} />;
    if (!isOwn) return <V2Notice tone="danger" title={copy.failed} />;
    return <ReadPlaceholder read={stored} failure={{ title: copy.storageFailed, retry: copy.retry }} />;
  }

  // `order` follows later reads, while `start` is read once for each visit. The editor therefore
  // has to cope with an order newer than its start.
  if (order && isOwn && stored.data) return <Editor order={order} details={details} start={stored.data} />;
  return <RevisionPage>{standIn()}</RevisionPage>;
}

function RevisionPage(page: Pick<ComponentProps<typeof V2Page>, 'footer' | 'children'>) {
  const { title, subtitle } = revisionCopy[useI18n().language];
  return <V2Page title={title} subtitle={subtitle} {...page} notificationRoute="/(customer)/notifications" />;
}

/**
 * `details` comes along with `order` because the editor also needs the read itself, for its error
 * and its `refetch`.
 */
type EditorProps = { order: CustomerOrder; details: ReturnType<typeof useOrderDetails>; start: RevisionStart };

function Editor({ order, details, start }: EditorProps) {
  const { language, t } = useI18n();
  const catalogue = useStoreProducts(order.storeId);
  // `readOrder` is a function declaration further down. It is hoisted, so it can be passed here
  // already; as a `const` arrow function it could not.
  const revision = useOrderRevision({ order, start, readOrder, catalogue });
  const { unpaid, isPending, outcome, isProductMissing, busy } = revision;

  const copy = revisionCopy[language];
  // Taken from the order as last read, so a new read that brings another status closes the page at
  // the next render.
  const isOpen = canCustomerModifyOrder(order);
  // Once the store has decided, the page shows the order itself instead of the unsaved changes.
  const edited = isOpen ? revision.edited : editOrder(order);
  // Locks the lines and the address. The save button looks at less: with an open order and a
  // pending request, the inputs are locked, but the button stays enabled and is labelled as a
  // retry.
  const isLocked = !isOpen || isPending || isProductMissing || busy;
  // What has run out since she ordered stands in the way only of a change of the products.
  const hasNewLines = isOpen && !haveSameLines(edited.items, order);
  // A failed catalogue blocks adding products, but not changing quantities or removing lines. Nor
  // does it mark lines as gone: that also needs `catalogue.data`, as `productOf` finds nothing in
  // a catalogue that is not there.
  const isCatalogueMissing = hasFailed(catalogue);

  // Without `throwOnError`, `refetch` would resolve even after a failure and could hand over the
  // cached order as if it were new.
  async function readOrder(): Promise<CustomerOrder> {
    const { data } = await details.refetch({ throwOnError: true });
    if (!data) throw new Error('The order could not be read.');
    return data;
  }

  // A closed order takes its notice from `outcome` if there is one, otherwise from `whyClosed`. A
  // pending request has its own notice, so `Totals` does not speak of unsaved changes then. Nor
  // does it for a closed order, where `edited` is built from the order itself and cannot differ
  // from it.
  return (
    <RevisionPage
      footer={
        <V2Button
          icon={isPending && isOpen ? 'refresh' : 'save-outline'}
          label={isPending && isOpen ? copy.retry : copy.save}
          disabled={!isOpen || isProductMissing}
          onPress={revision.submit}
        />
      }
    >
      <ReadNotice read={details} failure={{ title: errorText(details.error, language) || copy.failed }} />
      {!isOpen && (
        // What she was typing further down has gone from the page.
        <ScrollIntoView>
          <V2Notice
            tone={outcome === 'made' ? 'success' : 'warning'}
            icon={outcome === 'made' ? 'checkmark-circle-outline' : 'lock-closed-outline'}
            title={copy[outcome ?? whyClosed(order)]}
          />
        </ScrollIntoView>
      )}
      {isOpen && isPending && <V2Notice tone="warning" title={copy.unknownOutcome} />}
      {isProductMissing && (
        <FailureNotice title={copy.storageFailed} retry={copy.retry} onRetry={revision.takeProduct} />
      )}
      <V2Section title={copy.items} subtitle={copy.itemsBody}>
        <View style={styles.items}>
          {edited.items.map((line, position) => (
            <RevisionLine
              key={line.key}
              line={line}
              position={position}
              product={productOf(line, catalogue.data)}
              isOpen={isOpen}
              isGone={hasNewLines && catalogue.data !== undefined && !productOf(line, catalogue.data)}
              disabled={isLocked}
              canRemove={edited.items.length > 1}
              onChange={(change) => revision.changeLine(line.key, change)}
              onRemove={() => revision.removeLine(line.key)}
            />
          ))}
          {isCatalogueMissing && (
            <FailureNotice title={copy.catalogUnavailable} retry={t('common.retry')} onRetry={catalogue.refetch} />
          )}
          <V2Button
            kind="secondary"
            icon="add"
            label={copy.addProduct}
            disabled={isLocked || isCatalogueMissing}
            onPress={revision.addProduct}
            style={styles.add}
          />
        </View>
      </V2Section>
      <SeveralOrdersNotice order={order} />
      <V2Section title={copy.address} subtitle={copy.authoritative}>
        <RevisionAddress address={edited.address} disabled={isLocked} onChange={revision.changeAddress} />
      </V2Section>
      <Totals order={order} hasChanges={!isPending && isChanged(edited, order)} />
      {unpaid && <Difference revision={unpaid} />}
    </RevisionPage>
  );
}

/** The order's prices as the server last confirmed them. */
function Totals({ order, hasChanges }: { order: CustomerOrder; hasChanges: boolean }) {
  const { language } = useI18n();
  const copy = revisionCopy[language];
  // The amounts come from `order`, not from the edited lines. Raising a quantity from 1 to 3
  // leaves them as they are and only brings up the notice, which stands above the rows because its
  // text speaks of the amounts below.
  return (
    <V2Section title={copy.breakdown}>
      {hasChanges && <V2Notice tone="warning" title={copy.unsaved} />}
      <DataRow label={copy.subtotal} value={formatMoney(order.subtotal, language)} />
      <DataRow label={copy.delivery} value={formatMoney(order.deliveryFee, language)} />
      <DataRow label={copy.discount} value={formatMoney(takenAway(order.discount), language)} />
      <DataRow label={copy.taxes} value={formatMoney(order.taxes, language)} />
      <DataRow last label={copy.total} value={formatMoney(order.total, language)} />
    </V2Section>
  );
}

/** Prices of a change that was not made because it needs a further payment. */
function Difference({ revision }: { revision: CustomerOrderRevisionDetails }) {
  const { language } = useI18n();
  const copy = revisionCopy[language];
  // Both amounts are shown as the revision carries them; nothing is subtracted here.
  return (
    <V2Section title={copy.additional} subtitle={copy.notPayable}>
      <DataRow label={copy.total} value={formatMoney(revision.revisedTotal, language)} />
      <DataRow last label={copy.additional} value={formatMoney(revision.delta, language)} />
    </V2Section>
  );
}

const styles = StyleSheet.create({
  items: { gap: 12 },
  add: { borderStyle: 'dashed' },
});
