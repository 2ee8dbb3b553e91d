/*
 * Draws one pressable row of the merchant sidebar from its props alone: an icon in a tile, a label
 * cut to one line and a badge with the count. The caller decides which row is active and what a
 * press does, as the row keeps no state. The active state selects fixed colours for the frame,
 * tile, icon and label, while an inactive row takes its text, icon and pressed colours from the
 * merchant theme.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { borderRadius, commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { CountBadge } from './CountBadge';

type SidebarItemProps = {
  label: string;
  icon: IconName;
  active: boolean;
  /** How much waits there. Nothing is shown for 0. */
  count: number;
  onPress: () => unknown;
};

/** Link of the sidebar. The item of the current page has the same colours in the light and the dark theme. */
export function SidebarItem({ label, icon, active, count, onPress }: SidebarItemProps) {
  const { theme } = useTheme('merchant');
  // The count is part of the row's label too, so "Orders" with 3 becomes "Orders, 3", and with 0
  // it stays "Orders".
  return (
    <ActionPressable
      label={count > 0 ? `${label}, ${count}` : label}
      aria-selected={active}
      onPress={onPress}
      style={[styles.item, active && styles.active]}
      pressedStyle={!active && { backgroundColor: theme.surfaceSecondary }}
    >
      <View style={[styles.tile, active && styles.activeTile]}>
        <Ionicons name={icon} size={18} color={active ? '#7CB7FF' : theme.textSecondary} />
      </View>
      <Text numberOfLines={1} style={[styles.label, { color: active ? '#FFFFFF' : theme.textSecondary }]}>
        {label}
      </Text>
      <CountBadge count={count} />
    </ActionPressable>
  );
}

/**
 * The transparent border takes up the same space as the coloured one of the active row, so content
 * does not shift when the page changes.
 */
const styles = StyleSheet.create({
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.sm,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: borderRadius.md,
  },
  active: { backgroundColor: commerceBrand.night, borderColor: '#36516D' },
  tile: { width: 30, height: 30, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.sm },
  activeTile: { backgroundColor: '#24405A' },
  label: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 23 },
});
