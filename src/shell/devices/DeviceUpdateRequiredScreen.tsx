/*
 * Shows the update notice and, on a press, synchronises the device again to see whether the block
 * still applies. The answer goes through follow first, and the screen moves on only if that allows
 * it. A failed check leaves the notice up with an alert.
 */
import { useNavigation, useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner, signedInSession } from '@/core/session/revision';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { canAccessRole } from '../access/routeAccess';
import { DeviceNotice } from './DeviceNotice';
import { deviceNoticeCopy } from './devices.copy';
import { MerchantDeviceSyncError, syncMerchantDevice } from './merchantDeviceSync';
import { useFollowOperator } from './useFollowOperator';

/**
 * Says that the app is too old for this device. The app cannot update itself, so the button only asks the server again.
 */
export function DeviceUpdateRequiredScreen() {
  const { user, sessionVerification } = useAuth();
  const { language } = useI18n();
  const { colors } = useTheme();
  const router = useRouter();
  const navigation = useNavigation();
  const follow = useFollowOperator();
  const [isUnverified, setIsUnverified] = useState(false);
  const text = deviceNoticeCopy[language];

  async function checkAgain() {
    // An answer counts only while this screen has the focus and the user who pressed is still
    // signed in. Otherwise a late answer could navigate away from another screen or act on another
    // account.
    const isCurrent = () =>
      navigation.isFocused() && mobileSessionOwner(signedInSession()) === mobileSessionOwner(user);
    setIsUnverified(false);
    try {
      const result = await syncMerchantDevice(user);
      // The result's restart, if it has one, still runs when the answer comes too late for
      // navigation.
      if (!isCurrent()) return result.restart?.();
      if (!(await follow(result))) return;
      router.replace(canAccessRole(user, sessionVerification, 'merchant') ? '/(merchant)' : '/');
    } catch (error) {
      if (!isCurrent()) return;
      setIsUnverified(true);
      // The steps that did succeed may still carry an instruction, so it is followed. A failure of
      // that is dropped, as the alert is already showing.
      if (error instanceof MerchantDeviceSyncError) await follow(error.result).catch(() => undefined);
    }
  }

  return (
    <DeviceNotice icon="cloud-download" title={text.update} body={text.updateBody}>
      {isUnverified && (
        <Text role="alert" style={[styles.fault, { color: colors.error }]}>
          {text.unverified}
        </Text>
      )}
      <Button label={text.check} onPress={checkAgain} style={styles.check} />
    </DeviceNotice>
  );
}

const styles = StyleSheet.create({
  fault: { ...font.medium, fontSize: 14, lineHeight: 23, textAlign: 'center' },
  check: { alignSelf: 'stretch', marginTop: 10 },
});
