/*
 * Shows the filters of an account and hands each choice to `filter`, which holds the chosen
 * period, status and currency. The card itself keeps just whether it is unfolded, whether the day
 * sheet is shown and the text typed there. The currencies on offer come from the account that was
 * read. A period of the user's own takes a longer way: its button opens the sheet, the typed days
 * go through `customPeriod`, and only a period that comes out of it reaches `filter.showDays`.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { readDay } from '@/ui/input/digits';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatCount } from '@/ui/locale/formatCount';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { MerchantFilterGroup } from '@/ui/widgets/MerchantFilterGroup';
import { financeRecordStatus } from '../financeLabels';
import { type AccountFilter, accountPeriods, customPeriod, transactionStatuses } from './accountFilter';
import { financialCenterCopy, periodCopy } from './financialCenter.copy';
import type { FinancialV2Snapshot } from './financialOverview';

type AccountFilterCardProps = { filter: AccountFilter; account: FinancialV2Snapshot | undefined };

/** Card with the filters of the account: period, status and currency. It is folded at first. */
export function AccountFilterCard({ filter, account }: AccountFilterCardProps) {
  const { language, palette } = useV2Look();
  const copy = financialCenterCopy[language];
  const [isOpen, setIsOpen] = useState(false);
  const [isChoosingDays, setIsChoosingDays] = useState(false);
  const [days, setDays] = useState({ first: '', last: '' });
  const { status: chosenStatus, currency: chosenCurrency } = filter;
  // The period counts as one because some period is in force at any time. With a status and no
  // currency chosen this gives 1 + 1 + 0 = 2, so the number runs from 1 to 3.
  const inForce = formatCount(1 + Number(Boolean(chosenStatus)) + Number(Boolean(chosenCurrency)), language);

  // Balances and transactions are both searched, since a currency may occur in just one of them.
  // Until the account has been read, both lists are empty.
  const known = [...(account?.balances ?? []), ...(account?.transactions ?? [])].map(
    ({ currencyCode }) => currencyCode,
  );
  // The chosen currency stays on offer even if the account now shown has no entry in it. Otherwise
  // its button would vanish while the filter is still in force. The set drops duplicates and keeps
  // the order of first sight: USD, SAR, USD becomes USD, SAR.
  const currencies = [...new Set([...known, ...(chosenCurrency ? [chosenCurrency] : [])])];

  // The typed days live in this card and not in `filter`, so they are emptied separately. Without
  // that the sheet would open again with the days of a period that was given up.
  function reset() {
    filter.reset();
    setDays({ first: '', last: '' });
  }

  return (
    <V2Section>
      <ActionPressable
        label={`${copy.filters}, ${inForce}`}
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        style={styles.header}
      >
        <Ionicons name="options-outline" size={20} color={palette.blue} />
        <Text style={[styles.title, { color: palette.text }]}>{copy.filters}</Text>
        <Text style={[styles.count, { color: palette.blueText, backgroundColor: palette.soft }]}>{inForce}</Text>
        <Ionicons name={isOpen ? 'chevron-up' : 'chevron-down'} size={18} color={palette.muted} />
      </ActionPressable>
      {isOpen && (
        <View style={styles.groups}>
          <MerchantFilterGroup
            title={copy.period}
            items={accountPeriods.map((period) => ({
              key: period,
              label: periodCopy[language][period],
              active: period === filter.period,
              // Choosing CUSTOM changes no filter yet. The earlier period stays in force until the
              // sheet applies a new one, also when the sheet is closed without applying.
              onPress: () => (period === 'CUSTOM' ? setIsChoosingDays(true) : filter.showPeriod(period)),
            }))}
          />
          <MerchantFilterGroup
            title={copy.status}
            items={[undefined, ...transactionStatuses].map((status) => ({
              key: status ?? 'ALL',
              label: status ? financeRecordStatus(status, language) : copy.allStatuses,
              active: status === chosenStatus,
              // `undefined` means that no status is asked for. The key 'ALL' stands in for it in
              // the list, where each item needs a key.
              onPress: () => filter.showStatus(status),
            }))}
          />
          <MerchantFilterGroup
            title={copy.currency}
            items={[undefined, ...currencies].map((currency) => ({
              key: currency ?? 'ALL',
              label: currency ? currencyLabel(currency, language) : copy.allCurrencies,
              active: currency === chosenCurrency,
              onPress: () => filter.showCurrency(currency),
            }))}
          />
          <V2Button kind="secondary" label={copy.reset} onPress={reset} style={styles.reset} />
        </View>
      )}
      <DaysSheet
        visible={isChoosingDays}
        days={days}
        onDays={setDays}
        onApply={filter.showDays}
        onClose={() => setIsChoosingDays(false)}
      />
    </V2Section>
  );
}

/**
 * Text as typed, so it may be empty or half a date. Only `customPeriod` turns it into something
 * that can be applied.
 */
type Days = { first: string; last: string };
type DaysSheetProps = {
  visible: boolean;
  days: Days;
  onDays: (days: Days) => void;
  onApply: AccountFilter['showDays'];
  onClose: () => void;
};

/**
 * Keeps no state of its own: the days belong to the card, so they are still there when the sheet
 * is opened again.
 */
function DaysSheet({ visible, days, onDays, onApply, onClose }: DaysSheetProps) {
  const { language } = useV2Look();
  const copy = financialCenterCopy[language];
  const period = customPeriod(days.first, days.last);
  // An empty field is no fault, though it still keeps the button disabled. The result is `false`
  // where there is nothing to report.
  const faultOf = (day: string) => day !== '' && !readDay(day) && copy.noDay;
  // The order is blamed only if both days can be read and still make no period, as with 2026-05-31
  // to 2026-05-01. A day that is half typed gets no such message.
  const endsEarly = !period && readDay(days.first) && readDay(days.last) ? copy.endsBeforeStart : '';
  const field = { placeholder: 'YYYY-MM-DD', keyboardType: 'numeric' } as const;

  function apply() {
    // Narrows the type for `onApply` and stops a call that does not come through the disabled
    // button.
    if (!period) return;
    onApply(period);
    onClose();
  }

  return (
    <Sheet visible={visible} place="middle" title={periodCopy[language].CUSTOM} onClose={onClose} style={styles.sheet}>
      <TextField
        {...field}
        label={copy.startDate}
        value={days.first}
        onChangeText={(first) => onDays({ ...days, first })}
        faultWhenLeft={faultOf(days.first)}
      />
      <TextField
        {...field}
        label={copy.endDate}
        value={days.last}
        onChangeText={(last) => onDays({ ...days, last })}
        error={endsEarly}
        faultWhenLeft={faultOf(days.last)}
        hint={copy.dayBegins}
      />
      <Button label={copy.apply} disabled={!period} onPress={apply} />
    </Sheet>
  );
}

/**
 * The count has a line height and least width of 26 and a radius of 13, half of that, which makes
 * a single digit sit in a circle.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { ...font.semibold, flex: 1, fontSize: 15, lineHeight: 24 },
  count: {
    ...font.bold,
    minWidth: 26,
    paddingHorizontal: 6,
    borderRadius: 13,
    overflow: 'hidden',
    fontSize: 13,
    lineHeight: 26,
    textAlign: 'center',
  },
  groups: { gap: 16, paddingTop: 12 },
  reset: { alignSelf: 'flex-start', minWidth: 120 },
  sheet: { maxWidth: 440 },
});
