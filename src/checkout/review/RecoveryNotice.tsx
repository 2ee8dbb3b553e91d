/*
 * Turns the state of an unresolved checkout into one notice and the buttons that fit it. The
 * component keeps no state of its own, so its props decide everything and each action is handed
 * back to the parent through a callback. Giving up the earlier attempt takes several steps: its
 * button appears only once hasSeenOrders is true, and onRelease then runs from a confirmation
 * dialog.
 */
import { StyleSheet } from 'react-native';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { openScreen } from '@/ui/openScreen';
import type { CheckoutAttempt } from '../attempt/attempt';
import { customerCheckoutLabel } from '../orderLabels';
import { recoveryCopy, reviewCopy } from './review.copy';
import { destinationOf } from './terms';

type RecoveryNoticeProps = {
  attempt: CheckoutAttempt | undefined;
  /**
   * Not enough by itself to show the check button, which also needs an attempt, readable storage
   * and no work in progress.
   */
  canCheck: boolean;
  isUnreadable: boolean;
  isBusy: boolean;
  /** Id of an order that is known to exist although the device could not store it. */
  orderId: string | undefined;
  /** Whether the customer has looked at the list of orders since the outcome became uncertain. */
  hasSeenOrders: boolean;
  onSeeOrders: () => void;
  onCheck: (attempt: CheckoutAttempt) => unknown;
  onReload: () => unknown;
  onRelease: () => unknown;
};

/** Replaces the review while it is unknown whether an earlier confirmation has created an order. */
export function RecoveryNotice(props: RecoveryNoticeProps) {
  const { attempt, canCheck, isUnreadable, isBusy, orderId, hasSeenOrders } = props;
  const { language, t } = useCodUI();
  const texts = recoveryCopy[language];

  // The first match wins, so a known order id is announced as confirmed even while isBusy is true.
  // Only the busy result carries a tone, and it replaces the "warning" set on the notice because
  // the result is spread after it.
  function notice() {
    if (orderId) return { title: texts.confirmed, body: texts.receiptBody };
    if (isBusy) return { title: customerCheckoutLabel(language, 'processing'), tone: 'info' as const };
    if (isUnreadable || !attempt) return { title: texts.storage, body: texts.storageBody };
    if (attempt.stage === 'payment') return { title: texts.paymentUnknown, body: texts.paymentUnknownBody };
    return { title: texts.unknown, body: `${texts.unknownBody}\n${destinationOf(attempt, language)}` };
  }

  // With an order id the order already exists and only its saving is tried again, so the label is
  // a plain retry.
  function checkLabel({ request }: CheckoutAttempt): string {
    if (orderId) return reviewCopy[language].retry;
    return request.methodId === 'COD' ? texts.checkOrder : texts.check;
  }

  function askToRelease() {
    premiumAlert(texts.orderAgain, texts.orderAgainBody, [
      { text: t('Cancel', 'إلغاء'), style: 'cancel' },
      { text: texts.notThere, style: 'destructive', agreesTo: texts.orderAgainBody, onPress: props.onRelease },
    ]);
  }

  // Tells the parent before navigating. The release button depends on hasSeenOrders, so it appears
  // only when the parent passes that back as true.
  function seeOrders() {
    props.onSeeOrders();
    openScreen('/(customer)/orders');
  }

  return (
    <LiveRegion style={styles.column}>
      <V2Notice tone="warning" {...notice()} />
      {attempt && canCheck && !isUnreadable && !isBusy && (
        <V2Button
          label={checkLabel(attempt)}
          // The check sends the confirmation again, which may place the order.
          agreesTo={attempt.request.idempotencyKey}
          onPress={() => props.onCheck(attempt)}
        />
      )}
      {isUnreadable && !orderId && (
        <V2Button kind="secondary" label={reviewCopy[language].retry} onPress={props.onReload} />
      )}
      <V2Button kind="secondary" label={texts.viewOrders} onPress={seeOrders} />
      {hasSeenOrders && !orderId && !isBusy && (
        <V2Button kind="secondary" label={texts.notThere} onPress={askToRelease} />
      )}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({ column: { gap: 12 } });
