/*
 * Feeds one page from two reads, the tenant's devices and its merchants. The devices fill the
 * three figures and the list of cards, while the merchants go as a whole query to the sheet that
 * makes an activation code. The add button only sets a flag that makes the sheet visible, and the
 * sheet clears it again through onClose. Pulling to refresh repeats both reads together.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { hasStatus } from '@/core/apiError';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Figures } from '../kit/Figures';
import { TenantReadView } from '../kit/TenantReadView';
import { tenantPresentation } from '../kit/tenantPresentation';
import { useTenantMerchants } from '../partners/partners.queries';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { DeviceCard } from './DeviceCard';
import { countDevices } from './devices';
import { devicesCopy } from './devices.copy';
import { useTenantDevices } from './devices.queries';
import { NewCodeSheet } from './NewCodeSheet';

/** The tablets and phones of the operator's stores, and activation codes for new ones. */
export function TenantDevicesScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = devicesCopy[language];
  const devices = useTenantDevices();
  const merchants = useTenantMerchants();
  const [isChoosing, setIsChoosing] = useState(false);

  // Undefined until the list has been read, so the figures get no count instead of a wrong zero.
  // Five devices, of which two are ACTIVE and one is OFFLINE, give managed 5, active 2 and
  // attention 2.
  const counts = devices.data && countDevices(devices.data);
  // A 404 from either read is taken as the feature being switched off, and a notice replaces the
  // list. With other errors the device query still goes to TenantReadView, error included.
  const isSwitchedOff = [devices, merchants].some(({ error }) => hasStatus(error, 404));
  const add = (
    <ActionPressable
      label={copy.create}
      onPress={() => setIsChoosing(true)}
      style={[tenantPresentation.iconButton, styles.add, { backgroundColor: theme.tint }]}
    >
      <Ionicons name="add" size={24} color="#FFFFFF" />
    </ActionPressable>
  );

  return (
    <Page
      title={tenantMobileCopy(language).menu.devices}
      subtitle={copy.subtitle}
      actions={add}
      onRefresh={() => Promise.all([devices.refetch(), merchants.refetch()])}
    >
      <Figures
        figures={[
          { label: copy.managed, count: counts?.managed },
          { label: copy.active, count: counts?.active },
          { label: copy.attention, count: counts?.attention },
        ]}
      />
      {isSwitchedOff ? (
        <EmptyState icon="shield-outline" title={copy.unavailable} />
      ) : (
        <TenantReadView read={devices} icon="tablet-portrait-outline" empty={copy.empty}>
          {(list) => list.map((device) => <DeviceCard key={device.id} device={device} />)}
        </TenantReadView>
      )}
      <NewCodeSheet visible={isChoosing} merchants={merchants} onClose={() => setIsChoosing(false)} />
    </Page>
  );
}

const styles = StyleSheet.create({
  add: { width: 46, height: 46 },
});
