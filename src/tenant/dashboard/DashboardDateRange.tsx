/*
 * Lets the user pick a custom range in a panel that folds open. The two dates are collected in
 * local state and reach the parent only through onApply, once the button is pressed; editing a
 * field alone reports nothing. validCustomDateRange decides whether the button works, and the same
 * result decides whether an error is shown.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { PromotionDateField } from '@/ui/widgets/PromotionDateField';
import { dashboardCopy } from './dashboard.copy';
import { type DashboardCustomRange, validCustomDateRange } from './ranges';

/** Unfolds two date fields for a custom range. The dates are kept when it is folded again. */
export function DashboardDateRange({ onApply }: { onApply: (range: DashboardCustomRange) => void }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const signals = useStatusColors();
  const copy = dashboardCopy[language];
  const [isOpen, setIsOpen] = useState(false);
  // Kept in this component and not in the panel, because the panel is unmounted when folded and
  // would lose it. An empty string stands for a date that is not chosen yet.
  const [range, setRange] = useState<DashboardCustomRange>({ from: '', to: '' });
  // Worked out on each render, so it cannot lag behind the dates. An unfinished range keeps the
  // button disabled, but the message about the order appears only once both dates are filled in.
  const isValid = validCustomDateRange(range);

  // Reached only through the button, which is disabled for an invalid range, so it does not check
  // again.
  function apply() {
    onApply(range);
    // Comes after onApply: if that throws, the panel stays open with the dates in it.
    setIsOpen(false);
  }

  return (
    <View style={[styles.frame, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <ActionPressable
        label={copy.customRange}
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        style={styles.toggle}
      >
        <Ionicons name="calendar-outline" size={20} color={theme.tint} />
        <Text style={[styles.label, { color: theme.text }]}>{copy.customRange}</Text>
        <Ionicons name={isOpen ? 'chevron-up' : 'chevron-down'} size={18} color={theme.textSecondary} />
      </ActionPressable>
      {isOpen && (
        <View style={styles.panel}>
          <PromotionDateField
            startsWith="beginOfDay"
            label={copy.from}
            value={range.from}
            onChange={(from) => setRange({ ...range, from })}
          />
          <PromotionDateField
            startsWith="endOfDay"
            label={copy.to}
            value={range.to}
            onChange={(to) => setRange({ ...range, to })}
          />
          {range.from !== '' && range.to !== '' && !isValid && (
            <Text role="alert" style={[styles.error, { color: signals.error }]}>
              {copy.endBeforeStart}
            </Text>
          )}
          <Button label={copy.applyRange} disabled={!isValid} onPress={apply} />
        </View>
      )}
    </View>
  );
}

/**
 * The label takes up the free width, which pushes the chevron to the far end of the row.
 */
const styles = StyleSheet.create({
  frame: { borderWidth: 1, borderRadius: 19 },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 16, paddingVertical: 10 },
  label: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 23 },
  panel: { gap: 12, paddingHorizontal: 16, paddingBottom: 16 },
  error: { ...font.medium, fontSize: 13, lineHeight: 21 },
});
