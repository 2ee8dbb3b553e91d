/*
 * Puts a back button beside the title and subtitle of a ratings page, with text styles that follow
 * the language and, on request, the merchant's look.
 */
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import type { ColorScheme } from '@/ui/theme/palettes';
import { BackButton } from '@/ui/widgets/BackButton';
import { merchantPresentation } from '@/ui/widgets/pagePresentation';

type RatingsHeadingProps = {
  title: string;
  subtitle: string;
  language: Language;
  theme: ColorScheme;
  commerce: boolean;
};

/**
 * Later styles win. The merchant's title style therefore overrides the default size, and the
 * theme's colour comes last to hold in both looks. Without `commerce` the list contains `false`,
 * which React Native skips.
 */
export function RatingsHeading({ title, subtitle, language, theme, commerce }: RatingsHeadingProps) {
  return (
    <View style={styles.row}>
      <BackButton style={merchantPresentation.iconButton} />
      <View style={styles.texts}>
        <Text
          role="heading"
          style={[
            localeText(language),
            styles.title,
            commerce && merchantPresentation.pageTitle,
            { color: theme.text },
          ]}
        >
          {title}
        </Text>
        <Text style={[localeText(language), styles.subtitle, { color: theme.textSecondary }]}>{subtitle}</Text>
      </View>
    </View>
  );
}

/**
 * `flex: 1` gives the texts the width that the button leaves, so a long title wraps instead of
 * running past the edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  texts: { flex: 1, gap: 2 },
  title: { ...font.bold, fontSize: 24, lineHeight: 36 },
  subtitle: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
