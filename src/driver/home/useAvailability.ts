/*
 * Turns the driver's presence, as the server reports it, into what the availability button shows
 * and does. Pressing `toggle` only opens a confirmation, whose button runs `performGoOnline` or
 * `performGoOffline`. Going online clears location obstacles, reads a position and sends it;
 * `begin` then starts background reporting and tells the driver what still limits them.
 * `useStayingOnline` runs beside this and shares `lastMessage`, so a location problem already told
 * is not repeated.
 */
import { useRef } from 'react';
import type { DriverPresence } from '@/business/drivers/presence';
import { ApiError, hasApiErrorCode, hasStatus, refusalDetails } from '@/core/apiError';
import { hasFailed } from '@/core/queryCache';
import { lookLater } from '@/core/runCommand';
import { mobileSessionOwner, signedInSession } from '@/core/session/revision';
import { backgroundLocation } from '@/platform/backgroundLocation';
import { haptics } from '@/platform/haptics';
import { deviceLocation } from '@/platform/location';
import { type Explain, reasonBesidesChange, reasonInWords, unlessForbidden } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { offerSettings } from '@/ui/dialogs/offerSettings';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { driverPortalLabel } from '../driver.copy';
import { useDriverUser } from '../driver.queries';
import { localizePresence } from '../driverLabels';
import { readFailure } from '../kit/ReadFailure';
import { startDriverOnlineBackground } from '../location/availability';
import { readCurrentDriverPosition } from '../location/readiness';
import { useDriverPresence, useGoDriverOffline, useGoDriverOnline } from '../presence.queries';
import { availabilityCardCopy } from './availabilityCard.copy';
import { clearLocationObstacles, showLocationObstacle } from './locationObstacle';
import { type LastLocationMessage, useStayingOnline } from './useStayingOnline';

/**
 * `unknown[]` lets `includes` take a state that may be undefined, while `satisfies` still checks
 * each entry against the real states.
 */
const CONNECTED: unknown[] = ['AVAILABLE', 'BUSY', 'OUTSIDE_COVERAGE'] satisfies DriverPresence['availabilityState'][];

/** Whether the driver is online, and the button's action that changes it. */
export function useAvailability(hasActiveMission: boolean) {
  const { language } = useI18n();
  const user = useDriverUser();
  const presence = useDriverPresence();
  const online = useGoDriverOnline();
  const offline = useGoDriverOffline();
  const lastMessage = useRef<LastLocationMessage>(undefined);
  // One instance serves both directions, so `isChanging` also covers the permission questions and
  // the position read that come before a mutation is pending.
  const { onPress: change, busy: isChanging } = useSinglePress((run: () => Promise<void>) => run());

  const { availabilityState, isOnline } = presence.data ?? {};
  // Whoever is offline outside of the service area has to find the way back online.
  const state = availabilityState === 'OUTSIDE_COVERAGE' && !isOnline ? 'OFFLINE' : availabilityState;
  // An undefined state is not in the list and counts as off shift. A read error does not end the
  // shift: the location checks go on and the button still offers to go offline.
  const isOnShift = CONNECTED.includes(state);
  // Without a connection there are no offers, whatever the server said last.
  const isConnected = isOnShift && !presence.isError;
  // A first read that failed no longer counts as pending. Without the second test the button would
  // stay busy until data arrived.
  const isFirstRead = presence.data === undefined && !hasFailed(presence);
  const isWorking = isFirstRead || isChanging || online.isPending || offline.isPending;
  const tellOfFailure = useFailureDialog();
  const text = (key: Parameters<typeof driverPortalLabel>[1]) => driverPortalLabel(language, key);

  // Passes `isWorking` and not just `isChanging`, so the periodic check also stands aside during
  // the first read and while either mutation is pending.
  useStayingOnline({ isOnShift, isChanging: isWorking, goOffline: offline.mutateAsync, lastMessage });

  /** Returns a check that turns false when the driver signs out, after which nothing more is shown or done. */
  function whileSignedIn() {
    // The owner is fixed when the command starts, so this must be called before the first await.
    // The returned check reads the current session afresh each time.
    const owner = mobileSessionOwner(user);
    return () => mobileSessionOwner(signedInSession()) === owner;
  }

  const tell = (message: string) =>
    premiumAlert(text('presenceUpdateTitle'), message, undefined, { variant: 'warning' });
  const tellFailure = (error: unknown, explain: Explain) => {
    tellOfFailure(text('presenceUpdateTitle'), error, { explain });
    // After a time-out the server may still carry out the change, and the next heartbeat is a minute away.
    if (hasApiErrorCode(error, 'TIMEOUT')) lookLater(presence.refetch);
  };

  function whyRefused(refusal: unknown, toOnline: boolean) {
    const reason = refusalReason(refusal, toOnline);
    return reason ? text(reason) : unlessForbidden(text('presenceUpdateFailed'))(refusal);
  }

  const tellNoPosition = (reason: 'gpsRequired' | 'gpsUnavailable') =>
    offerSettings(language, {
      title: text('locationCheckTitle'),
      message: `${text(reason)}\n\n${text('gpsHelp')}`,
      settings: deviceLocation.settings?.ofDevice,
    });

  async function performGoOnline() {
    const isSignedIn = whileSignedIn();
    try {
      // Obstacles are cleared before the position is read, because reading needs the location
      // services and permission. The questions can stay open for long, hence the session check
      // after each wait.
      const obstacle = await clearLocationObstacles();
      if (!isSignedIn()) return;
      if (obstacle) return showLocationObstacle(obstacle, language);
      const position = await readCurrentDriverPosition();
      if (!isSignedIn()) return;
      if (!position) return tellNoPosition('gpsRequired');
      const answer = await online.mutateAsync(position);
      if (isSignedIn()) await begin(answer, isSignedIn);
    } catch (error) {
      if (!isSignedIn()) return;
      // An `ApiError` is explained as a refusal by the server; any other error is told as a
      // position that could not be found.
      if (error instanceof ApiError)
        tellFailure(error, (refusal) => reasonBesidesChange(refusal, language) ?? whyRefused(refusal, true));
      else tellNoPosition('gpsUnavailable');
      void presence.refetch();
    }
  }

  // A successful answer may still leave the driver offline. Then its reason is shown and
  // background reporting is not started.
  async function begin(answer: DriverPresence, isSignedIn: () => boolean) {
    if (!answer.isOnline) return tell(localizePresence(answer, language));
    // A failed start does not undo being online: the rejection becomes false and leads to the
    // settings dialog below, as does a missing user. The permission is read only after a
    // successful start.
    const isStarted = user && (await startDriverOnlineBackground(user, true).catch(() => false));
    const staysReachable = isStarted && (await backgroundLocation.permission()).granted;
    if (!isSignedIn()) return;
    const copy = availabilityCardCopy[language];
    if (!staysReachable) {
      const settings = deviceLocation.settings?.ofApp;
      offerSettings(language, { title: copy.background, message: copy.backgroundBody, settings });
    }

    const { availabilityState, coverageState, dispatchEligible } = answer;
    // Either field is enough: `AVAILABLE` with a `coverageState` of `OUTSIDE_COVERAGE` counts as
    // outside. Otherwise `lastMessage` is cleared, so that `useStayingOnline` may report an
    // earlier obstacle again if it returns.
    const isOutside = availabilityState === 'OUTSIDE_COVERAGE' || coverageState === 'OUTSIDE_COVERAGE';
    lastMessage.current = isOutside ? 'presenceOutsideCoverage' : undefined;
    if (isOutside) tell(text('presenceOutsideCoverage'));
    else if (!dispatchEligible) tell(localizePresence(answer, language));
    haptics.success();
  }

  async function performGoOffline() {
    const isSignedIn = whileSignedIn();
    try {
      const answer = await offline.mutateAsync();
      if (!isSignedIn()) return;
      if (answer.isOnline) tell(localizePresence(answer, language));
      else haptics.success();
    } catch (error) {
      tellFailure(error, (refusal) => reasonInWords(refusal, language) ?? whyRefused(refusal, false));
    }
  }

  // The dialog closes without waiting for the command: the questions that the command asks queue up behind it.
  const askToGoOnline = () =>
    premiumAlert(
      text('onlinePermissionTitle'),
      [deviceLocation.stopsInBatterySaver && text('batterySaver'), text('onlinePermissionBody')]
        .filter(Boolean)
        .join('\n\n'),
      [
        { text: text('cancel'), style: 'cancel' },
        { text: text('continue'), onPress: () => void change(performGoOnline) },
      ],
      { variant: 'confirmation', icon: 'location-outline' },
    );
  // An active mission known to the caller or a `BUSY` state from the server is enough for the
  // stronger warning.
  const askToGoOffline = () =>
    premiumAlert(
      text('goOfflineTitle'),
      text(hasActiveMission || state === 'BUSY' ? 'goOfflineBusyBody' : 'goOfflineBody'),
      [
        { text: text('cancel'), style: 'cancel' },
        { text: text('goOffline'), onPress: () => void change(performGoOffline) },
      ],
      { variant: 'confirmation', icon: 'power-outline' },
    );

  // Example: the last state is `OUTSIDE_COVERAGE` with `isOnline` true, and a later read fails.
  // `isOnShift` stays true, `isConnected` and `isOutside` are false, and `toggle` asks about going
  // offline.
  return {
    presence,
    isOnShift,
    isConnected,
    isOutside: isConnected && state === 'OUTSIDE_COVERAGE',
    isWorking,
    // Some servers refuse the heartbeat of whoever is offline.
    isDisabled: isWorking || (state === undefined && !hasStatus(presence.error, 422)) || state === 'SUSPENDED',
    status: isWorking ? text('syncingPresence') : statusText(),
    toggle: isOnShift ? askToGoOffline : askToGoOnline,
  };

  function statusText() {
    // A read error hides the last known state. Past this line the state is known, and `default`
    // takes `OFFLINE`, including a driver who is offline outside the service area.
    if (presence.isError || state === undefined) return readFailure(presence, language).title;
    switch (state) {
      case 'AVAILABLE':
        return text('connectedAvailable');
      case 'BUSY':
        return text('connectedBusy');
      case 'OUTSIDE_COVERAGE':
        return text('connectedOutsideCoverage');
      case 'SUSPENDED':
        return localizePresence(presence.data, language);
      default:
        return text('connect');
    }
  }
}

/**
 * Key of the text that says why the server does not take the driver online or offline. The reason is in the refusal's
 * message or in its details. Undefined if there is none.
 */
function refusalReason(refusal: unknown, toOnline: boolean) {
  // Message and details are joined and put in upper case, so a code is found in either place and
  // in any case. Coverage is tested first and wins over a busy driver: `driver_busy` alone gives
  // `presenceActiveMissionBlocked` when going online and `goOfflineBlocked` when going offline.
  const said = `${refusal} ${JSON.stringify(refusalDetails(refusal))}`.toUpperCase();
  if (said.includes('OUTSIDE_DRIVER_COVERAGE')) return toOnline ? 'outsideStaysOffline' : 'presenceOutsideCoverage';
  if (!/DRIVER_BUSY|ACTIVE_(DELIVERIES|MISSIONS|ORDERS)/.test(said)) return undefined;
  return toOnline ? 'presenceActiveMissionBlocked' : 'goOfflineBlocked';
}
