import { useNavigation } from 'expo-router';
import { useState } from 'react';
import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { isOutdated } from '@/core/apiError';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { useDriverAcceptAvailableOrder, useDriverDeclineAvailableOrder, useDriverMissions } from '../missions.queries';
import { acceptRefusal } from './acceptRefusal';
import { missionCardCopy } from './missionCard.copy';
import { driverWorkspace, isGrouped, orderToAnswer, partOfMission } from './missionModel';

/** All stores of a mission, or the id of one store's order. */
export type MissionScope = 'all' | MissionStop['id'];

export const openMission = (id: string) => openScreen({ pathname: '/(driver)/missions/[id]', params: { id } });

/** Accepts or declines a mission that the driver has not accepted yet. */
export function useMissionOffer(mission: Order) {
  const order = mission.offer ? mission : { ...mission, id: orderToAnswer(mission) ?? mission.id };
  const { language } = useI18n();
  const copy = missionCardCopy[language];
  const navigation = useNavigation();
  const feed = useDriverMissions();
  const accepting = useDriverAcceptAvailableOrder();
  const declining = useDriverDeclineAvailableOrder();
  const tellFailure = useFailureDialog();
  const [isOpen, setIsOpen] = useState(false);
  const version = JSON.stringify([order.offer?.missionId, order.offer?.expectedOfferVersion]);
  const [scope, setScope] = useScope(version);

  const isBusy = driverWorkspace(feed.data).busy;
  const isUnsettled = accepting.isPending || declining.isPending || !feed.data;
  const canAccept = !isUnsettled && !isBusy;
  // An order that the operator has assigned waits for this driver alone, so it can be handed back during another
  // mission.
  const canDecline = !isUnsettled && !(isBusy && order.offer);

  async function accept() {
    // The card does not show the route over several stores, so the first press opens the details.
    if (isGrouped(order) && !isOpen) {
      setIsOpen(true);
      return;
    }
    try {
      const orderId = await accepting.mutateAsync(withinScope(order, scope));
      setIsOpen(false);
      if (navigation.isFocused()) openMission(orderId);
    } catch (error) {
      tellFailure(copy.accept, error, {
        refused: copy.acceptFailed,
        explain: () => acceptRefusal(error, language) ?? (isOutdated(error) ? copy.availabilityChanged : undefined),
      });
    }
  }

  function decline() {
    premiumAlert(
      copy.declineTitle,
      copy.declineBody,
      [
        { text: copy.keep, style: 'cancel' },
        { text: copy.decline, onPress: sendDecline },
      ],
      { variant: 'confirmation' },
    );
  }

  async function sendDecline() {
    try {
      await declining.mutateAsync(order);
      setIsOpen(false);
    } catch (error) {
      tellFailure(copy.decline, error, {
        refused: copy.declineFailed,
        explain: () => reasonBesidesChange(error, language) ?? (isOutdated(error) ? copy.offerChanged : undefined),
      });
    }
  }

  return {
    accept,
    decline,
    isAccepting: accepting.isPending,
    isDeclining: declining.isPending,
    canAccept,
    canDecline,
    isBusy,
    isGrouped: isGrouped(order),
    isOpen,
    setIsOpen,
    scope,
    setScope,
    version,
  };
}

/** The chosen stores. The choice applies to one version of an offer, not to the next offer of the same mission. */
function useScope(version: string) {
  const [choice, setChoice] = useState<{ version: string; scope: MissionScope }>({ version, scope: 'all' });
  const scope = choice.version === version ? choice.scope : 'all';
  return [scope, (chosen: MissionScope) => setChoice({ version, scope: chosen })] as const;
}

function withinScope(order: Order, scope: MissionScope): Order {
  if (!order.offer || scope === 'all') return order;
  return { ...partOfMission(order, scope), offer: { ...order.offer, orderIds: [scope] } };
}
