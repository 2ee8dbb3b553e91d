import Ionicons from '@expo/vector-icons/Ionicons';
import { type Role, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { localeText } from '../locale/locale';
import { commerceBrand, commerceShadows } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

type CommerceFilterChipProps = {
  label: string;
  selected: boolean;
  onPress: () => unknown;
  icon?: IconName;
  count?: number;
  role?: Role;
  style?: StyleProp<ViewStyle>;
};

export function CommerceFilterChip({ label, selected, onPress, icon, count, role, style }: CommerceFilterChipProps) {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const { primary, onPrimary } = commerceBrand;
  const ink = selected ? onPrimary : theme.textSecondary;
  const colors = selected
    ? { backgroundColor: primary, borderColor: primary }
    : { backgroundColor: theme.card, borderColor: theme.cardBorder };

  return (
    <ActionPressable
      role={role}
      label={count === undefined ? label : `${label}, ${count}`}
      aria-selected={selected}
      onPress={onPress}
      style={[styles.chip, !isDark && (selected ? commerceShadows.card : commerceShadows.subtle), colors, style]}
      pressedStyle={styles.pressed}
    >
      {icon && <Ionicons name={icon} size={17} color={ink} />}
      <Text style={[localeText(language, { textAlign: 'center' }), styles.label, { color: ink }]}>{label}</Text>
      {count !== undefined && (
        <View style={[styles.count, { backgroundColor: selected ? 'rgba(255,255,255,0.18)' : theme.surfaceSecondary }]}>
          <Text style={[styles.number, { color: ink }]}>{count}</Text>
        </View>
      )}
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 14,
    paddingVertical: 11,
    borderWidth: 1,
    borderRadius: 18,
  },
  pressed: { opacity: 0.82, transform: [{ scale: 0.98 }] },
  label: { ...font.semibold, flexShrink: 1, fontSize: 13, lineHeight: 21 },
  count: {
    minWidth: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: 9,
  },
  number: { ...font.bold, fontSize: 12, lineHeight: 18, fontVariant: ['tabular-nums'] },
});
