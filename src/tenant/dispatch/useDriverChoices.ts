/*
 * Keeps the eligible drivers and the chosen one for each order, and carries out loading, choosing
 * and assigning for the dispatch screen. Loading fills the entry of an order, choosing changes it,
 * and a successful assignment or a conflict clears it, so drivers must be loaded again before the
 * next attempt. After a failed assignment, the order that the command has read is used to explain
 * what happened and to name the right driver.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { isConflict, refusalDetails } from '@/core/apiError';
import { isRefusal, reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { orderReference } from '../orders/orderList';
import type { TenantOrderRow } from '../orders/tenantOrders';
import type { DispatchCandidate } from './dispatch';
import { tenantDispatchCopy, whyNoDriver } from './dispatch.copy';
import { useConfirmTenantDispatch, useTenantDispatchSuggestion } from './dispatch.queries';
import { type DriverChoice, withDrivers } from './dispatchOrders';

/**
 * Loads the eligible drivers of each order and assigns one. Late answers are stored under the order that they belong
 * to.
 */
export function useDriverChoices() {
  const { language } = useI18n();
  const copy = tenantDispatchCopy[language];
  const navigation = useNavigation();
  const { mutateAsync: findDrivers } = useTenantDispatchSuggestion();
  const { mutateAsync: confirm, found } = useConfirmTenantDispatch();
  const tellFailure = useFailureDialog();
  const [choices, setChoices] = useState<Record<string, DriverChoice | undefined>>({});

  // Works on the latest state, so answers for two orders that arrive close together do not
  // overwrite each other. Returning undefined clears the entry of that order alone.
  const change = (orderId: string, changed: (known: DriverChoice | undefined) => DriverChoice | undefined) =>
    setChoices((known) => ({ ...known, [orderId]: changed(known[orderId]) }));

  async function loadEligibleDrivers({ id }: TenantOrderRow) {
    try {
      const { candidates } = await findDrivers({ orderId: id });
      // If d2 was chosen, a new list of d1 and d2 keeps d2, while a list of d1 and d3 falls back
      // to d1.
      change(id, (known) => withDrivers(candidates, known));
    } catch (error) {
      // Loading changes nothing on the server, so a failure matters only to someone who is still
      // on this screen.
      if (!navigation.isFocused()) return;
      const reason = isRefusal(error) ? reasonBesidesChange(error, language) : undefined;
      premiumAlert(copy.eligibleDrivers, reason ?? errorText(error, language), undefined, { variant: 'error' });
    }
  }

  // Does nothing to an entry that has been cleared, since a chosen driver without a list would
  // have no meaning.
  const chooseDriver = (orderId: string, chosenId: string) =>
    change(orderId, (known) => known && { ...known, chosenId });

  /** Assigns the driver. The outcome is told on any screen, because a failure leaves the order without a driver. */
  async function assignSelectedDriver(order: TenantOrderRow, driver: DispatchCandidate) {
    const about = (name?: string) => [inOwnDirection(orderReference(order)), name].filter(Boolean).join(' · ');
    try {
      // Sends the version of the order as it was shown, so that the server can refuse if it has
      // changed since.
      await confirm({ orderId: order.id, driverId: driver.id, expectedUpdatedAt: order.updatedAt });
      change(order.id, () => undefined);
      premiumAlert(copy.assigned, copy.assignmentSuccess, undefined, {
        variant: 'success',
        detail: about(driver.name),
        outlivesScreen: true,
      });
    } catch (error) {
      // The order or the driver has changed meanwhile, so the eligible drivers have to be loaded again.
      if (isConflict(error)) change(order.id, () => undefined);
      // Filled by the command's own read of the order. Without such an order, the code goes on as
      // if it were still ready.
      const now = found.current?.order;
      // A colleague may have given the order to another driver.
      const isReady = !now || whyNoDriver(now, language) === undefined;
      // While the order is ready, the message names the driver who was tried. Otherwise it names
      // the one the order has now.
      tellFailure(copy.assign, error, { detail: about(isReady ? driver.name : now.driverName), explain: reasonOf });
    }
  }

  // For a conflict, the most specific cause wins: first the state of the order, then the
  // switched-off step, then the server's own reason, and last a general text. Other refusals get
  // only the server's reason.
  function reasonOf(refusal: unknown): string | undefined {
    const said = reasonBesidesChange(refusal, language);
    if (!isConflict(refusal)) return said;
    const { order, isSwitchedOff } = found.current ?? {};
    const isDriverGone = refusalDetails(refusal).code === 'DRIVER_ASSIGNMENT_CONFLICT';
    if (order && whyNoDriver(order, language)) return whyNoDriver(order, language);
    if (isSwitchedOff) return copy.switchedOff;
    return said ?? (isDriverGone ? copy.driverGone : copy.changedMeanwhile);
  }

  return { choices, loadEligibleDrivers, chooseDriver, assignSelectedDriver };
}
