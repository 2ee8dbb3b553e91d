/*
 * Draws the bar above a list of stores, with a back button, the title of the collection and the
 * number of stores below it.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { BackButton } from '@/ui/widgets/BackButton';

type CollectionBarProps = {
  title: string;
  /** Number of listed stores. Undefined until they have been read. */
  count: number | undefined;
};

/**
 * An undefined `count` is shown as a dash, while 0 is printed as a number, so a list still being
 * read does not look empty. The count is a polite live region, so that Android's screen reader can
 * announce a new number without interrupting.
 */
export function CollectionBar({ title, count }: CollectionBarProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={styles.bar}>
      <BackButton glyph="chevron" style={styles.back} />
      <View style={styles.texts}>
        <Text role="heading" numberOfLines={2} style={[styles.title, { color: theme.text }]}>
          {title}
        </Text>
        <Text accessibilityLiveRegion="polite" style={[styles.count, { color: theme.textSecondary }]}>
          {count === undefined ? '–' : formatCount(count, language)}
        </Text>
      </View>
      <View style={styles.counterweight} />
    </View>
  );
}

/**
 * `texts` takes the width left between two columns of 44, so `back` and `counterweight` have to
 * change together. The radius of 22 is half of 44 and makes the button round.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
  },
  back: { width: 44, height: 44, borderRadius: 22 },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 18, lineHeight: 28, textAlign: 'center' },
  count: { ...font.regular, fontSize: 13, lineHeight: 21, textAlign: 'center' },
  /** As wide as the back button, so that the title stands in the middle. */
  counterweight: { width: 44 },
});
