import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import { useCoveredBottom } from '@/ui/screenEnd';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/themePreference';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

/** What the bar hides of the screen, beside what hides the bar. */
export const CART_BAR_HEIGHT = 88;

type CartBarProps = { label: string; disabled: boolean; onPress: () => void };

/** Floats over the products. It reaches down behind the tab bar, whose corners are round. */
export function CartBar({ label, disabled, onPress }: CartBarProps) {
  const { theme } = useTheme();
  const covered = useCoveredBottom();

  return (
    <View
      style={[styles.bar, { paddingBottom: covered + 10, backgroundColor: theme.surface, borderColor: theme.border }]}
    >
      <ActionPressable
        label={label}
        disabled={disabled}
        onPress={onPress}
        style={styles.button}
        blockedStyle={styles.blocked}
      >
        <Ionicons name="cart-outline" size={20} color={commerceBrand.onPrimary} />
        <Text style={styles.label}>{label}</Text>
      </ActionPressable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    bottom: 0,
    start: 0,
    end: 0,
    alignItems: 'center',
    paddingTop: 10,
    paddingHorizontal: 14,
    borderTopWidth: 1,
    borderTopStartRadius: 28,
    borderTopEndRadius: 28,
  },
  button: {
    width: '100%',
    maxWidth: 620,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderRadius: 18,
    backgroundColor: commerceBrand.primary,
  },
  blocked: { opacity: 0.55 },
  label: { ...font.semibold, flexShrink: 1, color: commerceBrand.onPrimary, fontSize: 15, lineHeight: 24 },
});
