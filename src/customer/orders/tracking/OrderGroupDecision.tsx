/*
 * Reads the group of orders that this order belongs to, and renders nothing unless that group
 * waits for the customer or could not be read. A choice goes through a confirmation dialog before
 * it is sent, together with the very group that the dialog described. If the group proves to have
 * changed meanwhile, the dialog opens again with the newer group, as long as the same choice is
 * still possible.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { isFinished } from '@/business/orders/orderStatus';
import { money } from '@/core/money';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatMoney } from '@/ui/money/formatMoney';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { font } from '@/ui/theme/fonts';
import { type CustomerOrderGroup, canDecide, type GroupDecision, waitsForCustomer } from './orderGroup';
import { GroupChangedError, useCustomerOrderGroup, useDecideOrderGroup } from './orderGroup.queries';
import { groupCopy } from './tracking.copy';

/**
 * Asks the customer what to do when some stores of a basket cannot deliver: continue with the others, or cancel
 * everything.
 */
export function CustomerOrderGroupDecision({ order }: { order: CustomerOrder }) {
  const { language, palette } = useV2Look();
  const copy = groupCopy[language];
  const { group, isUnread, readAgain } = useCustomerOrderGroup(order);
  const { mutateAsync: decide } = useDecideOrderGroup();
  const tellFailure = useFailureDialog();
  // Waiting sends nothing: the press only reveals a line of text, which stays until the card
  // unmounts.
  const [waits, setWaits] = useState(false);
  // Set when sending failed for a reason other than a changed group. The card then stays, with an
  // error notice and its buttons, so that the customer can try again.
  const [hasFailedToDecide, setFailedToDecide] = useState(false);

  // After a failed read, the last known group still tells whether there is something to decide.
  if (group ? !waitsForCustomer(group) : !isUnread) return null;
  // Only a failed read gets here without a group. For a finished order that failure is not worth
  // showing, so the card stays away.
  if (!group) {
    if (isFinished(order.status)) return null;
    return <FailureNotice title={copy.unknown} retry={copy.refresh} onRetry={readAgain} />;
  }

  // Takes the group as an argument instead of using the one on screen, because a repeated question
  // is about the group that came with the error.
  function ask(asked: CustomerOrderGroup, decision: GroupDecision) {
    const message = decision === 'CANCEL_ENTIRE_GROUP' ? copy.confirmCancelAll : copy.confirmGoOn;
    premiumAlert(
      copy.confirmTitle,
      message,
      [
        { text: copy.back, style: 'cancel' },
        { text: copy.confirm, agreesTo: message, onPress: () => confirm(asked, decision) },
      ],
      { variant: 'confirmation', detail: decision === 'CANCEL_ENTIRE_GROUP' ? undefined : lossText(asked) },
    );
  }

  // Handles its own failures, since the dialog button that calls it does not wait for a result.
  async function confirm(asked: CustomerOrderGroup, decision: GroupDecision) {
    // Removes the notice of an earlier failure before the new attempt.
    setFailedToDecide(false);
    try {
      await decide({ asked, decision });
    } catch (error) {
      if (!(error instanceof GroupChangedError)) return setFailedToDecide(true);
      // The group has changed since the customer agreed, so the question is asked again with the new facts.
      const isNews = error.group.revision !== asked.revision;
      // Both conditions are needed. If revision 4 was asked about and the error brings revision 5,
      // the customer is asked again; if it brings 4 again, the same question would only repeat
      // itself, so the failure dialog follows instead.
      if (isNews && canDecide(error.group, decision)) return ask(error.group, decision);
      // The question is over, as after an answer from another phone. This card goes with it, so a dialog tells.
      tellFailure(decision === 'CANCEL_ENTIRE_GROUP' ? copy.cancelAll : copy.goOn, error);
    }
  }

  function totalText({ decision, currency }: CustomerOrderGroup): string | undefined {
    // Undefined when the group carries no decision. The check below is against undefined, not
    // falsiness, so a total of zero is still shown.
    const total = decision?.continueWithoutUncovered.revisedTotalMinor;
    return total === undefined ? undefined : `${copy.totalAfter} ${formatMoney(money(total, currency), language)}`;
  }

  /** The products that the customer would lose, and the new total. The dialog covers the card that lists them. */
  function lossText(asked: CustomerOrderGroup): string {
    // One block per store, its name first: a store "A" that lacks two of "Milk" gives "A", then
    // "Milk × 2" on the next line.
    const stores = asked.decision?.uncoveredMerchants.map(({ merchantName, products }) =>
      [merchantName, ...products.map(productText)].join('\n'),
    );
    // A blank line separates the stores from each other and from the total. Joining turns an
    // undefined total into empty text, not the word "undefined".
    return [...(stores ?? []), totalText(asked)].join('\n\n');
  }

  const choice = (decision: GroupDecision) => ({
    disabled: isUnread || !canDecide(group, decision),
    // Holds on to the group of this render, so the customer confirms what was on screen at the
    // press, even if a newer group is read while the dialog is open.
    onPress: () => ask(group, decision),
  });
  const total = totalText(group);

  return (
    <V2Section title={copy.title} subtitle={copy.reason} style={styles.card}>
      {(isUnread || hasFailedToDecide) && <V2Notice tone="danger" title={copy.error} />}
      {group.decision?.uncoveredMerchants.map(({ merchantId, merchantName, products }) => (
        <View key={merchantId}>
          <Text style={[styles.store, { color: palette.text }]}>{merchantName}</Text>
          {products.map(({ name, quantity }) => (
            <Text key={name} style={[styles.text, { color: palette.muted }]}>
              {productText({ name, quantity })}
            </Text>
          ))}
        </View>
      ))}
      {total && <Text style={[styles.store, { color: palette.text }]}>{total}</Text>}
      <V2Button label={copy.goOn} {...choice('CONTINUE_WITHOUT_UNCOVERED')} />
      <V2Button kind="secondary" label={copy.wait} onPress={() => setWaits(true)} />
      {waits && <Text style={[styles.text, { color: palette.muted }]}>{copy.waiting}</Text>}
      <V2Button kind="danger" label={copy.cancelAll} {...choice('CANCEL_ENTIRE_GROUP')} />
      <V2Button kind="secondary" icon="refresh" label={copy.refresh} onPress={readAgain} />
    </V2Section>
  );
}

/**
 * Shared by the card and the dialog, so both word a product the same way.
 */
function productText({ name, quantity }: { name: string; quantity: number }): string {
  return `${name} × ${quantity}`;
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  store: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
