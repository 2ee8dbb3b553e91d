/*
 * Lists delivery prices between zones in two forms: one to edit a draft, one to show saved prices.
 * The draft rows belong to the policy form, so an edit here builds a new array and hands it back
 * through `setZoneRows`; this code keeps just the page number. Rows are handled by their position
 * in the whole list, not on the page. While a fee is typed, its row also works out whether the
 * policy's minimum would apply instead.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GeoPager } from '@/accounts/geography/kit/GeoPager';
import { Button } from '@/ui/controls/Button';
import { PagedList, pageOf } from '@/ui/controls/Pager';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { knownText } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { TenantRecordPicker } from '../picker/TenantRecordPicker';
import type { ZonePriceRow } from './deliveryPolicy';
import { amountText, policyValueText } from './deliveryPolicy.copy';
import { type PolicyInputs, typedNumber, type ZonePriceDraftRow, zoneFeeFault } from './deliveryPolicyDraft';
import { PolicyFieldCard } from './PolicyFieldCard';
import type { PolicyFields } from './policyEdit';
import { editorCopy, faultLabels } from './policyEditor.copy';

/**
 * Both lists use this size, and so does the sum that finds the page of a new route. A row holds
 * two zone pickers, so paging keeps a long list from mounting thousands of them.
 */
const PAGE_SIZE = 10;
/**
 * Stops further additions at this length. A longer list that is already there is not cut.
 */
const MOST_ROWS = 2000;

/** The form for delivery prices from one zone to another, a page at a time. */
export function ZonePriceList({ fields }: { fields: PolicyFields }) {
  const { language } = useI18n();
  const copy = editorCopy[language];
  // The page asked for. What is shown is the page that `pageOf` returns, as the list may have
  // become shorter since.
  const [wanted, setPage] = useState(1);
  const { form, isBlocked, isLocked, setZoneRows } = fields;
  const { zoneRows } = form;
  // Blocking disables the inputs and buttons, while `isLocked` is passed to the card separately.
  const isFixed = isBlocked('zonePrices');
  const { page, start, rows } = pageOf(zoneRows, wanted, PAGE_SIZE);

  function add() {
    setZoneRows([...zoneRows, { originZoneId: '', destinationZoneId: '', fee: '' }]);
    // `zoneRows` is still the old list, so its length is the position of the new row. With 9
    // routes the new one is on page 1, with 10 it is the first on page 2.
    setPage(Math.floor(zoneRows.length / PAGE_SIZE) + 1);
  }

  function remove(position: number) {
    // Compares objects, not values, so another route with the same zones and fee stays. This needs
    // a separate object for each row.
    setZoneRows(zoneRows.filter((row) => row !== zoneRows[position]));
    setPage(1);
  }

  return (
    <PolicyFieldCard label={copy.zonePrices} isLocked={isLocked('zonePrices')}>
      <PagedList>
        {rows.map((row, index) => {
          // Position in the whole list: index 1 after a start of 10 gives 11, spoken as 12. It is
          // also the key, so after a removal the next route takes over the mounted fields.
          const position = start + index;
          return (
            <ZonePriceFields
              key={position}
              row={row}
              policy={form.inputs}
              position={position}
              disabled={isFixed}
              onChange={(changed) =>
                setZoneRows(zoneRows.map((other) => (other === row ? { ...row, ...changed } : other)))
              }
              onRemove={() => remove(position)}
            />
          );
        })}
        <Button
          kind="secondary"
          label={copy.addRoute}
          disabled={isFixed || zoneRows.length >= MOST_ROWS}
          onPress={add}
        />
        <Pager page={page} total={zoneRows.length} onPage={setPage} />
      </PagedList>
    </PolicyFieldCard>
  );
}

type ZonePriceFieldsProps = {
  row: ZonePriceDraftRow;
  /** The numbers of the policy, as typed. */
  policy: PolicyInputs;
  /**
   * Counted from 0 over all pages.
   */
  position: number;
  disabled: boolean;
  /**
   * Takes just the changed values. The list merges them into the row.
   */
  onChange: (changed: Partial<ZonePriceDraftRow>) => void;
  onRemove: () => void;
};

function ZonePriceFields({ row, policy, position, disabled, onChange, onRemove }: ZonePriceFieldsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = editorCopy[language];
  const number = String(position + 1);
  const fault = zoneFeeFault(row.fee);
  // No minimum is worked out from a faulty fee, so the hint and the error do not compete. An empty
  // fee shows no error, as the user may not have got to it yet.
  const least = fault ? undefined : minimumAbove(row.fee, policy);
  return (
    <View style={[styles.row, { borderColor: theme.border }]}>
      {(['originZoneId', 'destinationZoneId'] as const).map((end) => (
        <TenantRecordPicker
          key={end}
          kind="ZONE"
          label={end === 'originZoneId' ? copy.origin : copy.destination}
          value={row[end]}
          disabled={disabled}
          onChange={(zone) => zone && onChange({ [end]: zone.id })}
        />
      ))}
      <TextField
        label={copy.fee}
        spokenLabel={`${copy.fee} ${number}`}
        value={row.fee}
        onChangeText={(fee) => onChange({ fee })}
        keyboardType="decimal-pad"
        disabled={disabled}
        hint={least === undefined ? undefined : copy.customersPay + amountText(least, language)}
        error={row.fee.trim() === '' ? undefined : knownText(faultLabels[language], fault ?? '')}
      />
      <Button
        kind="secondary"
        label={copy.removeRoute}
        spokenLabel={`${copy.removeRoute} ${number}`}
        disabled={disabled}
        // After a removal, the button of the next route takes this place, so it accepts no press for a moment.
        agreesTo={`${row.originZoneId} ${row.destinationZoneId}`}
        onPress={onRemove}
      />
    </View>
  );
}

/** The minimum fee, if customers pay it on a route with this fee. */
function minimumAbove(fee: string, { cityAdjustmentMinor, zoneAdjustmentMinor, minimumFeeMinor }: PolicyInputs) {
  // The names must stay in the order of the array below. Whatever `typedNumber` returns as
  // undefined counts as 0, so a half-filled policy can still be compared.
  const [route = 0, city = 0, zone = 0, minimum = 0] = [
    fee,
    cityAdjustmentMinor,
    zoneAdjustmentMinor,
    minimumFeeMinor,
  ].map((typed) => typedNumber('feeMinor', typed));
  // In hundredths, 300000 + 50000 + 0 is below a minimum of 500000, so 500000 is returned. A sum
  // equal to the minimum returns undefined, since the minimum then changes nothing.
  return route + city + zone < minimum ? minimum : undefined;
}

/**
 * `from` and `to` are the labels of the two zones, not their ids.
 */
type SavedZonePricesProps = { rows: ZonePriceRow[]; from: string; to: string };

/** Saved delivery prices from one zone to another, read-only. */
export function SavedZonePrices({ rows, from, to }: SavedZonePricesProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const [wanted, setPage] = useState(1);
  const { page, start, rows: shown } = pageOf(rows, wanted, PAGE_SIZE);
  return (
    <PagedList>
      {shown.map((row, index) => {
        // Counts on from earlier pages, so a row on page 2 does not get the key of one on page 1.
        const position = start + index;
        return (
          <View key={position} style={[styles.row, { borderColor: theme.border }]}>
            <TenantRecordPicker kind="ZONE" label={from} value={row.originZoneId} onChange={() => undefined} disabled />
            <TenantRecordPicker
              kind="ZONE"
              label={to}
              value={row.destinationZoneId}
              onChange={() => undefined}
              disabled
            />
            <Text style={[styles.fee, { color: theme.text }]}>
              {policyValueText('feeMinor', row.feeMinor, language)}
            </Text>
          </View>
        );
      })}
      <Pager page={page} total={rows.length} onPage={setPage} />
    </PagedList>
  );
}

type PagerProps = { page: number; total: number; onPage: (page: number) => void };

/**
 * Shows nothing while the rows fit on one page: 10 routes have no pager, 11 have one. It is never
 * busy, because all rows are already in memory.
 */
function Pager(props: PagerProps) {
  return props.total > PAGE_SIZE && <GeoPager {...props} pageSize={PAGE_SIZE} busy={false} />;
}

const styles = StyleSheet.create({
  row: { gap: 10, paddingBottom: 14, borderBottomWidth: 1 },
  fee: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
