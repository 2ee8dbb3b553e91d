/*
 * Shows a card when the push registration state says that this phone has a problem with alerts,
 * and offers one button to deal with it. The state lives outside React and is read through
 * `useSyncExternalStore`, so the card changes or vanishes as registration moves on. Depending on
 * the state, the button either tries the registration again or leads to the phone's settings. Both
 * ways go through the same permission request, except when alerts are merely silenced.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { openMobilePushSettings } from '@/platform/push';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Button } from '@/ui/widgets/Button';
import { deviceAlertsCopy } from './deviceAlerts.copy';
import { requestMobilePushPermissionAndSync } from './push/registration';
import { getMobilePushRegistrationState, subscribeToMobilePushRegistration } from './push/registrationState';

/**
 * Tells the user that this phone cannot receive push messages, and what they can do about it. Draws nothing if it can.
 */
export function DeviceAlerts() {
  const { user } = useAuth();
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = deviceAlertsCopy[language];
  // Without a user there is nothing to subscribe to, so the unsubscribe function does nothing.
  const state = useSyncExternalStore(
    (onChange) => (user ? subscribeToMobilePushRegistration(user, onChange) : () => undefined),
    () => getMobilePushRegistrationState(user),
  );
  const [isRetrying, setRetrying] = useState(false);

  // Has to stay below the hooks, which React needs in the same order on each render.
  if (state.status === 'idle' || state.status === 'unsupported' || state.status === 'registered') return null;
  // Asking again helps only while `canAskAgain` holds. With a denied permission that cannot be
  // asked for, or with silenced alerts, the button leads to the settings.
  const isForSettings = state.status === 'silenced' || (state.status === 'permission-denied' && !state.canAskAgain);
  // Only some states have a stage. If there is one, its text is added after that of the status.
  const stage = 'stage' in state ? state.stage : undefined;

  async function retry() {
    if (!user) return;
    setRetrying(true);
    // The result shows in the registration state.
    const answer = await requestMobilePushPermissionAndSync(user, language).catch(() => undefined);
    // The request answers before registration is over, so the busy label stays until this second
    // promise settles. After a failed request there is nothing to wait for.
    await answer?.registered;
    setRetrying(false);
  }

  /** Android may still ask for the permission, and does not say so. */
  async function openSettings() {
    // Silenced alerts are not a matter of permission, so asking for it is skipped.
    if (user && state.status !== 'silenced') {
      const answer = await requestMobilePushPermissionAndSync(user, language).catch(() => undefined);
      // If the user has just granted it, the settings are no longer needed. A refusal or a failed
      // request goes on to them.
      if (answer?.permission.granted) return;
    }
    await openMobilePushSettings();
  }

  return (
    <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <View style={styles.head}>
        <Ionicons name="phone-portrait-outline" size={20} color={theme.tint} />
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {copy.title}
        </Text>
      </View>
      <Text accessibilityLiveRegion="polite" style={[styles.body, { color: theme.textSecondary }]}>
        {[copy[state.status], stage && copy[stage]].filter(Boolean).join(' ')}
      </Text>
      {isForSettings ? (
        <Button label={copy.settings} variant="secondary" onPress={openSettings} />
      ) : (
        <Button label={isRetrying ? copy.isRetrying : copy.retry} variant="secondary" onPress={retry} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm, padding: spacing.lg, borderWidth: 1, borderRadius: borderRadius.lg },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { ...font.semibold, flex: 1, fontSize: 15, lineHeight: 24 },
  body: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
