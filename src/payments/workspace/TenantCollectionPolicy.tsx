import { useState } from 'react';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import type { CentralGateway } from '../centralGateway';
import { BOTH_MODES, modeLabel } from '../collectionModes';
import { gatewayPolicyCopy } from '../console/gatewayPolicies.copy';
import { usePreferCollectionModes } from '../gateway.queries';
import { paymentCopy } from '../payment.copy';

type TenantCollectionPolicyProps = {
  policy: NonNullable<CentralGateway['collectionPolicy']>;
  canManage: boolean;
  onRefresh: () => unknown;
};

/** Lets an operator choose how its customers may pay by wallet, among the ways that the platform allows. */
export function TenantCollectionPolicy({ policy, canManage, onRefresh }: TenantCollectionPolicyProps) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const { allowedModes, selectedModes, enabled, liveAvailable } = policy;
  const prefer = usePreferCollectionModes();
  const { attempt, outcome, setOutcome } = useOutcome(
    copy.electronicAndCashDeliveryPreferences,
    unlessForbidden(copy.thePreferenceCouldNotBeSavedRefreshTheApprovedPolicyAndYourPermissions),
  );
  const saved = selectedModes.length > 1 ? BOTH_MODES : (selectedModes[0] ?? '');
  /** Empty unless it differs from what is saved. */
  const [choice, setChoice] = useState('');
  if (choice && choice === saved) setChoice('');
  const options = [
    ...allowedModes.map((id) => ({ id, name: modeLabel(id, language) })),
    ...(allowedModes.length > 1 ? [{ id: BOTH_MODES, name: copy.bothApprovedModes }] : []),
  ];
  const chosen = options.some(({ id }) => id === choice) ? choice : saved;
  const { policyUpdatedAt } = useTypedOver(policy, chosen !== saved, outcome?.isOutdated);

  const save = () =>
    attempt(
      () => prefer.mutateAsync({ selectedModes: chosen === BOTH_MODES ? allowedModes : [chosen], policyUpdatedAt }),
      copy.preferenceSavedLivePaymentAvailabilityStillFollowsThePlatformReadiness,
    );

  return (
    <CodCard title={copy.electronicAndCashDeliveryPreferences}>
      <CodText muted>
        {copy.chooseOnlyFromTheModesApprovedBySuperAdminYourPreferenceCannotActivateTheGatewayOrAlterAcceptedOrders}
      </CodText>
      <CodText>{enabled && liveAvailable ? copy.collectionPolicyActive : copy.awaitingPlatformActivation}</CodText>
      {options.length > 0 ? (
        <>
          <CodChoice
            label={copy.preferredCollectionModes}
            value={chosen}
            options={options}
            disabled={!canManage || prefer.isPending}
            onChange={(id) => {
              setOutcome(undefined);
              setChoice(id);
            }}
          />
          {!canManage && <CodText muted>{paymentCopy('viewOnly', language)}</CodText>}
          <CodButton
            label={copy.savePreferences}
            disabled={!canManage || !options.some(({ id }) => id === chosen)}
            busy={prefer.isPending}
            onPress={save}
          />
        </>
      ) : (
        <CodText muted>{copy.noCollectionModesHaveBeenApproved}</CodText>
      )}
      {/* Also while the latest record does not show the saved choice yet. */}
      <CommandOutcome outcome={outcome} isEdited={false} onRefresh={onRefresh} />
    </CodCard>
  );
}
