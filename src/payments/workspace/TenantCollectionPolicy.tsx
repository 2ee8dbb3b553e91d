import { useState } from 'react';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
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
  isAllowed: boolean;
  /** Whether the last read succeeded. */
  isCurrent: boolean;
  onRefresh: () => unknown;
};

/** Lets an operator choose how its customers may pay by wallet, among the ways that the platform allows. */
export function TenantCollectionPolicy({ policy, isAllowed, isCurrent, onRefresh }: TenantCollectionPolicyProps) {
  const canManage = isAllowed && isCurrent;
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const { allowedModes, selectedModes, enabled, liveAvailable, policyUpdatedAt } = policy;
  const prefer = usePreferCollectionModes();
  const { attempt, outcome } = useOutcome(
    copy.electronicAndCashDeliveryPreferences,
    unlessForbidden(copy.thePreferenceCouldNotBeSavedRefreshTheApprovedPolicyAndYourPermissions),
  );
  // The choice is dropped when the policy changes, since it was made among other options.
  const version = JSON.stringify(policy);
  const [choice, setChoice] = useState({ version, mode: '' });
  const saved = selectedModes.length > 1 ? BOTH_MODES : (selectedModes[0] ?? '');
  const chosen = choice.version === version && choice.mode ? choice.mode : saved;
  const options = [
    ...allowedModes.map((id) => ({ id, name: modeLabel(id, language) })),
    ...(allowedModes.length > 1 ? [{ id: BOTH_MODES, name: copy.bothApprovedModes }] : []),
  ];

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
            onChange={(mode) => setChoice({ version, mode })}
          />
          {!isAllowed && <CodText muted>{paymentCopy('viewOnly', language)}</CodText>}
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
      <CommandOutcome outcome={outcome} isEdited={chosen !== saved} onRefresh={onRefresh} />
    </CodCard>
  );
}
