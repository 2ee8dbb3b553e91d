import { useRouter } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Language } from '@/core/market';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

type Texts = { signIn: string; registration: string; privacy: string; and: string; terms: string };

const copy: Record<Language, Texts> = {
  ar: {
    signIn: 'بالمتابعة، فإنك تقر بالاطلاع على',
    registration: 'بإنشاء حساب، فإنك تقر بالاطلاع على النسخة الحالية من',
    privacy: 'سياسة الخصوصية',
    and: 'و',
    terms: 'الشروط والأحكام',
  },
  en: {
    signIn: 'By continuing, you acknowledge the',
    registration: 'By creating an account, you acknowledge the current',
    privacy: 'Privacy Policy',
    and: 'and',
    terms: 'Terms and Conditions',
  },
};

/** The line under a sign-in or sign-up form that names what a person agrees to. */
export function AuthLegalLinks({ registration = false }: { registration?: boolean }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const texts = copy[language];
  const plain = [styles.text, localeText(language), { color: theme.textSecondary }];

  return (
    <View style={styles.row}>
      <Text style={plain}>{`${registration ? texts.registration : texts.signIn} `}</Text>
      <LegalLink label={texts.privacy} path="/legal/privacy-policy" />
      <Text style={plain}>{` ${texts.and} `}</Text>
      <LegalLink label={texts.terms} path="/legal/terms-and-conditions" />
    </View>
  );
}

function LegalLink({ label, path }: { label: string; path: string }) {
  const router = useRouter();
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Pressable accessibilityRole="link" hitSlop={8} onPress={() => router.push(path)}>
      <Text style={[styles.text, styles.link, localeText(language), { color: theme.tint }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  text: { ...font.regular, fontSize: 11, lineHeight: 19 },
  link: { ...font.semibold, textDecorationLine: 'underline' },
});
