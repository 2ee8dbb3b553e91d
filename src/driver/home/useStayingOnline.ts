import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { DriverPresence } from '@/business/drivers/presence';
import { foreground } from '@/platform/foreground';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { driverPortalLabel } from '../driver.copy';
import { useDriverUser } from '../driver.queries';
import { localizePresence } from '../driverLabels';
import { startDriverOnlineBackground } from '../location/availability';
import { readCurrentDriverPosition, readDriverLocationReadiness } from '../location/readiness';
import { type LocationObstacle, locationObstacle, showLocationObstacle } from './locationObstacle';

/** What the driver was last told about their location, so that the same message is not shown twice. */
export type LastLocationMessage = LocationObstacle | 'presenceOutsideCoverage' | undefined;

const CHECK_MS = 60_000;

type StayingOnline = {
  isOnShift: boolean;
  /** The driver is going online or offline right now. */
  isChanging: boolean;
  goOffline: () => Promise<DriverPresence>;
  lastMessage: RefObject<LastLocationMessage>;
};

/**
 * While the driver is online, keeps the phone reporting their position, also when the app is closed. When the phone can
 * no longer find them, takes the driver offline, because no order could be offered to them.
 */
export function useStayingOnline({ isOnShift, isChanging, goOffline, lastMessage }: StayingOnline): void {
  const { language } = useI18n();
  const user = useDriverUser();

  const keepReachable = useEffectEvent(() => {
    if (user && !isChanging) void startDriverOnlineBackground(user).catch(() => undefined);
  });

  const check = useEffectEvent(async (signal: AbortSignal) => {
    if (isChanging || !foreground.isActive()) return;
    const obstacle = locationObstacle(await readDriverLocationReadiness(signal));
    if (!obstacle) {
      // Only a new position proves that the last problem is over and may be reported again.
      if (lastMessage.current && (await readCurrentDriverPosition(signal))) lastMessage.current = undefined;
      return;
    }
    const answer = await goOffline();
    if (answer.isOnline) {
      const title = driverPortalLabel(language, 'presenceUpdateTitle');
      premiumAlert(title, localizePresence(answer, language), undefined, { variant: 'warning' });
    } else if (lastMessage.current !== obstacle) {
      lastMessage.current = obstacle;
      showLocationObstacle(obstacle, language, driverPortalLabel(language, 'locationOfflineBody'));
    }
  });

  useEffect(() => {
    if (!isOnShift) return;
    const end = new AbortController();
    // A failed check is repeated after a minute. The driver stays online until then.
    const look = () => void check(end.signal).catch(() => undefined);
    const arrive = () => {
      keepReachable();
      look();
    };
    arrive();
    const timer = setInterval(look, CHECK_MS);
    const stopListening = foreground.onReturn(arrive);
    return () => {
      end.abort();
      clearInterval(timer);
      stopListening();
    };
  }, [isOnShift]);
}
