/*
 * Draws the update card in two forms, chosen by whether onLater is given: a required update on an
 * opaque screen, or an optional one on a translucent layer that lets the app show through. Titles,
 * message and notes come from the policy in the user's language, while the labels around them come
 * from the local copy table. The component keeps no state of its own: opening the store, its
 * failure and putting the update off all belong to the caller, which passes them in as props.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import { FadeIn } from '@/platform/FadeIn';
import { StatusBar } from '@/platform/StatusBar';
import { Text } from '@/ui/controls/Text';
import { mobileV2Palette } from '@/ui/kits/v2/palette';
import { v2ButtonLook } from '@/ui/kits/v2/V2Button';
import { copyByLanguage } from '@/ui/language/copyTable';
import { inOwnDirection } from '@/ui/locale/locale';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { commerceDark, commerceLight } from '@/ui/theme/palettes';
import { useThemePreference } from '@/ui/theme/themePreference';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { ChooseNetwork } from '../devices/ChooseNetwork';
import type { ReleasePolicy } from './releasePolicy';

/**
 * The version label ends in a colon and a space because the version name is printed directly after
 * it, as in "New version: 1.2.0".
 */
const copy = copyByLanguage({
  required: { ar: 'التحديث مطلوب', en: 'Update required' },
  optional: { ar: 'تجربة أفضل بانتظارك', en: 'An improved experience awaits' },
  version: { ar: 'الإصدار الجديد: ', en: 'New version: ' },
  notes: { ar: 'ما الجديد', en: "What's New" },
  storeError: {
    ar: 'تعذّر فتح Google Play. تأكد من توفر المتجر ثم أعد المحاولة.',
    en: 'Could not open Google Play. Check that the store is available and try again.',
  },
  update: { ar: 'التحديث الآن', en: 'Update Now' },
  later: { ar: 'لاحقًا', en: 'Later' },
  footer: {
    ar: 'ستنتقل إلى Google Play لتثبيت تحديث NOLTO Devid الرسمي بأمان.',
    en: "You'll be redirected to Google Play to securely install the official NOLTO Devid update.",
  },
});

/**
 * Must stay a six-digit hex colour: the badge appends 18 to it for its background, which gives
 * #1677F218, the same blue at about 9 percent opacity (24 of 255).
 */
const ACCENT = '#1677F2';
/**
 * Shared by the update button and the network button, so that both keep the same height and
 * corners.
 */
const buttonFrame = { minHeight: 52, borderRadius: 16 };

type ReleasePromptProps = {
  policy: ReleasePolicy;
  language: Language;
  /**
   * Shows the alert above the update button. The button stays in place, so the user can try again.
   */
  storeError: boolean;
  /**
   * While ActionPressable reports that it is busy, a spinner replaces the icon and the label of
   * the button.
   */
  onUpdate: () => Promise<void>;
  /** Puts the update off. Without it the update is required, and the prompt fills the screen. */
  onLater?: () => void;
};

/**
 * The presence of onLater decides everything that differs between the forms: the test ID, the
 * background, the badge, and the last button. A required update offers the choice of a network
 * instead of "Later", because a device without a connection could otherwise not get past this
 * screen.
 */
export function ReleasePrompt({ policy, language, storeError, onUpdate, onLater }: ReleasePromptProps) {
  // Any preference other than 'dark' gives the light palette.
  const isDark = useThemePreference().themePreference === 'dark';
  const palette = isDark ? commerceDark : commerceLight;
  // The insets are added to a margin of 12, so the card stays clear of the system bars: a top
  // inset of 24 gives a padding of 36.
  const { top, bottom } = useSafeAreaInsets();
  const { width, height } = useWindowDimensions();
  // Follows a rotation, because useWindowDimensions renders again when the window changes.
  // Landscape has little height, so the icon shrinks from 68 to 48 and the top padding from 26 to
  // 18, which leaves 28 more for the text. A square window counts as portrait.
  const isLandscape = width > height;
  const text = copy[language];
  // Both arrays must keep the order title, message, notes, since they are taken apart by position.
  // Notes that are an empty string leave out their whole section, heading included.
  const [title, message, notes] =
    language === 'ar'
      ? [policy.titleAr, policy.messageAr, policy.releaseNotesAr]
      : [policy.titleEn, policy.messageEn, policy.releaseNotesEn];
  // Built during rendering because the colour depends on the theme. The message and the notes
  // share it, while the store alert combines the same text style with its own red.
  const plain = [styles.text, { color: palette.textSecondary }];

  return (
    <View
      testID={onLater ? 'release:optional' : 'release:required'}
      style={[styles.screen, { backgroundColor: onLater ? 'rgba(2,11,22,0.72)' : palette.background }]}
    >
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <FadeIn duration={240}>
        <View style={[styles.place, { paddingTop: top + 12, paddingBottom: bottom + 12 }]}>
          <View style={[styles.card, { backgroundColor: palette.surface, borderColor: palette.border }]}>
            <SteadyScroll
              alwaysBounceVertical={false}
              style={styles.scroll}
              contentContainerStyle={[styles.content, { paddingTop: isLandscape ? 18 : 26 }]}
            >
              <Image
                source={require('../../../assets/icon.png')}
                aria-label="NOLTO Devid"
                style={isLandscape ? styles.smallIcon : styles.icon}
              />
              <Text style={[styles.wordmark, { color: palette.text }]}>NOLTO Devid</Text>
              <View style={styles.badge}>
                <Ionicons name={onLater ? 'sparkles' : 'shield-checkmark'} size={16} color={ACCENT} />
                <Text style={styles.badgeText}>{onLater ? text.optional : text.required}</Text>
              </View>
              <Text role="heading" style={[styles.title, { color: palette.text }]}>
                {title}
              </Text>
              <Text style={plain}>{message}</Text>
              <Text style={styles.version}>
                {text.version}
                {inOwnDirection(policy.latestVersionName)}
              </Text>
              {notes !== '' && (
                <View
                  style={[styles.notes, { backgroundColor: palette.surfaceSecondary, borderColor: palette.border }]}
                >
                  <Text style={[styles.notesTitle, { color: palette.text }]}>{text.notes}</Text>
                  <Text style={plain}>{notes}</Text>
                </View>
              )}
              {storeError && (
                <Text role="alert" style={[styles.text, { color: isDark ? '#FF9FB2' : '#B42332' }]}>
                  {text.storeError}
                </Text>
              )}
              <ActionPressable
                testID="release:update"
                label={text.update}
                onPress={onUpdate}
                style={styles.update}
                blockedStyle={styles.pressed}
                pressedStyle={styles.pressed}
              >
                {({ busy }) =>
                  busy ? (
                    <ActivityIndicator color="#FFFFFF" />
                  ) : (
                    <>
                      <Ionicons name="download-outline" size={20} color="#FFFFFF" />
                      <Text style={styles.updateText}>{text.update}</Text>
                    </>
                  )
                }
              </ActionPressable>
              {!onLater && (
                <ChooseNetwork look={{ ...v2ButtonLook(mobileV2Palette(isDark, palette)), frame: buttonFrame }} />
              )}
              {onLater && (
                <ActionPressable testID="release:later" label={text.later} onPress={onLater} style={styles.later}>
                  <Text style={[styles.laterText, { color: palette.textSecondary }]}>{text.later}</Text>
                </ActionPressable>
              )}
              <Text style={[styles.footer, { color: palette.textSecondary }]}>{text.footer}</Text>
            </SteadyScroll>
          </View>
        </View>
      </FadeIn>
    </View>
  );
}

/**
 * The card is as high as its content until it reaches the height left between the insets; from
 * there the content scrolls. This needs flexGrow 0 on the scroll view, which would otherwise
 * stretch, together with maxHeight on the card. Its width is capped at 560: a window 360 wide
 * leaves 328 after the side paddings of 16, and one 800 wide leaves 768, of which the card takes
 * 560. The hidden overflow clips scrolled content at the round corners.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  place: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 16 },
  card: { width: '100%', maxWidth: 560, maxHeight: '100%', borderWidth: 1, borderRadius: 26, overflow: 'hidden' },
  scroll: { flexGrow: 0 },
  content: { gap: 12, paddingHorizontal: 22, paddingBottom: 20 },
  icon: { alignSelf: 'center', width: 68, height: 68, borderRadius: 18 },
  smallIcon: { alignSelf: 'center', width: 48, height: 48, borderRadius: 13 },
  wordmark: { ...font.bold, fontSize: 17, lineHeight: 26, textAlign: 'center' },
  badge: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 999,
    backgroundColor: `${ACCENT}18`,
  },
  badgeText: { flexShrink: 1, ...font.semibold, color: ACCENT, fontSize: 13, lineHeight: 21 },
  title: { ...font.bold, fontSize: 22, lineHeight: 35 },
  text: { ...font.regular, fontSize: 15, lineHeight: 25 },
  version: { ...font.semibold, color: ACCENT, fontSize: 14, lineHeight: 23 },
  notes: { gap: 6, padding: 14, borderWidth: 1, borderRadius: 16 },
  notesTitle: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  update: {
    ...buttonFrame,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    marginTop: 6,
    backgroundColor: ACCENT,
  },
  updateText: { flexShrink: 1, ...font.semibold, color: '#FFFFFF', fontSize: 16, lineHeight: 26 },
  pressed: { opacity: 0.75 },
  later: { alignItems: 'center', justifyContent: 'center' },
  laterText: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  footer: { ...font.regular, fontSize: 12, lineHeight: 20, textAlign: 'center' },
});
