import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

type StorefrontNoteProps = { icon: IconName; color: string; text: string; onPress?: () => unknown };

/** Says something about the store as a whole, above its products. */
export function StorefrontNote({ icon, color, text, onPress }: StorefrontNoteProps) {
  const { theme } = useTheme();
  const style = [styles.note, { backgroundColor: theme.card, borderColor: theme.cardBorder }];
  const content = (
    <>
      <Ionicons name={icon} size={20} color={color} />
      <Text style={[styles.text, { color: theme.text }]}>{text}</Text>
    </>
  );
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <ActionPressable label={text} onPress={onPress} style={style}>
      {content}
    </ActionPressable>
  );
}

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
