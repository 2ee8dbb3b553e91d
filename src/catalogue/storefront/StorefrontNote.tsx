/*
 * Draws a bordered card with an alert icon and a message. The text arrives ready to show, already
 * in the customer's language, and the caller decides whether the card appears at all.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

/** Says above the products why none can be ordered now. */
export function StorefrontNote({ text }: { text: string }) {
  const { theme } = useTheme();
  return (
    <View style={[styles.note, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Ionicons name="alert-circle-outline" size={20} color={commerceBrand.error} />
      <Text style={[styles.text, { color: theme.text }]}>{text}</Text>
    </View>
  );
}

/**
 * The text takes the width left beside the icon, so a long reason wraps inside the card.
 */
const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginHorizontal: 14,
    padding: 12,
    borderWidth: 1,
    borderRadius: 18,
  },
  text: { ...font.medium, flex: 1, fontSize: 13, lineHeight: 21 },
});
