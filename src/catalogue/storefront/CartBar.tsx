import { StyleSheet, View } from 'react-native';
import { useBottomInset } from '@/ui/bottomInset';
import { useTheme } from '@/ui/theme/useTheme';
import { Button } from '@/ui/widgets/Button';

/** Height that the bar covers, without the space below it that `useCoveredBottom` gives. */
export const CART_BAR_HEIGHT = 88;

type CartBarProps = { label: string; disabled: boolean; onPress: () => void };

/** Button over the products that opens the basket. The bar reaches down behind the tab bar, whose corners are round. */
export function CartBar({ label, disabled, onPress }: CartBarProps) {
  const { theme } = useTheme();
  const covered = useBottomInset();

  return (
    <View
      style={[styles.bar, { paddingBottom: covered + 10, backgroundColor: theme.surface, borderColor: theme.border }]}
    >
      <Button icon="cart-outline" label={label} disabled={disabled} onPress={onPress} style={styles.button} />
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
  button: { width: '100%', maxWidth: 620, minHeight: 48 },
});
