import { useState } from 'react';
import { useI18n } from '@/ui/language/I18nProvider';
import { ListPage } from '@/ui/page/ListPage';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { driverPortalLabel } from '../driver.copy';
import { ReadFailure } from '../kit/ReadFailure';
import { useDriverMissions } from '../missions.queries';
import { DriverMissionCard } from './MissionCard';
import { type MissionTab, MissionTabs } from './MissionTabs';
import { driverOrderFilters, driverWorkspace, missionKey } from './missionModel';
import { missionsCopy, missionTabLabels } from './missions.copy';
import { WorkToday } from './WorkToday';

/**
 * Distance beyond the screen within which rows stay mounted. All offers stay mounted, because newer ones may push an
 * offer down while its sheet is open.
 */
const NEXT_ROWS = 250;
const ALL_ROWS = Number.MAX_SAFE_INTEGER;

/** All missions of the driver, in tabs by their progress. */
export function DriverMissionsScreen() {
  const { language } = useI18n();
  const copy = missionsCopy[language];
  const feed = useDriverMissions();
  const [chosen, choose] = useState<MissionTab>();
  const workspace = driverWorkspace(feed.data);
  const lists = driverOrderFilters(feed.data);
  // A driver on a mission gets no offers, so the screen opens with that mission.
  const tab = chosen ?? (!workspace.busy ? 'available' : lists.active.length > 0 ? 'active' : 'pickedUp');

  return (
    <ListPage
      icon="navigate-outline"
      title={workspace.busy ? driverPortalLabel(language, 'activeMissions') : copy.title}
      subtitle={driverPortalLabel(language, 'deliveredOnlyTruth')}
      read={feed}
      failure={{ title: copy.failed, retry: copy.retry, Notice: ReadFailure }}
      loading={<EmptyState icon="refresh-outline" title={copy.loading} />}
      empty={
        <EmptyState
          icon={tab === 'completed' ? 'checkmark-done-outline' : 'cube-outline'}
          title={missionTabLabels[language][tab]}
          description={copy.empty}
        />
      }
      head={
        <>
          <WorkToday feed={feed} workspace={workspace} />
          <MissionTabs lists={lists} chosen={tab} onChoose={choose} />
        </>
      }
      rows={lists[tab]}
      keyOf={missionKey}
      // The `key` keeps the list from reusing a card for another mission: its open sheet and choice are state of the
      // card.
      renderRow={(order) => <DriverMissionCard key={missionKey(order)} order={order} declined={tab === 'rejected'} />}
      drawDistance={tab === 'available' ? ALL_ROWS : NEXT_ROWS}
    />
  );
}
