import Ionicons from '@expo/vector-icons/Ionicons';
import { useRouter } from 'expo-router';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import type { AccountStatus, MobileRole } from '@/core/session/record';
import { StatusBar } from '@/platform/StatusBar';
import { confirmPremiumLogout, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { GateButton } from './GateButton';
import { portals } from './portals';

type HomeCopy = {
  workspaces: Record<MobileRole, string>;
  signedInAs: string;
  statuses: Record<Exclude<AccountStatus, 'ACTIVE'>, string>;
  rejected: string;
  refresh: string;
  unchanged: string;
  signOut: string;
};

const copy: Record<Language, HomeCopy> = {
  ar: {
    workspaces: {
      customer: 'مساحة العميل',
      driver: 'مساحة السائق',
      merchant: 'مساحة التاجر',
      tenant: 'مساحة المستأجر',
      support: 'مساحة الدعم',
      superadmin: 'مساحة المشرف العام',
    },
    signedInAs: 'الحساب الحالي',
    statuses: { PENDING: 'قيد المراجعة', REJECTED: 'مرفوض', SUSPENDED: 'موقوف' },
    rejected: 'لم تتم الموافقة على طلبك.',
    refresh: 'تحديث الحالة',
    unchanged: 'لم تتغيّر حالة طلبك بعد.',
    signOut: 'تسجيل الخروج',
  },
  en: {
    workspaces: {
      customer: 'Customer workspace',
      driver: 'Driver workspace',
      merchant: 'Merchant workspace',
      tenant: 'Tenant workspace',
      support: 'Support workspace',
      superadmin: 'Super Admin workspace',
    },
    signedInAs: 'Signed in as',
    statuses: { PENDING: 'Under review', REJECTED: 'Rejected', SUSPENDED: 'Suspended' },
    rejected: 'Your application was not approved.',
    refresh: 'Refresh status',
    unchanged: 'Your application status has not changed yet.',
    signOut: 'Sign out',
  },
};

/** A workspace's first screen in its plainest form: who is signed in, and the way out. */
export function WorkspaceHome({ role }: { role?: MobileRole }) {
  const { user, refreshProfile, logout } = useAuth();
  const { language, t } = useI18n();
  const { theme, isDark } = useTheme();
  const insets = useSafeAreaInsets();
  const router = useRouter();
  const text = copy[language];
  const workspace = role ?? user?.role;

  async function refreshStatus() {
    // Without a verdict of the server the route guard takes over, so there is nothing to say about a failure here.
    const session = await refreshProfile().catch(() => null);
    if (session?.applicationOnly) premiumToast(text.unchanged, 'info');
  }

  async function signOut() {
    // The device is signed out even when the server could not be told.
    await logout().catch(() => undefined);
    router.replace('/(auth)/role-select');
  }

  return (
    <View style={[styles.screen, { backgroundColor: theme.background }]}>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <ScrollView
        contentContainerStyle={[styles.content, { paddingTop: insets.top + 24, paddingBottom: insets.bottom + 24 }]}
      >
        {workspace && <WorkspaceTitle role={workspace} title={text.workspaces[workspace]} />}
        {user?.applicationOnly && (
          <View>
            <Text style={[styles.title, styles.centred, { color: theme.text }]}>
              {user.accountStatus === 'PENDING' ? t('auth.pendingApproval') : text.rejected}
            </Text>
            {user.accountStatus === 'PENDING' && (
              <Text style={[styles.body, styles.centred, { color: theme.textSecondary }]}>{t('auth.pendingDesc')}</Text>
            )}
          </View>
        )}
        {user && (
          <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
            <Text style={[styles.small, localeText(language), { color: theme.textSecondary }]}>{text.signedInAs}</Text>
            <Text style={[styles.title, localeText(language), { color: theme.text }]}>{user.name}</Text>
            <Text style={[styles.body, localeText(language), { color: theme.textSecondary }]}>{user.email}</Text>
            {user.accountStatus !== 'ACTIVE' && (
              <View style={[styles.status, { backgroundColor: theme.surfaceSecondary }]}>
                <Text style={[styles.small, { color: theme.text }]}>{text.statuses[user.accountStatus]}</Text>
              </View>
            )}
          </View>
        )}
        <View style={styles.actions}>
          {user?.applicationOnly && <GateButton label={text.refresh} onPress={refreshStatus} />}
          <GateButton label={text.signOut} plain onPress={() => confirmPremiumLogout(signOut)} />
        </View>
      </ScrollView>
    </View>
  );
}

function WorkspaceTitle({ role, title }: { role: MobileRole; title: string }) {
  const { theme } = useTheme();
  const portal = portals.find(({ key }) => key === role);
  const color = portal?.color ?? theme.tint;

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

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 520,
    alignSelf: 'center',
    justifyContent: 'center',
    paddingHorizontal: 20,
    gap: 24,
  },
  workspace: { alignItems: 'center', gap: 16 },
  tile: { width: 76, height: 76, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  heading: { ...font.bold, fontSize: 26, lineHeight: 42 },
  centred: { textAlign: 'center' },
  title: { ...font.semibold, fontSize: 18, lineHeight: 30 },
  body: { ...font.regular, fontSize: 15, lineHeight: 26 },
  small: { ...font.medium, fontSize: 13, lineHeight: 22 },
  card: { padding: 20, borderWidth: 1, borderRadius: 20 },
  status: { alignSelf: 'flex-start', marginTop: 12, paddingHorizontal: 12, paddingVertical: 4, borderRadius: 16 },
  actions: { gap: 12 },
});
