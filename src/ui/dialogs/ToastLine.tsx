/*
 * Draws one toast as a rounded line near the top edge, with the icon and colour of its variant. It
 * keeps no state and no timer: whoever renders it decides how long it stays and in which modal it
 * appears.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '../controls/Text';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { variantPalette } from './dialogLook';
import type { PremiumToastRequest } from './premiumDialog';

export function ToastLine({ toast }: { toast: PremiumToastRequest }) {
  const { theme, isDark } = useTheme();
  const insets = useSafeAreaInsets();
  // Uses the same palette as the dialogs, so a variant looks alike in both.
  const { color, icon } = variantPalette(toast.variant, isDark);
  const backgroundColor = isDark ? 'rgba(7,20,38,0.97)' : 'rgba(255,255,255,0.98)';

  // Stays 10 below the top inset, which counts as at least 12: an inset of 47 puts it at 57, an
  // inset of 0 at 22.
  return (
    <View style={[styles.place, { top: Math.max(insets.top, 12) + 10 }]}>
      <View aria-live="polite" style={[styles.line, { backgroundColor, borderColor: theme.border }]}>
        <Ionicons name={icon} size={18} color={color} />
        <Text style={[styles.text, { color: theme.text }]}>{toast.message}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Touches pass through to the screen below.
  place: { position: 'absolute', start: 16, end: 16, alignItems: 'center', pointerEvents: 'none' },
  line: {
    width: '100%',
    maxWidth: 520,
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 16,
    borderWidth: 1,
    boxShadow: '0 8px 18px rgba(0,0,0,0.18)',
  },
  text: { flex: 1, ...font.semibold, fontSize: 13, lineHeight: 18 },
});
