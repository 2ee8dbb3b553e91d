import { useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { MissionOffer } from '@/business/drivers/mission';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { DriverMissionCard } from '../missions/MissionCard';
import { isOffered } from '../missions/missionModel';
import { useDriverMissions } from '../missions.queries';
import { findMission } from './offers';

const copy = copyByLanguage({
  title: { ar: 'تفاصيل مهمة التوصيل', en: 'Delivery task details' },
  failed: { ar: 'تعذر تحميل المهمة. حاول مجددًا.', en: 'Unable to load this task. Please retry.' },
  gone: {
    ar: 'لم تعد هذه المهمة متاحة لحسابك أو انتهت صلاحية العرض. يبقى الإشعار محفوظًا في السجل.',
    en: 'This task is no longer available to your account or the offer expired. The notification remains in your history.',
  },
});

const A_SECOND = 1000;

/** The mission that a notification leads to. */
export function DriverOfferDetails() {
  const { language } = useI18n();
  const { id } = useLocalSearchParams<{ id: string }>();
  const feed = useDriverMissions();
  // An offer expires without a new answer of the server, so the screen follows the clock.
  const now = useClock(serverNow, A_SECOND);
  const [offer, setOffer] = useState<MissionOffer>();
  const mission = feed.data && findMission(feed.data, id, offer?.orderIds);
  if (mission?.offer && mission.offer !== offer) setOffer(mission.offer);
  const isOpen = mission && (!mission.offer || isOffered(mission, now));
  const latest = useLatest(feed, !isOpen);
  return (
    <Page title={copy[language].title} icon="navigate-outline" onRefresh={feed.refetch}>
      <ReadView read={latest} failure={{ title: copy[language].failed }}>
        {() => (isOpen ? <DriverMissionCard order={mission} /> : <Gone />)}
      </ReadView>
    </Page>
  );
}

/**
 * The list without what was read before this visit if it lacks the mission, which may be newer. It is read again. A read
 * that is under way goes on, as another one would take as long again on a slow line. If a message has come during that
 * read, the next one counts.
 */
function useLatest(feed: ReturnType<typeof useDriverMissions>, isMissing: boolean) {
  const { data, dataUpdatedAt, errorUpdateCount, isFetching, refetch } = feed;
  const [before] = useState({ dataUpdatedAt, errorUpdateCount });
  const [isLatest, setIsLatest] = useState(false);
  const isAnswered = !isFetching && dataUpdatedAt !== before.dataUpdatedAt;
  // A mission that was on view and is missing now is gone.
  if (!isLatest && (isAnswered || !isMissing)) setIsLatest(true);
  const isOld = isMissing && data !== undefined && !isLatest;
  useEffect(() => {
    if (isOld) void refetch({ cancelRefetch: false });
  }, [isOld, refetch]);
  return isOld ? { ...feed, data: undefined, errorUpdateCount: errorUpdateCount - before.errorUpdateCount } : feed;
}

function Gone() {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Card>
      <Text style={[styles.text, { color: theme.text }]}>{copy[language].gone}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({ text: { ...font.regular, fontSize: 16, lineHeight: 28 } });
