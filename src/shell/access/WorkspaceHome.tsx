/*
 * Shows the workspace's title and icon, a notification bell, the signed-in account and a sign-out
 * button on one centred page. The role passed in selects the title, the icon and the bell's
 * notifications, whereas the name and email come from the session. The two are not compared here,
 * so the caller must pass the role that fits the user.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { NotificationBell } from '@/notifications/NotificationBell';
import { StatusBar } from '@/platform/StatusBar';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { confirmPremiumLogout } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { portals } from './portals';

const workspaces = copyByLanguage({
  support: { ar: 'مساحة الدعم', en: 'Support workspace' },
});
/**
 * Taken from the table above, so the roles this screen accepts are exactly those with a title. An
 * entry added there widens the type by itself.
 */
type Role = keyof typeof workspaces.ar;

const copy = copyByLanguage({
  signedInAs: { ar: 'الحساب الحالي', en: 'Signed in as' },
  signOut: { ar: 'تسجيل الخروج', en: 'Sign out' },
});

/** A workspace's first screen in its plainest form: who is signed in, and the way out. */
export function WorkspaceHome({ role }: { role: Role }) {
  // The user can be missing, in which case the account card is left out and the rest of the page
  // still renders. The logout function is handed to the confirmation dialog and not called here.
  const { user, logout } = useAuth();
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const text = copy[language];

  return (
    <Page width="form">
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <View style={styles.content}>
        <View style={styles.bell}>
          <NotificationBell role={role} />
        </View>
        <WorkspaceTitle role={role} title={workspaces[language][role]} />
        {user && (
          <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
            <Text style={[styles.small, localeText(language), { color: theme.textSecondary }]}>{text.signedInAs}</Text>
            <Text style={[styles.title, localeText(language), { color: theme.text }]}>{user.name}</Text>
            <Text style={[styles.body, localeText(language), { color: theme.textSecondary }]}>{user.email}</Text>
          </View>
        )}
        <Button label={text.signOut} kind="secondary" onPress={() => confirmPremiumLogout(logout)} />
      </View>
    </Page>
  );
}

/**
 * Draws the heading with the icon and colour that the role's card has on the role selection
 * screen, so that a workspace looks the same in both places.
 */
function WorkspaceTitle({ role, title }: { role: Role; title: string }) {
  const { theme } = useTheme();
  // For support this finds the headset icon and its colour. A role without a portal gets the
  // shield icon and the theme's tint instead.
  const portal = portals.find(({ key }) => key === role);
  const color = portal?.color ?? theme.tint;

  // The tile adds two hex digits of opacity to the colour, so the portal's colour and the fallback
  // tint must both be written as # and six digits.
  return (
    <View style={styles.workspace}>
      <View style={[styles.tile, { backgroundColor: `${color}15` }]}>
        <Ionicons name={portal?.icon ?? 'shield-checkmark-outline'} size={36} color={color} />
      </View>
      <Text accessibilityRole="header" style={[styles.heading, styles.centred, { color: theme.text }]}>
        {title}
      </Text>
    </View>
  );
}

/**
 * The content grows to the height of the page, which is what lets its centring take effect on a
 * tall screen.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, justifyContent: 'center', gap: 24 },
  bell: { alignItems: 'flex-end' },
  workspace: { alignItems: 'center', gap: 16 },
  tile: { width: 76, height: 76, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  heading: { ...font.bold, fontSize: 26, lineHeight: 42 },
  centred: { textAlign: 'center' },
  title: { ...font.semibold, fontSize: 18, lineHeight: 30 },
  body: { ...font.regular, fontSize: 15, lineHeight: 26 },
  small: { ...font.medium, fontSize: 13, lineHeight: 22 },
  card: { padding: 20, borderWidth: 1, borderRadius: 20 },
});
