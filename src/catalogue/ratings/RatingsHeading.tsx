import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import type { Language } from '@/core/market';
import { localeText } from '@/ui/locale/locale';
import { leaveScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import type { ColorScheme } from '@/ui/theme/palettes';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { merchantPresentation } from '@/ui/widgets/pagePresentation';
import { ratingsCopy } from './ratings.copy';

type RatingsHeadingProps = {
  title: string;
  subtitle: string;
  language: Language;
  theme: ColorScheme;
  commerce: boolean;
};

export function RatingsHeading({ title, subtitle, language, theme, commerce }: RatingsHeadingProps) {
  const back = [styles.back, commerce && merchantPresentation.iconButton];
  return (
    <View style={styles.row}>
      <ActionPressable
        label={ratingsCopy[language].back}
        onPress={() => leaveScreen()}
        style={[back, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
      >
        <Ionicons name={language === 'ar' ? 'arrow-forward' : 'arrow-back'} size={21} color={theme.text} />
      </ActionPressable>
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

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  back: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 22,
  },
  texts: { flex: 1, gap: 2 },
  title: { ...font.bold, fontSize: 24, lineHeight: 36 },
  subtitle: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
