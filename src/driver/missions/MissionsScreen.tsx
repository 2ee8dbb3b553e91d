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

/** How far beyond the screen rows are kept. An offer may be pushed down by newer ones while its sheet is open. */
const NEXT_ROWS = 250;
const ALL_ROWS = Number.MAX_SAFE_INTEGER;

/** All deliveries of the driver, by how far they are. */
export function DriverMissionsScreen() {
  const { language } = useI18n();
  const copy = missionsCopy[language];
  const feed = useDriverMissions();
  const [chosen, choose] = useState<MissionTab>();
  const workspace = driverWorkspace(feed.data);
  const lists = driverOrderFilters(feed.data);
  // Whoever carries a mission comes for that: nothing is offered to him meanwhile.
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
      // A card keeps its open sheet and its choice to itself, so none is used again for another mission.
      renderRow={(order) => <DriverMissionCard key={missionKey(order)} order={order} declined={tab === 'rejected'} />}
      drawDistance={tab === 'available' ? ALL_ROWS : NEXT_ROWS}
    />
  );
}
