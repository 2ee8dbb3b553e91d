/*
 * Builds one sentence out of plain text and two links, in the language of the app. The caller only
 * chooses how the sentence begins; both links stay the same and open their legal page through
 * openScreen.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

/**
 * The entries are pieces of one sentence and carry no spaces at their ends, so each must still
 * read well when joined: "By continuing, you acknowledge the" + "Privacy Policy" + "and" + "Terms
 * and Conditions".
 */
const copy = copyByLanguage({
  signIn: { ar: 'بالمتابعة، فإنك تقر بالاطلاع على', en: 'By continuing, you acknowledge the' },
  registration: {
    ar: 'بإنشاء حساب، فإنك تقر بالاطلاع على النسخة الحالية من',
    en: 'By creating an account, you acknowledge the current',
  },
  privacy: { ar: 'سياسة الخصوصية', en: 'Privacy Policy' },
  and: { ar: 'و', en: 'and' },
  terms: { ar: 'الشروط والأحكام', en: 'Terms and Conditions' },
});

/** The line under a sign-in or sign-up form that names what a person agrees to. */
export function AuthLegalLinks({ registration = false }: { registration?: boolean }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const texts = copy[language];
  const plain = [styles.text, { color: theme.textSecondary }];

  // The spaces between the pieces are added here, around the plain text, so that the underline of
  // a link covers its words only. The row wraps between pieces on a narrow screen.
  return (
    <View style={styles.row}>
      <Text style={plain}>{`${registration ? texts.registration : texts.signIn} `}</Text>
      <LegalLink label={texts.privacy} path="/legal/privacy-policy" />
      <Text style={plain}>{` ${texts.and} `}</Text>
      <LegalLink label={texts.terms} path="/legal/terms-and-conditions" />
    </View>
  );
}

/**
 * A line of text is 19 high; with 13 of slop above and below, a press counts over 19 + 26 = 45.
 */
function LegalLink({ label, path }: { label: string; path: string }) {
  const { theme } = useTheme();
  return (
    <ActionPressable role="link" label={label} hitSlop={13} onPress={() => openScreen(path)} style={styles.inLine}>
      <Text style={[styles.text, styles.link, { color: theme.tint }]}>{label}</Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  // As tall as its line; the slop around it makes it a full press target.
  inLine: { minWidth: 0, minHeight: 0 },
  text: { ...font.regular, fontSize: 11, lineHeight: 19 },
  link: { ...font.semibold, textDecorationLine: 'underline' },
});
