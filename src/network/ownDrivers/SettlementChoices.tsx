/*
 * Draws one radio row for each way of settling delivery fees and reports the pressed mode through
 * `onChange`. The component keeps no state of its own: the marked row follows from `value` alone,
 * so a press becomes visible only when the parent passes the new mode back. Titles and hints are
 * looked up in the copy table by the keys stored next to each mode.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { ownDriverCopy } from './ownDrivers.copy';
import type { SettlementMode } from './storeDriver';

/**
 * The order here is the order on the screen. `as const` keeps the keys and icon names as literal
 * types, so a key that the copy table lacks fails the type check.
 */
const modes = [
  { mode: 'DIRECT_TO_DRIVER', icon: 'wallet-outline', title: 'direct', hint: 'directHint' },
  { mode: 'MERCHANT_MANAGED', icon: 'storefront-outline', title: 'managed', hint: 'managedHint' },
] as const;

type SettlementChoicesProps = {
  value: SettlementMode;
  /**
   * Also called when the pressed mode is the chosen one already, so the parent has to cope with an
   * unchanged value.
   */
  onChange: (mode: SettlementMode) => unknown;
  disabled?: boolean;
};

/** Who gets the delivery fee when a store's own driver brings the order. */
export function SettlementChoices({ value, onChange, disabled }: SettlementChoicesProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = ownDriverCopy[language];
  return (
    <View role="radiogroup" aria-label={copy.settlement} style={styles.choices}>
      {modes.map(({ mode, icon, title, hint }) => {
        // With `value` "MERCHANT_MANAGED", the first row gets the empty circle and the second the
        // filled checkmark.
        const isChosen = mode === value;
        // Both looks set the same two colours, and the border width stays 1, so choosing a row
        // does not shift the layout.
        const look = isChosen
          ? { borderColor: theme.tint, backgroundColor: theme.surfaceSecondary }
          : { borderColor: theme.cardBorder, backgroundColor: theme.card };
        return (
          <ActionPressable
            key={mode}
            role="radio"
            label={copy[title]}
            accessibilityHint={copy[hint]}
            checked={isChosen}
            disabled={disabled}
            onPress={() => onChange(mode)}
            style={[styles.choice, look]}
          >
            <Ionicons name={icon} size={22} color={theme.tint} />
            <View style={styles.texts}>
              <Text style={[styles.title, { color: theme.text }]}>{copy[title]}</Text>
              <Text style={[styles.hint, { color: theme.textSecondary }]}>{copy[hint]}</Text>
            </View>
            <Ionicons
              name={isChosen ? 'checkmark-circle' : 'ellipse-outline'}
              size={22}
              color={isChosen ? theme.tint : theme.textTertiary}
            />
          </ActionPressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  choices: { gap: 10 },
  choice: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderWidth: 1, borderRadius: 16 },
  texts: { flex: 1 },
  title: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  hint: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
