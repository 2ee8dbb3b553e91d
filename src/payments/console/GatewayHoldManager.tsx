import { useState } from 'react';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { PagedList, pageOf } from '@/ui/controls/Pager';
import { toLatinDigits } from '@/ui/input/digits';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { useSession } from '@/ui/reads/useSession';
import type { CentralGateway } from '../centralGateway';
import { type GatewayChange, type HeldRecord, heldRecords } from '../centralGatewayActions';
import { useChangeGateway } from '../gateway.queries';
import { plainLine } from '../manualAmounts';
import { paymentDate } from '../paymentDisplay';
import { gatewayConsoleCopy } from './gatewayConsole.copy';
import { gatewayPolicyCopy } from './gatewayPolicies.copy';

export type HoldTarget = { entityType: HeldRecord; entityId: string };
type Hold = NonNullable<CentralGateway['holds']>[number];

const LONGEST_REASON = 160;
const LONGEST_REFERENCE = 191;

type GatewayHoldManagerProps = {
  holds: Hold[] | undefined;
  /** Whether the latest record that could be read gives the right. */
  isAllowed: boolean;
  /** Whether a command can be sent now: the right is there, and no other command runs. */
  canManage: boolean;
  /** The payment or payout for which the user has pressed "Place financial hold": the form opens filled in with it. */
  initialTarget: HoldTarget | undefined;
  onRefresh: () => Promise<{ isError: boolean }>;
};

/**
 * Holds, which keep money from being refunded or paid out. Another superadmin than the one who placed a hold has to
 * release it.
 */
export function GatewayHoldManager({
  holds = [],
  isAllowed,
  canManage,
  initialTarget,
  onRefresh,
}: GatewayHoldManagerProps) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const { placeFinancialHold, refreshFinancialRecords } = gatewayConsoleCopy[language];
  const user = useSession('superadmin');
  const [formId, setFormId] = useState(randomUuid);
  const { mutateAsync: change, isPending: isBusy } = useChangeGateway(formId);
  const { attempt, outcome, setOutcome } = useOutcome(
    copy.financialHolds,
    unlessForbidden(copy.holdOperationUnconfirmed),
  );
  const [open, setOpen] = useState<'place' | Hold | undefined>(initialTarget && 'place');
  const [entityType, setEntityType] = useState<HeldRecord>(initialTarget?.entityType ?? 'COLLECTION');
  const [entityId, setEntityId] = useState(initialTarget?.entityId ?? '');
  const [reason, setReason] = useState('');
  const [wantedPage, setPage] = useState(1);
  const { page, rows } = pageOf(holds, wantedPage);
  const kinds = { COLLECTION: copy.holdEntityCollection, ORDER: copy.holdEntityOrder, PAYOUT: copy.holdEntityPayout };
  const isOwn = ({ createdByActorId }: Hold) => createdByActorId === (user?.authUserId || user?.id);
  const message = <CommandOutcome outcome={outcome} isEdited={false} />;

  function show(next: 'place' | Hold | undefined) {
    if (next === 'place') setEntityId('');
    setFormId(randomUuid());
    setReason('');
    setOutcome(undefined);
    setOpen(next);
  }

  async function submit() {
    const why = plainLine(reason, LONGEST_REASON);
    const reference = plainLine(toLatinDigits(entityId), LONGEST_REFERENCE);
    if (!open || !why || (open === 'place' && !reference)) {
      return setOutcome({ text: copy.invalidHoldFields, isDone: false });
    }
    const command: GatewayChange =
      open === 'place'
        ? { action: 'PLACE_HOLD', entityType, entityId: reference ?? '', reason: why }
        : { action: 'RELEASE_HOLD', holdId: open.id, reason: why };
    // Said beside the list, too, as the line may have died before the list could be read again.
    const done = open === 'place' ? copy.holdPlaced : copy.holdReleased;
    if (await attempt(() => change(command), done)) setOpen(undefined);
    return undefined;
  }

  const factsOf = (hold: Hold) => (
    <>
      <CodText>{hold.reason}</CodText>
      <CodText muted>{kinds[hold.entityType as HeldRecord] ?? kinds.PAYOUT}</CodText>
      <CodText selectable>{hold.entityId}</CodText>
      <CodText muted>{paymentDate(hold.createdAt ?? '', language)}</CodText>
    </>
  );

  const title = open === 'place' ? placeFinancialHold : copy.reviewHoldRelease;
  return (
    <CodCard title={copy.financialHolds}>
      <CodText muted>{copy.financialHoldExplanation}</CodText>
      <CodButton label={placeFinancialHold} disabled={!canManage || isBusy} onPress={() => show('place')} />
      <PagedList>
        {rows.map((hold) => (
          <CodCard key={hold.id} compact>
            {factsOf(hold)}
            <CodButton
              secondary
              label={copy.reviewHoldRelease}
              disabled={!canManage || isBusy || isOwn(hold)}
              onPress={() => show(hold)}
            />
            {isOwn(hold) && <CodText muted>{copy.independentHoldReleaseRequired}</CodText>}
          </CodCard>
        ))}
        {holds.length === 0 && <CodText muted>{copy.noActiveFinancialHolds}</CodText>}
        {holds.length > rows.length && <CodPager page={page} total={holds.length} onPage={setPage} />}
      </PagedList>
      {!open && message}
      <CodButton
        secondary
        icon="refresh"
        label={refreshFinancialRecords}
        disabled={isBusy}
        onPress={async () => {
          const { isError } = await onRefresh();
          setOutcome(isError ? { text: copy.holdOperationUnconfirmed, isDone: false } : undefined);
        }}
      />
      {open && (
        <CodSheet compact title={title} busy={isBusy} onClose={() => show(undefined)}>
          <CodText muted>{copy.financialHoldExplanation}</CodText>
          {open !== 'place' && factsOf(open)}
          {open === 'place' && (
            <>
              <CodChoice
                label={copy.holdEntityType}
                value={entityType}
                options={heldRecords.map((id) => ({ id, name: kinds[id] }))}
                disabled={isBusy}
                onChange={(id) => setEntityType(heldRecords.find((kind) => kind === id) ?? 'COLLECTION')}
              />
              <CodField
                label={copy.holdEntityReference}
                value={entityId}
                maxLength={LONGEST_REFERENCE}
                disabled={isBusy}
                onChange={setEntityId}
              />
            </>
          )}
          <CodField
            label={copy.holdReviewReason}
            value={reason}
            maxLength={LONGEST_REASON}
            disabled={isBusy}
            onChange={setReason}
          />
          {message}
          <CodButton
            label={title}
            busy={isBusy}
            disabled={!isAllowed || reason.trim() === '' || (open === 'place' && entityId.trim() === '')}
            onPress={submit}
          />
        </CodSheet>
      )}
    </CodCard>
  );
}
