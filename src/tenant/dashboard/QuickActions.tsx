/*
 * Builds the grid of tiles that lead to the screens of the console. A list of plain records is put
 * together from the translated texts, the user's rights and a Workload passed in by the caller,
 * and one tile component draws each record and opens its route on a press. The counts are not
 * fetched or calculated here, so the tiles agree with whatever else the caller derives from the
 * same workload. A record's place in the list is its place in the grid.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { mayCreateMerchants } from '../partners/partners';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { DashboardSection } from './DashboardSection';
import { pickBadgeVariant } from './dashboard';
import { dashboardCopy } from './dashboard.copy';
import { currentPeriodNames } from './ranges';
import type { Workload } from './workload';

/**
 * One tile as data. To add a tile, add a record; the drawing needs no change.
 */
type DashboardQuickAction = {
  icon: IconName;
  title: string;
  subtitle: string;
  /**
   * The target of the press and also the React key of the tile, so no two records may share a
   * route.
   */
  route: string;
  /**
   * A colour in the form #RRGGBB, because the tile appends two more digits to it for transparency.
   * Without a tone the tile uses ACCENT.
   */
  tone?: string;
  /** The number of records there, or of those that wait for an action. */
  badge?: number | string;
};

const { warning, info, success } = baseColors;
const ACCENT = '#8B5CF6';
const ORANGE = '#F97316';

/** Links to all areas of the console. */
export function QuickActions({ workload }: { workload: Workload }) {
  const { user } = useAuth();
  const { language } = useI18n();
  const copy = dashboardCopy[language];
  const { menu } = tenantMobileCopy(language);
  const { active, waiting, merchants, drivers, customers, support, unread, merchantRequests, driverRequests } =
    workload;

  // These names depend on the language only, not on the range chosen on the dashboard. They tell
  // the reader which period a count covers, since that can differ from the range selected further
  // up.
  const periods = currentPeriodNames(language);

  // Kept apart from the list because it is the one tile that depends on the user's rights. It
  // carries no badge, as there is nothing to count.
  const createMerchant: DashboardQuickAction = {
    icon: 'add-circle-outline',
    title: copy.createMerchant,
    subtitle: copy.createMerchantNote,
    route: '/(tenant)/merchants/create',
  };
  // Two rules for badges meet here. Orders, merchants, drivers and customers pass their count on
  // as it is, so a 0 remains visible. The dispatch queue, support and notifications use "||
  // undefined", so a 0 removes the badge: 3 waiting orders give a badge "3", none give no badge. A
  // text such as "?" for an unknown number is truthy and stays. The two request tiles take both
  // note and badge ready-made from the workload.
  const actions: DashboardQuickAction[] = [
    ...(mayCreateMerchants(user) ? [createMerchant] : []),
    {
      icon: 'receipt-outline',
      title: copy.orders,
      subtitle: `${copy.activeOrders} · ${periods.orders}`,
      route: '/(tenant)/orders',
      badge: active,
    },
    {
      icon: 'git-network-outline',
      title: menu.dispatch,
      subtitle: `${copy.dispatchQueue} · ${periods.orders}`,
      route: '/(tenant)/dispatch',
      tone: warning,
      badge: waiting || undefined,
    },
    {
      icon: 'storefront-outline',
      title: menu.merchants,
      subtitle: copy.open,
      route: '/(tenant)/merchants',
      tone: ORANGE,
      badge: merchants,
    },
    {
      icon: 'car-sport-outline',
      title: menu.drivers,
      subtitle: copy.open,
      route: '/(tenant)/drivers',
      tone: info,
      badge: drivers,
    },
    {
      icon: 'people-outline',
      title: menu.customers,
      subtitle: copy.open,
      route: '/(tenant)/customers',
      badge: customers,
    },
    {
      icon: 'wallet-outline',
      title: menu.finance,
      subtitle: copy.financeOverview,
      route: '/(tenant)/finance',
      tone: success,
    },
    {
      icon: 'git-network-outline',
      title: copy.codNetwork,
      subtitle: copy.codNetworkNote,
      route: '/(tenant)/cod-network',
      tone: ORANGE,
    },
    {
      icon: 'cash-outline',
      title: menu.settlements,
      subtitle: copy.openAll,
      route: '/(tenant)/settlements',
      tone: ORANGE,
    },
    {
      icon: 'card-outline',
      title: menu.driverPayouts,
      subtitle: copy.openAll,
      route: '/(tenant)/driver-payouts',
      tone: info,
    },
    {
      icon: 'document-attach-outline',
      title: menu.invoices,
      subtitle: copy.openAll,
      route: '/(tenant)/invoices',
    },
    { icon: 'bar-chart-outline', title: menu.reports, subtitle: copy.openAll, route: '/(tenant)/reports' },
    {
      icon: 'help-buoy-outline',
      title: menu.support,
      // Without a number beside it, this would say that there are none, also to staff who may not read tickets.
      subtitle: support ? `${copy.supportBacklog} · ${periods.tickets}` : copy.openAll,
      route: '/(tenant)/tenant-support',
      badge: support || undefined,
    },
    {
      icon: 'notifications-outline',
      title: menu.notifications,
      subtitle: copy.openAll,
      route: '/(tenant)/notifications',
      badge: unread || undefined,
    },
    { icon: 'settings-outline', title: menu.settings, subtitle: copy.openAll, route: '/(tenant)/settings' },
    { icon: 'map-outline', title: menu.zones, subtitle: copy.openAll, route: '/(tenant)/zones' },
    { icon: 'navigate-outline', title: menu.liveMap, subtitle: copy.openAll, route: '/(tenant)/live-map' },
    {
      icon: 'clipboard-outline',
      title: menu.directRequests,
      subtitle: copy.directRequestsNote,
      route: '/(tenant)/direct-requests',
    },
    {
      icon: 'document-outline',
      title: menu.merchantRequests,
      subtitle: merchantRequests.note,
      route: '/(tenant)/merchant-requests',
      badge: merchantRequests.badge,
    },
    {
      icon: 'person-add-outline',
      title: menu.driverRequests,
      subtitle: driverRequests.note,
      route: '/(tenant)/driver-requests',
      badge: driverRequests.badge,
    },
  ];
  // The records are spread into the tile's props, so a new field of DashboardQuickAction reaches
  // the tile without a change here.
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

/**
 * The label includes the badge, so "Orders" with 4 is announced as "Orders: 4"; the tests find
 * tiles by such names. The comparison is with undefined and not for truthiness, otherwise a count
 * of 0 would vanish. For the variant, a text like "?" turns into NaN and then 0, so an unknown
 * number is coloured like an empty one.
 */
function ActionTile({ icon, title, subtitle, route, tone = ACCENT, badge }: DashboardQuickAction) {
  const { theme } = useTheme();
  // The suffix "18" is the alpha part of an eight-digit hex colour: #8B5CF6 becomes #8B5CF618, and
  // hex 18 is 24 of 255, a tint of about 9 percent behind the full-strength icon.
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
        {badge !== undefined && <Badge label={String(badge)} variant={pickBadgeVariant(Number(badge) || 0)} />}
      </View>
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      <DottedText style={[styles.subtitle, { color: theme.textSecondary }]}>{subtitle}</DottedText>
    </ActionPressable>
  );
}

/**
 * The tiles start at a width of 130, wrap, and grow to fill their row. In a grid 300 wide, two
 * tiles and the gap need 272, a third would need 414 and wraps, and the two grow to 144 each.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  tile: { flexGrow: 1, flexShrink: 1, flexBasis: 130, gap: 4, padding: 16, borderWidth: 1, borderRadius: 22 },
  head: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', marginBottom: 6 },
  icon: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  title: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  subtitle: { ...font.regular, fontSize: 12, lineHeight: 19 },
});
