import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { useScreenEnd } from '@/ui/screenEnd';
import { useTheme } from '@/ui/theme/useTheme';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { DriverPageHeading } from '@/ui/widgets/DriverPageHeading';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { driverPortalLabel } from '../driver.copy';
import { ReadFailure } from '../kit/ReadFailure';
import { useDriverMissions } from '../missions.queries';
import { DriverMissionCard } from './MissionCard';
import { type MissionTab, MissionTabs } from './MissionTabs';
import { driverOrderFilters, driverWorkspace, missionKey } from './missionModel';
import { missionsCopy, missionTabLabels } from './missions.copy';
import { WorkToday } from './WorkToday';

const WIDEST_LIST = 720;

/** How far beyond the screen rows are kept. An offer may be pushed down by newer ones while its sheet is open. */
const NEXT_ROWS = 250;
const ALL_ROWS = Number.MAX_SAFE_INTEGER;

/** All deliveries of the driver, by how far they are. */
export function DriverMissionsScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const end = useScreenEnd();
  const copy = missionsCopy[language];
  const feed = useDriverMissions();
  const refresh = useManualRefresh(feed.refetch);
  const [tab, setTab] = useState<MissionTab>('available');

  const workspace = driverWorkspace(feed.data);
  const lists = driverOrderFilters(feed.data);
  const orders = lists[tab];

  const failure = { title: copy.failed, retry: copy.retry, Notice: ReadFailure };
  const empty = (
    <EmptyState
      icon={tab === 'completed' ? 'checkmark-done-outline' : 'cube-outline'}
      title={missionTabLabels[language][tab]}
      description={copy.empty}
    />
  );

  return (
    <FlashList
      renderScrollComponent={SteadyScroll}
      data={orders}
      keyExtractor={missionKey}
      // A card keeps its open sheet and its choice to itself, so none is used again for another mission.
      renderItem={({ item }) => (
        <View style={[styles.rows, styles.row]}>
          <DriverMissionCard key={missionKey(item)} order={item} declined={tab === 'rejected'} />
        </View>
      )}
      ListHeaderComponent={
        <View style={[styles.rows, styles.row]}>
          <DriverPageHeading
            icon="navigate-outline"
            title={workspace.busy ? driverPortalLabel(language, 'activeMissions') : copy.title}
            subtitle={driverPortalLabel(language, 'deliveredOnlyTruth')}
          />
          <View style={styles.head}>
            <WorkToday feed={feed} workspace={workspace} />
            <MissionTabs lists={lists} chosen={tab} onChoose={setTab} />
            <ReadNotice read={feed} failure={failure} />
          </View>
        </View>
      }
      ListEmptyComponent={
        <View style={styles.rows}>
          <ReadPlaceholder
            read={feed}
            failure={failure}
            loading={<EmptyState icon="refresh-outline" title={copy.loading} />}
            empty={empty}
          />
        </View>
      }
      {...refresh}
      drawDistance={tab === 'available' ? ALL_ROWS : NEXT_ROWS}
      maintainVisibleContentPosition={{ disabled: true }}
      showsVerticalScrollIndicator={false}
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={{
        paddingTop: top + 16,
        paddingBottom: end,
        paddingHorizontal: Math.max(0, (width - WIDEST_LIST) / 2),
      }}
    />
  );
}

const styles = StyleSheet.create({
  rows: { gap: 14, paddingHorizontal: 16 },
  row: { paddingBottom: 14 },
  head: { gap: 14 },
});
