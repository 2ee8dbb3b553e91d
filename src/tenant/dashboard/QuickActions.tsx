import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { DashboardSection } from './DashboardSection';
import { pickBadgeVariant } from './dashboard';
import { dashboardCopy } from './dashboard.copy';

type QuickAction = {
  icon: IconName;
  title: string;
  subtitle: string;
  route: string;
  tone?: string;
  /** How much waits there. */
  badge?: number;
};

type QuickActionsProps = {
  active: number | undefined;
  waiting: number | undefined;
  unread: number | undefined;
};

const ACCENT = '#8B5CF6';

export function QuickActions({ active, waiting, unread }: QuickActionsProps) {
  const { language } = useI18n();
  const copy = dashboardCopy[language];
  const { menu } = tenantMobileCopy(language);
  const actions: QuickAction[] = [
    { icon: 'receipt-outline', title: copy.orders, subtitle: copy.open, route: '/(tenant)/orders', badge: active },
    {
      ...{ icon: 'git-network-outline', title: menu.dispatch, subtitle: copy.dispatchQueue },
      ...{ route: '/(tenant)/dispatch', tone: baseColors.warning, badge: waiting || undefined },
    },
    { icon: 'navigate-outline', title: menu.liveMap, subtitle: copy.openAll, route: '/(tenant)/live-map' },
    {
      ...{ icon: 'notifications-outline', title: menu.notifications, subtitle: copy.openAll },
      ...{ route: '/(tenant)/notifications', badge: unread || undefined },
    },
    { icon: 'settings-outline', title: menu.settings, subtitle: copy.openAll, route: '/(tenant)/settings' },
  ];
  return (
    <DashboardSection title={copy.quickActions} note={copy.actionsOpenRealScreens}>
      <View style={styles.grid}>
        {actions.map((action) => (
          <ActionTile key={action.route} {...action} />
        ))}
      </View>
    </DashboardSection>
  );
}

function ActionTile({ icon, title, subtitle, route, tone = ACCENT, badge }: QuickAction) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <ActionPressable
      label={badge === undefined ? title : `${title}: ${badge}`}
      onPress={() => openScreen(route)}
      style={[styles.tile, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <View style={styles.head}>
        <View style={[styles.icon, { backgroundColor: `${tone}18` }]}>
          <Ionicons name={icon} size={21} color={tone} />
        </View>
        {badge !== undefined && <Badge label={String(badge)} variant={pickBadgeVariant(badge)} />}
      </View>
      <Text style={[styles.title, localeText(language), { color: theme.text }]}>{title}</Text>
      <Text style={[styles.subtitle, localeText(language), { color: theme.textSecondary }]}>{subtitle}</Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  tile: { flexGrow: 1, flexShrink: 1, flexBasis: 130, gap: 4, padding: 16, borderWidth: 1, borderRadius: 22 },
  head: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', marginBottom: 6 },
  icon: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  title: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  subtitle: { ...font.regular, fontSize: 12, lineHeight: 19 },
});
