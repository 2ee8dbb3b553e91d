/*
 * Shows how one driver is linked to one store, with contact data, agreement and results, and leads
 * on to the driver's profile or the store's reports. The parent holds the opened pair of store and
 * driver and clears it in `onClose`. Store and driver come together because the driver's record
 * alone may lack the agreement, which then comes from the store.
 */
import { StyleSheet, View } from 'react-native';
import { membershipStatusLabel } from '@/network/memberships/membershipStatus';
import { directEarningsOf, type StoreDriver } from '@/network/ownDrivers/storeDriver';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { FeatureText, SettlementNote } from '@/ui/kits/feature/FeatureParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { isolated } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { Fact, Facts } from '../kit/Fact';
import type { OwnDriverStore } from './ownDriverReports';
import { storeDriversCopy } from './ownDriverReports.copy';

type DriverLinkSheetProps = {
  /** Undefined while the sheet is closed. */
  opened: { store: OwnDriverStore; driver: StoreDriver } | undefined;
  onClose: () => void;
};

/** A driver's membership with a store. */
export function DriverLinkSheet({ opened, onClose }: DriverLinkSheetProps) {
  const { language } = useI18n();
  const copy = storeDriversCopy[language];
  // Both buttons leave through here, so that the sheet is closed before another screen opens. The
  // type of `href` is taken from `openScreen` and follows its changes.
  function leaveTo(href: Parameters<typeof openScreen>[0]) {
    onClose();
    openScreen(href);
  }
  // The footer exists only while something is opened. The profile button also needs the driver's
  // user id, so the empty string in its parameters merely satisfies the type.
  return (
    <Sheet
      visible={opened !== undefined}
      title={copy.relationship}
      onClose={onClose}
      footer={
        opened && (
          <View style={styles.actions}>
            {opened.driver.driverUserId && (
              <Button
                kind="secondary"
                label={copy.profile}
                onPress={() =>
                  leaveTo({ pathname: '/(tenant)/drivers/[id]', params: { id: opened.driver.driverUserId ?? '' } })
                }
              />
            )}
            <Button
              label={copy.storeReports}
              onPress={() =>
                leaveTo({ pathname: '/(tenant)/store-driver-reports', params: { merchantId: opened.store.id } })
              }
            />
          </View>
        )
      }
    >
      {opened && <Details {...opened} />}
    </Sheet>
  );
}

/**
 * Facts that are unknown show a dash, so that the layout stays the same, but earnings are left out
 * entirely if there are none to state.
 */
function Details({ store, driver }: { store: OwnDriverStore; driver: StoreDriver }) {
  const { language } = useI18n();
  const copy = storeDriversCopy[language];
  // The driver's own agreement comes first. The store's applies only where the driver's is
  // undefined, as a default value does not replace null.
  const { name, email, phone, status, statistics, driverDeliverySettlementMode: mode = store.mode } = driver;
  // Stays empty without statistics, which gives the dash below. A count of 0 is formatted and
  // shown as a number, so "none yet" and "not known" look different.
  const completed = statistics && formatCount(statistics.completedDeliveries, language);
  // Email and phone are isolated from left to right, so that Arabic text around them does not
  // reorder their characters. Earnings get one line per currency, with the currency as key, so
  // amounts of the same currency must already be added up.
  return (
    <>
      <View>
        <FeatureText strong>{name || email}</FeatureText>
        <FeatureText>{store.name}</FeatureText>
        <FeatureText>{membershipStatusLabel(status, language)}</FeatureText>
      </View>
      <SettlementNote mode={mode} />
      <Facts>
        <Fact wide label={copy.email} value={isolated(email || '—', 'ltr')} />
        <Fact label={copy.phone} value={isolated(phone || '—', 'ltr')} />
        <Fact label={copy.completed} value={completed ?? '—'} />
        {directEarningsOf(driver, mode)?.map((amount) => (
          <Fact key={amount.currency} wide label={copy.earned} value={formatMoney(amount, language)} />
        ))}
      </Facts>
    </>
  );
}

const styles = StyleSheet.create({ actions: { gap: 10 } });
