/*
 * Draws the top of an offers screen: a title row with a refresh button, then a coloured banner
 * with two lines of text and an icon. The texts come from the shared offers copy in the current
 * language, and a press on the button goes straight to the caller's `onRefresh`.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { RefreshButton } from '@/ui/widgets/RefreshButton';
import { customerOffersCopy } from './offers.copy';

/**
 * The `unknown` result lets a caller pass a function that returns a promise as well as one that
 * returns nothing.
 */
export function OffersHeading({ onRefresh }: { onRefresh: () => unknown }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = customerOffersCopy(language);
  // A fragment, so the title row and the banner become separate children of the caller's layout,
  // which has to provide the gap between them.
  return (
    <>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text role="heading" style={[styles.title, { color: theme.text }]}>
            {copy.title}
          </Text>
          <View style={[styles.accent, { backgroundColor: theme.tint }]} />
        </View>
        <RefreshButton label={copy.refresh} onPress={onRefresh} />
      </View>
      <View style={styles.hero}>
        <View style={styles.texts}>
          <Text style={styles.eyebrow}>{copy.eyebrow}</Text>
          <Text style={styles.subtitle}>{copy.subtitle}</Text>
        </View>
        <View style={styles.seal}>
          <Ionicons name="pricetags-outline" size={26} color={commerceBrand.onPrimary} />
        </View>
      </View>
    </>
  );
}

/**
 * The banner's colours are fixed here and do not follow the theme, unlike the title and its
 * accent. Text added to the banner needs a colour that reads on `commerceBrand.secondary`.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 28, lineHeight: 43 },
  accent: { width: 34, height: 4, borderRadius: borderRadius.full },
  hero: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    padding: spacing.xl,
    borderRadius: borderRadius.xl,
    backgroundColor: commerceBrand.secondary,
  },
  eyebrow: { ...font.semibold, color: '#9CC5FF', fontSize: 12, lineHeight: 20 },
  subtitle: { ...font.bold, marginTop: spacing.xs, color: commerceBrand.onPrimary, fontSize: 20, lineHeight: 32 },
  seal: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.md,
    backgroundColor: commerceBrand.primary,
  },
});
