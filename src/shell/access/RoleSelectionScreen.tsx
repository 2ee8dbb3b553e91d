/*
 * Lets a signed-out user pick a portal and carries that choice to the sign-in screen as the role
 * parameter. A press on a card only stores the selection; Next then opens sign-in with it, while
 * the superadmin link goes there directly and ignores any selection. The toolbar changes language
 * and appearance on the spot, and both reach the rest of the screen through the language and theme
 * hooks. The footer stands outside the scrolling part, so Next stays in view however long the list
 * gets.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { NoltoHorizontalLogo } from '@/accounts/auth/NoltoHorizontalLogo';
import { haptics } from '@/platform/haptics';
import { StatusBar } from '@/platform/StatusBar';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeArrow } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { ThemePreferenceSelector } from '@/ui/theme/ThemePreferenceSelector';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useIsStoreTablet } from '../devices/useIsStoreTablet';
import { LanguageSwitch } from './LanguageSwitch';
import { PortalCard } from './PortalCard';
import { type PortalKey, portals } from './portals';

const copy = copyByLanguage({
  hint: { ar: 'اختر مساحتك، وابدأ مع نولتو.', en: 'Choose your space. Start with NOLTO.' },
  superadmin: { ar: 'دخول المشرف العام', en: 'Super Admin sign in' },
  tablet: { ar: 'تجهيز جهاز التاجر', en: 'Merchant device setup' },
  appearance: { ar: 'المظهر', en: 'Appearance' },
  appearanceTitle: { ar: 'مظهر التطبيق', en: 'App appearance' },
});

/** The first screen for a signed-out user: they choose the portal to sign in to. */
export function RoleSelectionScreen() {
  // LanguageSwitch gets setLanguage as it is. The new value comes back through this hook and
  // changes the copy, the portal texts and the arrow on Next in one render.
  const { language, t, setLanguage } = useI18n();
  const { theme, isDark } = useTheme();
  const insets = useSafeAreaInsets();
  // Null until a card is pressed, which keeps Next disabled. Holding a single key rather than a
  // flag per card means that at most one card can be checked.
  const [selected, setSelected] = useState<PortalKey | null>(null);
  const [appearanceOpen, setAppearanceOpen] = useState(false);
  const isTablet = useIsStoreTablet();
  const text = copy[language];
  // Shared by the toolbar buttons. It is built during render because its colours depend on the
  // theme, unlike the fixed sizes in the style sheet.
  const tool = [styles.tool, { backgroundColor: theme.surfaceSecondary, borderColor: theme.cardBorder }];

  // Pressing the chosen card again keeps it chosen: a selection can be changed but not taken back.
  function select(portal: PortalKey) {
    haptics.selection();
    setSelected(portal);
  }

  // Superadmin is accepted here although it is no portal key, since it has no card. The "(auth)"
  // group does not show in the address: choosing support opens /login?role=support.
  function signIn(role: PortalKey | 'superadmin') {
    openScreen({ pathname: '/(auth)/login', params: { role } });
  }

  // The screen pads itself by the safe-area insets. At the bottom the larger of the inset and 16
  // is used: an inset of 34 gives 34, and a device without one still gets 16. The check of
  // selected inside Next's onPress also narrows its type, as signIn does not take null.
  return (
    <View style={[styles.screen, { paddingTop: insets.top + 10, backgroundColor: theme.background }]}>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <View style={styles.toolbar}>
        <LanguageSwitch language={language} onChange={setLanguage} />
        <View style={styles.tools}>
          {/* On a tablet in kiosk mode, the network settings and the exit PIN are only on the setup screen. */}
          {isTablet && (
            <ActionPressable label={text.tablet} onPress={() => openScreen('/device-setup')} style={tool}>
              <Ionicons name="tablet-portrait-outline" size={22} color={theme.tint} />
            </ActionPressable>
          )}
          <ActionPressable label={text.appearance} onPress={() => setAppearanceOpen(true)} style={tool}>
            <Ionicons name={isDark ? 'moon-outline' : 'sunny-outline'} size={22} color={theme.tint} />
          </ActionPressable>
        </View>
      </View>

      <SteadyScroll showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <View style={styles.intro}>
          <NoltoHorizontalLogo compact framed={false} isDark={isDark} />
          <Text accessibilityRole="header" style={[styles.title, { color: theme.text }]}>
            {t('auth.selectRole')}
          </Text>
          <Text style={[styles.hint, { color: theme.textSecondary }]}>{text.hint}</Text>
        </View>
        <View accessibilityRole="radiogroup" style={styles.cards}>
          {portals.map((portal) => (
            <PortalCard
              key={portal.key}
              portal={portal}
              selected={portal.key === selected}
              onSelect={() => select(portal.key)}
            />
          ))}
        </View>
        <ActionPressable label={text.superadmin} onPress={() => signIn('superadmin')} style={styles.superadmin}>
          <Text style={[styles.superadminLabel, { color: theme.textSecondary }]}>{text.superadmin}</Text>
        </ActionPressable>
      </SteadyScroll>

      <View
        style={[
          styles.footer,
          { paddingBottom: Math.max(insets.bottom, 16), backgroundColor: theme.card, borderColor: theme.border },
        ]}
      >
        <View style={styles.column}>
          <Button
            label={t('common.next')}
            endIcon={localeArrow(language)}
            disabled={selected === null}
            onPress={() => selected && signIn(selected)}
          />
        </View>
      </View>

      <Sheet visible={appearanceOpen} title={text.appearanceTitle} onClose={() => setAppearanceOpen(false)}>
        <ThemePreferenceSelector />
      </Sheet>
    </View>
  );
}

/**
 * Width shared by the cards and the Next button so that their edges line up on wide screens. The
 * scrolling content adds 40 because its padding of 20 on each side lies inside its maximum width:
 * 600 less 40 leaves 560. The footer has its padding outside the column, so the column takes 560
 * as it is.
 */
const COLUMN_WIDTH = 560;

/**
 * In content, flexGrow together with centring places a short list in the middle of the free
 * height, while a longer one still grows and scrolls.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  toolbar: {
    paddingHorizontal: 20,
    paddingBottom: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
  },
  tools: { flexDirection: 'row', gap: 10 },
  tool: {
    width: 50,
    height: 50,
    borderWidth: 1,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
  },
  content: {
    flexGrow: 1,
    width: '100%',
    maxWidth: COLUMN_WIDTH + 40,
    alignSelf: 'center',
    justifyContent: 'center',
    paddingHorizontal: 20,
    paddingBottom: 8,
  },
  intro: { alignItems: 'center', paddingBottom: 20 },
  title: { ...font.bold, fontSize: 24, lineHeight: 38, textAlign: 'center' },
  hint: { ...font.regular, fontSize: 14, lineHeight: 24, textAlign: 'center' },
  cards: { gap: 10 },
  superadmin: { minHeight: 48, marginTop: 8, alignItems: 'center', justifyContent: 'center' },
  superadminLabel: { ...font.medium, fontSize: 14, lineHeight: 24, textAlign: 'center' },
  footer: { paddingTop: 12, paddingHorizontal: 20, borderTopWidth: 1, alignItems: 'center' },
  column: { width: '100%', maxWidth: COLUMN_WIDTH },
});
