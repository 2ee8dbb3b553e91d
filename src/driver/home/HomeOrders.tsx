/*
 * Shows the orders section of the driver's home: a heading that links to the missions screen, and
 * below it the mission cards or a notice. `HomeOrders` splits the feed through `driverWorkspace`,
 * and `ReadView` chooses between loading, failure, empty and the list. The empty case goes to
 * `NoOrders`, which picks its text from the connection and coverage flags that the parent passes
 * in.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { MissionFeed } from '@/business/drivers/drivers.api';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { driverPortalLabel } from '../driver.copy';
import { readFailure } from '../kit/ReadFailure';
import { DriverMissionCard } from '../missions/MissionCard';
import { driverWorkspace, missionKey } from '../missions/missionModel';
import { missionsCopy } from '../missions/missions.copy';

type HomeOrdersProps = {
  feed: Read<MissionFeed> & { error: Error | null };
  isConnected: boolean;
  isOutside: boolean;
};

/** The mission that the driver carries, or the offers to choose from. */
export function HomeOrders({ feed, isConnected, isOutside }: HomeOrdersProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  // Runs on every render, before `ReadView` has chosen what to show, so `feed.data` may not be
  // there yet.
  const { active, available, busy } = driverWorkspace(feed.data);
  // Active missions stand before offers: with two active and three available, the active ones take
  // the first two of five cards. The key comes from the order and not from its index.
  const missions = [...active, ...available].map((order) => ({ order, key: missionKey(order) }));

  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {busy ? driverPortalLabel(language, 'activeMissions') : missionsCopy[language].title}
        </Text>
        <ActionPressable label={t('common.seeAll')} onPress={() => openScreen('/(driver)/missions')} style={styles.all}>
          <Text style={[styles.caption, { color: theme.text }]}>{t('common.seeAll')}</Text>
          <Ionicons name={localeChevron(language)} size={20} color={baseColors.info} />
        </ActionPressable>
      </View>
      <ReadView
        read={feed}
        failure={readFailure(feed, language)}
        loading={<EmptyState icon="information-circle-outline" title={driverPortalLabel(language, 'read_pending')} />}
        isEmpty={() => missions.length === 0}
        empty={<NoOrders isConnected={isConnected} isOutside={isOutside} />}
      >
        {() => missions.map(({ order, key }) => <DriverMissionCard key={key} order={order} />)}
      </ReadView>
    </View>
  );
}

/**
 * The order of the tests matters. `useAvailability` sets `isOutside` only together with
 * `isConnected`, so if the connected case came first, the coverage text would never show for those
 * values.
 */
function NoOrders({ isConnected, isOutside }: Omit<HomeOrdersProps, 'feed'>) {
  const { language, t } = useI18n();
  // The key type is taken from `driverPortalLabel` itself, so a key that it does not accept fails
  // to compile.
  const text = (key: Parameters<typeof driverPortalLabel>[1]) => driverPortalLabel(language, key);
  if (isOutside) {
    return <NoOrdersCard title={text('outsideCoverageIdle')} description={text('presenceOutsideCoverage')} />;
  }
  if (isConnected) return <NoOrdersCard title={text('waitingAssignments')} description={text('deliveredOnlyTruth')} />;
  return <NoOrdersCard title={text('noActiveMissions')} description={t('driver.noJobsDesc')} />;
}

function NoOrdersCard(texts: { title: string; description: string }) {
  return <EmptyState icon="car-sport-outline" {...texts} />;
}

const styles = StyleSheet.create({
  section: { gap: 14 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  title: { ...font.bold, flexShrink: 1, fontSize: 21, lineHeight: 32 },
  all: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  caption: { ...font.semibold, fontSize: 16, lineHeight: 26 },
});
