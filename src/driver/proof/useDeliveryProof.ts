import { useRouter } from 'expo-router';
import { hasApiErrorCode } from '@/core/apiError';
import { haptics } from '@/platform/haptics';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { leaveScreen } from '@/ui/openScreen';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { driverPortalLabel } from '../driver.copy';
import { nextMissionDestination } from '../missions/missionModel';
import { useDriverMission, useDriverMissionTransition } from '../missions.queries';
import { deliveryProofCopy } from './deliveryProof.copy';
import { lighterProof, type RecordedProof, useUploadProof } from './deliveryProof.queries';
import { useRecordedProof } from './useRecordedProof';

/** The proof of an order, from the recording on the phone to the delivered order. */
export function useDeliveryProof(orderId: string) {
  const { language } = useI18n();
  const copy = deliveryProofCopy[language];
  const router = useRouter();
  const isStillHere = useIsStillHere();

  const mission = useDriverMission(orderId);
  const upload = useUploadProof(orderId);
  const transition = useDriverMissionTransition();
  const tellFailure = useFailureDialog();
  const [pending, setPending] = useRecordedProof(orderId);

  const order = mission.data;
  // The order may name its proof only later, so the answer to the upload counts as well.
  const stored = order?.deliveryPhotoUrl ?? order?.signatureUrl ?? upload.data;

  /**
   * Uploads the proof and then marks the order as delivered. An order is never delivered before its proof has arrived.
   */
  const { onPress: completeDelivery, busy } = useSinglePress(async () => {
    let hasArrived = Boolean(stored);
    try {
      if (pending && !hasArrived) {
        await upload.mutateAsync(pending);
        hasArrived = true;
        haptics.success();
      }
      await transition.mutateAsync({ missionId: orderId, status: 'DELIVERED' });
    } catch (error) {
      // The order may have been cancelled, or given to another driver.
      void mission.refetch();
      if (pending && !hasArrived && hasApiErrorCode(error, 'TIMEOUT')) {
        const lighter = await lighterProof(pending).catch(() => pending);
        setPending((now) => (now === pending ? lighter : now));
      }
      const isUnexplained = error instanceof Error && !error.message;
      return tellFailure(copy.proof, error, {
        explain: () =>
          isUnexplained ? driverPortalLabel(language, 'submitFailed') : reasonBesidesChange(error, language),
      });
    }
    setPending(() => undefined);
    haptics.success();
    premiumToast(copy.stored);
    // The driver may have opened another mission meanwhile.
    if (!isStillHere()) return;
    // The customer also gets the orders of other stores, and pays for each of them.
    const others = (order?.navigation?.stops ?? []).filter(({ id }) => id !== orderId);
    const next = nextMissionDestination(others);
    if (next === null) router.replace('/(driver)/missions');
    else leaveScreen({ pathname: '/(driver)/missions/[id]', params: { id: orderId } });
  });

  function confirmSubmit() {
    const buttons = [
      { text: copy.cancel, style: 'cancel' as const },
      { text: copy.send, onPress: completeDelivery },
    ];
    const options = { variant: 'confirmation', icon: 'shield-checkmark-outline' } as const;
    premiumAlert(copy.sendTitle, copy.sendBody, buttons, options);
  }

  const record = (proof: RecordedProof | undefined) => setPending(() => proof);
  return { mission, pending, record, stored, confirmSubmit, busy };
}
