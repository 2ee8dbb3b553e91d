/*
 * Shows the hub from which people reach the legal documents, the data of their account and
 * support. A fixed table lists the cards, and some of its paths are worked out from the session,
 * so one card can lead different people to different screens. Those who may delete their account
 * get a further card for it. Texts follow the chosen language and colours the theme.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { type MobileSession, supportLoginDestination } from '@/core/session/record';
import { appVersion } from '@/platform/appVersion';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { borderRadius, fontSize, shadows, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { mayDeleteAccount } from '../deletion/deletion';
import { deletionCopy } from '../deletion/deletion.copy';
import { legalCentreCopy } from './legalCentre.copy';

/**
 * `title` and `hint` are keys into the copy, not texts, and `as const` keeps them narrow enough to
 * index it. A `path` is either an address or a function of the user. The two functions may stand
 * further down, since function declarations are hoisted.
 */
const cards = [
  { icon: 'sparkles-outline', title: 'about', hint: 'aboutHint', path: '/legal/about' },
  { icon: 'shield-checkmark-outline', title: 'privacy', hint: 'privacyHint', path: '/legal/privacy-policy' },
  { icon: 'document-text-outline', title: 'terms', hint: 'termsHint', path: '/legal/terms-and-conditions' },
  { icon: 'server-outline', title: 'account', hint: 'accountHint', path: accountRoute },
  { icon: 'headset-outline', title: 'support', hint: 'supportHint', path: supportRoute },
] as const;

/**
 * Shared by the account card and the red card, which therefore open the same screen.
 */
const DELETION = '/legal/delete-account';

/** Whose account the platform keeps, or who has none, reads what becomes of personal data. */
function accountRoute(user: MobileSession | null) {
  // The same test decides whether the red card appears. Whoever passes it has two ways to
  // deletion, and for everybody else the account card opens the same policy as the privacy card.
  return mayDeleteAccount(user) ? DELETION : '/legal/privacy-policy';
}

/** A visitor signs in first. The support's portal takes every account, and leads each to its own support. */
function supportRoute(user: MobileSession | null) {
  // The destination depends on the account: a driver comes to driver support, a support agent to
  // the support cases.
  return user ? supportLoginDestination(user) : '/(auth)/login?role=support';
}

/**
 * Works for visitors too: `user` is then null, and both path functions accept that.
 */
export function LegalAndInfoScreen() {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const copy = legalCentreCopy[language];
  const { user } = useAuth();

  // A path function runs when its card is pressed, with the user of the latest render, so the
  // cards lead elsewhere after somebody signs in without the table changing.
  return (
    <Page title={copy.hubTitle}>
      <Hero />
      {cards.map(({ icon, title, hint, path }) => (
        <HubCard
          key={title}
          icon={icon}
          title={copy[title]}
          hint={copy[hint]}
          onPress={() => openScreen(typeof path === 'string' ? path : path(user))}
        />
      ))}
      {mayDeleteAccount(user) && (
        <HubCard
          icon="trash-outline"
          title={deletionCopy[language].title}
          hint={deletionCopy[language].subtitle}
          color={colors.error}
          onPress={() => openScreen(DELETION)}
        />
      )}
      <Text style={[styles.version, { color: theme.textSecondary }]}>{`${copy.version} ${appVersion ?? '1.0.2'}`}</Text>
    </Page>
  );
}

/**
 * The shadow is left out in dark mode, where the border alone sets the box apart. The ground of
 * the icon is the tint with two hex digits added for opacity: 18 is 24 of 255, about 9 percent.
 * This needs a tint written as six hex digits; a named or rgb colour would not survive the
 * addition.
 */
function Hero() {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const copy = legalCentreCopy[language];
  return (
    <View style={[styles.hero, !isDark && shadows.sm, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <View style={[styles.heroIcon, { backgroundColor: `${theme.tint}18` }]}>
        <Ionicons name="shield-checkmark" size={30} color={theme.tint} />
      </View>
      <Text accessibilityRole="header" style={[styles.heroTitle, { color: theme.text }]}>
        {copy.hubTitle}
      </Text>
      <Text style={[styles.heroText, { color: theme.textSecondary }]}>{copy.hubSubtitle}</Text>
    </View>
  );
}

/**
 * The texts arrive already translated, so a card needs the language just for its arrow.
 */
type HubCardProps = {
  icon: IconName;
  title: string;
  hint: string;
  /** For cards that lead to something destructive. */
  color?: string;
  onPress: () => void;
};

/**
 * One pressable row with icon, texts and arrow. `color` replaces the tint of the icon and the
 * colour of the title together, while hint and arrow stay muted. The hint is also passed on as the
 * accessibility hint, so screen readers can offer it apart from the title.
 */
function HubCard({ icon, title, hint, color, onPress }: HubCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <ActionPressable
      label={title}
      accessibilityHint={hint}
      onPress={onPress}
      style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
      pressedStyle={{ backgroundColor: theme.surfaceSecondary }}
    >
      <View style={[styles.cardIcon, { backgroundColor: theme.surfaceSecondary }]}>
        <Ionicons name={icon} size={22} color={color ?? theme.tint} />
      </View>
      <View style={styles.cardTexts}>
        <Text style={[styles.cardTitle, { color: color ?? theme.text }]}>{title}</Text>
        <Text style={[styles.cardHint, { color: theme.textSecondary }]}>{hint}</Text>
      </View>
      <Ionicons name={localeChevron(language)} size={20} color={theme.textTertiary} />
    </ActionPressable>
  );
}

/**
 * Cards have a minimum height rather than a fixed one, so they grow when a hint wraps. `cardTexts`
 * takes the width left between icon and arrow, which makes long texts wrap instead of pushing the
 * arrow out. Colours are added during rendering, as these styles are built once and the theme can
 * change.
 */
const styles = StyleSheet.create({
  hero: { gap: spacing.sm, padding: spacing.xl, borderWidth: 1, borderRadius: borderRadius.xl },
  heroIcon: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 56,
    height: 56,
    marginBottom: spacing.xs,
    borderRadius: borderRadius.lg,
  },
  heroTitle: { ...font.bold, fontSize: fontSize.xxl, lineHeight: 36 },
  heroText: { ...font.regular, fontSize: fontSize.md, lineHeight: 24 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 76,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  cardIcon: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44, borderRadius: borderRadius.md },
  cardTexts: { flex: 1 },
  cardTitle: { ...font.semibold, fontSize: fontSize.md, lineHeight: 24 },
  cardHint: { ...font.regular, fontSize: fontSize.sm, lineHeight: 21 },
  version: {
    paddingVertical: spacing.sm,
    ...font.regular,
    fontSize: fontSize.sm,
    lineHeight: 21,
    textAlign: 'center',
  },
});
