/*
 * Shows one batch in a sheet without changing it. The batch comes from the parent, the session
 * decides which help batchHelp gives, and two name lookups turn the ids of the people involved
 * into names. The user leaves by closing the sheet or by opening one of the linked orders, which
 * closes it too.
 */
import { View } from 'react-native';
import { DEVID } from '@/core/market';
import { CodButton, CodCard, CodMoney, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { useSession } from '@/ui/reads/useSession';
import { useDriverNames } from '../../partners/partners.queries';
import { useMemberNames } from '../../team/team.queries';
import type { Batch } from '../cashNetwork';
import { batchSheetsCopy } from '../codEditors.copy';
import { batchHelp, codLabel } from '../codNetwork.copy';

/** The details of a batch: who confirmed what and when, and the orders whose cash it holds. */
export function BatchDetails({ batch, onClose }: { batch: Batch | undefined; onClose: () => void }) {
  const { language } = useCodUI();
  const copy = batchSheetsCopy[language];
  const user = useSession('tenant');
  const memberOf = useMemberNames();
  const driverOf = useDriverNames();
  // This return has to stay below the hooks: React needs the same hooks in the same order on each
  // render, also when `batch` turns from undefined into a batch.
  if (!batch) return null;

  const help = batchHelp(batch, language, user);
  // Each step is a label, its time and the id of who did it. Closing names nobody. A step without
  // a time is shown as a dash, even if its actor is known.
  const steps = [
    [copy.created, batch.createdAt, batch.createdByActorId],
    [copy.receiverConfirmed, batch.receiverConfirmedAt, batch.receiverActorId],
    [copy.driverConfirmed, batch.driverConfirmedAt, batch.driverId],
    [copy.closed, batch.closedAt, undefined],
  ] as const;
  // Times are given in the time zone of the market rather than that of the phone, so that users in
  // different places read the same hour.
  const timeOf = (moment: string) =>
    new Date(moment).toLocaleString(language === 'ar' ? 'ar-SY' : 'en-GB', { timeZone: DEVID.timeZone });
  // Without a cash point the type of the destination stands in for its name: BANK_DEPOSIT reads
  // 'Bank deposit' in English.
  const destination = batch.cashPoint?.name ?? codLabel(batch.destinationType, language);

  // Asks the parent to close the sheet before it navigates, so that the sheet does not stay open
  // over the order.
  function openOrder(id: string) {
    onClose();
    openScreen({ pathname: '/(tenant)/orders/[id]', params: { id } });
  }

  // An actor may be a team member or a driver, and the id does not tell which. It therefore passes
  // through both lookups, the members first.
  return (
    <CodSheet title={copy.detailsTitle} onClose={onClose}>
      <CodText selectable>{batch.id}</CodText>
      <CodText>{codLabel(batch.status, language)}</CodText>
      {help && <CodText muted>{help}</CodText>}
      <View style={codStyles.row}>
        <CodMoney exact label={copy.expected} amount={batch.expected} />
        <CodMoney exact label={copy.actual} amount={batch.actual} />
        <CodMoney exact label={copy.difference} amount={batch.difference} />
      </View>
      <CodText>{`${copy.destination}: ${destination}`}</CodText>
      {batch.receiptReference && (
        <CodText selectable>{`${copy.receiptReference}: ${inOwnDirection(batch.receiptReference)}`}</CodText>
      )}
      {batch.evidenceReference && (
        <CodText selectable>{`${copy.evidenceReference}: ${inOwnDirection(batch.evidenceReference)}`}</CodText>
      )}
      {steps.map(([label, moment, actor]) => (
        <CodText key={label}>
          {`${label}: ${moment ? [timeOf(moment), actor && driverOf(memberOf(actor))].filter(Boolean).join(' · ') : '—'}`}
        </CodText>
      ))}
      <CodText muted>{copy.manualNote}</CodText>
      <CodCard compact title={copy.linkedOrders}>
        {batch.items.map(({ id, orderId, amount }) => (
          <View key={id} style={codStyles.row}>
            <CodText selectable>{orderId}</CodText>
            <CodMoney exact compact amount={amount} />
            <CodButton
              secondary
              label={copy.openOrder}
              spokenLabel={`${copy.openOrder} ${orderId}`}
              onPress={() => openOrder(orderId)}
            />
          </View>
        ))}
      </CodCard>
    </CodSheet>
  );
}
