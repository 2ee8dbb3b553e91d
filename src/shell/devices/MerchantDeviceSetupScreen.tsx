/*
 * Reads the stored enrollment and shows one of three states from it: a spinner while reading, the
 * code form when there is none, or the details of the enrolled device. A successful activation
 * puts its result into the same state, which swaps the form for the details without another read.
 * Activation and kiosk exit both run through one attempt function, so they share a single outcome
 * message below the forms.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { readDigitCode } from '@/ui/input/digits';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { ChooseNetwork } from './ChooseNetwork';
import { deviceSetupCopy } from './devices.copy';
import {
  activateMerchantDevice,
  BUILD_REQUIRED,
  isCompanyOwned,
  isMerchantDeviceReactivationRequired,
  linkMerchantDeviceSession,
  loadMerchantDeviceEnrollment,
  type MerchantDeviceEnrollment,
  requestAdministrativeKioskExit,
} from './merchantDevice';

/** Enrols this device for a store with an activation code, and lets an administrator end its kiosk mode with a PIN. */
export function MerchantDeviceSetupScreen() {
  const { user } = useAuth();
  const { language } = useI18n();
  const { theme } = useTheme();
  const router = useRouter();
  // Set in the route when a new code is asked for. A change of its value makes the effect below
  // read the stored state again, even though the screen is already mounted.
  const { needs } = useLocalSearchParams<{ needs?: string }>();
  const text = deviceSetupCopy[language];
  /** Undefined while it is being read. Null also for a device that needs a new activation code. */
  const [enrollment, setEnrollment] = useState<MerchantDeviceEnrollment | null>();
  const [code, setCode] = useState('');
  const [typedPin, setPin] = useState('');
  // The user may be missing: the route guard also opens this screen to someone who is signed out.
  const isMerchant = user?.role === 'merchant';

  // biome-ignore lint/correctness/useExhaustiveDependencies: read again when the operator asks for a code meanwhile
  useEffect(() => {
    // A demand for a new code outweighs a stored enrollment: with both present the state becomes
    // null and the code form appears. If either read fails the result is null as well, so the
    // spinner does not stay for good.
    Promise.all([loadMerchantDeviceEnrollment(), isMerchantDeviceReactivationRequired()]).then(
      ([stored, needsCode]) => setEnrollment(needsCode ? null : stored),
      () => setEnrollment(null),
    );
  }, [needs]);

  const { outcome, attempt } = useOutcome(text.title, (refusal) => {
    // Checked before the form is considered, because a build without device management needs the
    // same explanation whichever action was tried.
    if ((refusal as Error).message === BUILD_REQUIRED) return text.buildNotice;
    // The enrollment tells which action failed: the code form shows only without one, the PIN form
    // only with one.
    return enrollment ? text.exitFailed : text.activationFailed;
  });

  const activate = () =>
    attempt(async () => {
      // A refusal throws here, so the steps below are skipped and the typed code stays in the
      // field to be corrected.
      const activated = await activateMerchantDevice(code.trim());
      setEnrollment(activated);
      setCode('');
      // Without this, the next request for a new code would not change the parameter, and this screen would miss it.
      if (needs) router.setParams({ needs: undefined });
      // The next synchronisation links the session if this fails.
      if (isMerchant) await linkMerchantDeviceSession(user).catch(() => undefined);
    }, text.success);

  // When the typed text cannot be read as a digit code, the PIN becomes empty and fails the length
  // check below.
  const pin = readDigitCode(typedPin) ?? '';
  // Both ends count: 6 and 12 digits enable the exit button, 5 and 13 do not. The text noPin names
  // the same limits, so change them together.
  const isPin = pin.length >= 6 && pin.length <= 12;
  const exit = () =>
    attempt(async () => {
      // The PIN is cleared only once the exit has been granted. After a refusal it stays in the
      // field. The enrollment is not touched, so the device still shows as enrolled.
      await requestAdministrativeKioskExit(pin);
      setPin('');
    }, text.exitSuccess);

  // The PIN form is limited to company-owned devices, while the last button appears in each state,
  // even during reading. It leads a merchant to their profile and anyone else to the sign-in with
  // the merchant role chosen.
  return (
    <Page title={text.title} subtitle={text.subtitle}>
      <Card>
        <Ionicons name="tablet-portrait-outline" size={34} color={theme.tint} style={styles.icon} />
        {enrollment === undefined && <ActivityIndicator color={theme.tint} />}
        {enrollment === null && (
          <>
            <TextField
              label={text.code}
              hint={text.codeHint}
              value={code}
              onChangeText={setCode}
              onSubmit={() => code.trim() !== '' && activate()}
              placeholder={inOwnDirection('NDV-••••-••••')}
              autoCapitalize="characters"
              autoCorrect={false}
              maxLength={40}
              textStyle={styles.code}
            />
            <Button label={text.activate} disabled={code.trim() === ''} onPress={activate} />
          </>
        )}
        {enrollment && (
          <>
            <Text style={[styles.line, { color: theme.text }]}>{text.active}</Text>
            <View style={styles.badges}>
              <Badge size="md" variant="info" label={isCompanyOwned(enrollment) ? text.company : text.byod} />
              <Badge
                size="md"
                variant="info"
                label={enrollment.operatingMode === 'KIOSK' ? text.kiosk : text.standard}
              />
            </View>
          </>
        )}
        {enrollment && isCompanyOwned(enrollment) && (
          <>
            <Text role="heading" style={[styles.line, { color: theme.text }]}>
              {text.exitTitle}
            </Text>
            <TextField
              label={text.exitPin}
              hint={text.exitHint}
              value={typedPin}
              onChangeText={setPin}
              number="code"
              faultWhenLeft={typedPin !== '' && !isPin && text.noPin}
              secureTextEntry
              textStyle={styles.code}
            />
            <Button kind="secondary" label={text.exitAction} disabled={!isPin} onPress={exit} />
          </>
        )}
        {/* An activation may have made this device a store's tablet. */}
        <ChooseNetwork key={enrollment?.deviceId} />
        <CommandOutcome outcome={outcome} isEdited={!enrollment || typedPin !== ''} />
      </Card>
      <Card style={styles.notice}>
        <Ionicons name="shield-checkmark-outline" size={24} color={theme.tint} />
        <Text style={[styles.noticeText, { color: theme.textSecondary }]}>{text.ownerNotice}</Text>
      </Card>
      <Button
        kind="secondary"
        label={isMerchant ? text.toStore : text.back}
        onPress={() =>
          router.replace(
            isMerchant ? '/(merchant)/profile' : { pathname: '/(auth)/login', params: { role: 'merchant' } },
          )
        }
      />
    </Page>
  );
}

/**
 * The code style serves both the activation code and the PIN. In the notice row, flex makes the
 * text take the width left beside the icon and wrap there.
 */
const styles = StyleSheet.create({
  icon: { alignSelf: 'flex-start' },
  code: { ...font.semibold, letterSpacing: 2 },
  line: { ...font.semibold, fontSize: 16, lineHeight: 26 },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  notice: { flexDirection: 'row', alignItems: 'center' },
  noticeText: { ...font.regular, flex: 1, fontSize: 13, lineHeight: 21 },
});
