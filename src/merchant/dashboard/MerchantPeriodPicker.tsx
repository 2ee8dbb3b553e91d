/*
 * Shows the current period as a button and opens a dialog to choose another. The applied period
 * belongs to the parent and arrives as `value`; kept here are just whether the dialog is open and
 * which custom days were last picked. Opening copies the days of an applied custom period into
 * that state, the dialog edits them through `onDays`, and `apply` reports the result and closes.
 * Closing without applying leaves `value` untouched.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { marketDay } from '@/core/marketDay';
import { serverNow } from '@/core/serverClock';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { PeriodDialog } from './PeriodDialog';
import type { MerchantDashboardPeriod } from './periods';
import { dashboardRangeCopy, periodPickerCopy } from './periods.copy';

type MerchantPeriodPickerProps = {
  value: MerchantDashboardPeriod;
  onChange: (period: MerchantDashboardPeriod) => void;
};

export function MerchantPeriodPicker({ value, onChange }: MerchantPeriodPickerProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  /** Day on which the dialog was opened. Undefined while it is closed. */
  const [openedOn, setOpenedOn] = useState<string>();
  /**
   * The last chosen custom days, kept while another range applies. Until some are chosen, the dialog starts with the
   * day on which it was opened.
   */
  const [days, setDays] = useState<{ from: string; to: string }>();

  function open() {
    // The dialog works with calendar days, while a period holds moments. 2024-03-31T21:00:00.000Z
    // becomes 1 April, the day it is in the market. A preset range has no bounds, so the days
    // chosen earlier are kept.
    if (value.from && value.to) setDays({ from: marketDay(value.from), to: marketDay(value.to) });
    // Read at the press and not while rendering: on a device that stays on overnight, the dialog
    // has to begin with the new day.
    setOpenedOn(marketDay(serverNow()));
  }

  // Closing unmounts the dialog, so its own unsaved choices are gone and the next opening starts
  // from `value.range` again.
  function apply(period: MerchantDashboardPeriod) {
    onChange(period);
    setOpenedOn(undefined);
  }

  const label = dashboardRangeCopy[language][value.range];
  return (
    <>
      <ActionPressable
        label={`${periodPickerCopy[language].change}: ${label}`}
        onPress={open}
        style={[styles.trigger, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}
      >
        <Ionicons name="calendar-outline" size={17} color={theme.tint} />
        <Text style={[styles.label, { color: theme.text }]}>{label}</Text>
        <Ionicons name="chevron-down" size={15} color={theme.textSecondary} />
      </ActionPressable>
      {openedOn && (
        <PeriodDialog
          start={value.range}
          days={days ?? { from: openedOn, to: openedOn }}
          onDays={setDays}
          onApply={apply}
          onClose={() => setOpenedOn(undefined)}
        />
      )}
    </>
  );
}

/**
 * Both the button and its text may shrink, so a long range name gives way inside the card's
 * heading instead of pushing past its edge.
 */
const styles = StyleSheet.create({
  trigger: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderWidth: 1,
    borderRadius: borderRadius.md,
  },
  label: { ...font.semibold, flexShrink: 1, fontSize: 13, lineHeight: 21 },
});
