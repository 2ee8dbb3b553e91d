import Ionicons from '@expo/vector-icons/Ionicons';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '../controls/Text';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

const closeLabel: Record<Language, string> = { ar: 'إغلاق', en: 'Close' };

type SheetHeaderProps = {
  title: string;
  /** Small text above the title, such as the kind of record, when the title is the record's name. */
  eyebrow?: string;
  language: Language;
  onClose: () => unknown;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  /** Draws the close button larger and without a background. */
  plain?: boolean;
  titleStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
};

/** Title and close button of a sheet. */
export function SheetHeader({
  title,
  eyebrow,
  language,
  onClose,
  busy = false,
  plain = false,
  titleStyle,
  style,
}: SheetHeaderProps) {
  const { theme } = useTheme();
  return (
    <View style={[styles.header, { borderColor: theme.cardBorder }, style]}>
      <View style={styles.texts}>
        {eyebrow && <Text style={[styles.eyebrow, { color: theme.textSecondary }]}>{eyebrow}</Text>}
        <Text role="heading" numberOfLines={3} style={[styles.title, { color: theme.text }, titleStyle]}>
          {title}
        </Text>
      </View>
      <ActionPressable
        label={closeLabel[language]}
        disabled={busy}
        onPress={onClose}
        style={[styles.close, !plain && { backgroundColor: theme.surfaceSecondary }]}
      >
        <Ionicons name="close" size={plain ? 24 : 21} color={theme.text} />
      </ActionPressable>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    paddingVertical: 12,
    borderBottomWidth: 1,
  },
  texts: { flex: 1 },
  eyebrow: { ...font.medium, fontSize: 12, lineHeight: 19 },
  title: { ...font.bold, fontSize: 21, lineHeight: 30 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
});
