/*
 * Shows either a list of stores with their driver counts or the drivers of a single store,
 * depending on whether the route carries a merchantId. Both views use the same paged query, whose
 * stores already contain their drivers, so no second request is made for them. A store's card
 * opens the store-drivers route with that store's id. In the view of one store, pressing a driver
 * puts the driver and the store into state, which feeds the sheet.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { membershipStatusLabel } from '@/network/memberships/membershipStatus';
import type { StoreDriver } from '@/network/ownDrivers/storeDriver';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { SettlementNote } from '@/ui/kits/feature/FeatureParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { RecordCard } from '../kit/RecordCard';
import { DriverLinkSheet } from './DriverLinkSheet';
import { MorePages } from './MorePages';
import type { OwnDriverStore } from './ownDriverReports';
import { pagesCopy, storeDriversCopy } from './ownDriverReports.copy';
import { useOwnDriverStores } from './ownDriverReports.queries';

/** Stores with the number of their own drivers, or the drivers of one store if the route names it. */
export function TenantStoreDrivers() {
  const { language } = useI18n();
  const copy = storeDriversCopy[language];
  const { loading, unread, retry } = pagesCopy[language];
  // Decides two things that must agree: the scope of the query below and which component draws a
  // row.
  const { merchantId } = useLocalSearchParams<{ merchantId?: string }>();
  const pages = useOwnDriverStores({ merchantId });
  // Store and driver sit in one value so that they are set and cleared together, and the sheet
  // can't get a driver with another store.
  const [opened, setOpened] = useState<{ store: OwnDriverStore; driver: StoreDriver }>();

  // The reports button passes merchantId on as it is: from the view of one store the report covers
  // that store, and from the full list the id is undefined and the report covers all stores.
  return (
    <>
      <ListPage
        title={copy.title}
        subtitle={copy.subtitle}
        home="/(tenant)/profile"
        read={pages}
        failure={{ title: unread, retry }}
        loading={<EmptyState icon="storefront-outline" title={loading} />}
        empty={<EmptyState icon="storefront-outline" title={copy.noStores} />}
        rows={pages.data?.pages.flatMap(({ stores }) => stores)}
        keyOf={({ id }) => id}
        renderRow={(store) =>
          merchantId ? (
            <OneStore store={store} onOpen={(driver) => setOpened({ store, driver })} />
          ) : (
            <StoreCard store={store} />
          )
        }
        head={
          <View style={buttonRow}>
            <Button
              kind="secondary"
              icon="receipt-outline"
              label={copy.reports}
              onPress={() => openScreen({ pathname: '/(tenant)/store-driver-reports', params: { merchantId } })}
              style={inButtonRow(2)}
            />
            <Button
              kind="secondary"
              icon="refresh"
              label={copy.refresh}
              onPress={() => pages.refetch()}
              style={inButtonRow(2)}
            />
          </View>
        }
        foot={<MorePages pages={pages} />}
      />
      <DriverLinkSheet opened={opened} onClose={() => setOpened(undefined)} />
    </>
  );
}

/**
 * Counts only drivers whose status is ACTIVE: with two active drivers and one of another status
 * the text starts with 2. OneStore still lists all three, so its list can be longer than the
 * number. It calls a hook itself, so a card has to call it on every render and not inside a
 * condition.
 */
function useLinkedCount({ drivers }: OwnDriverStore): string {
  const { language } = useI18n();
  const count = drivers.filter(({ status }) => status === 'ACTIVE').length;
  return `${formatCount(count, language)} ${storeDriversCopy[language].linked}`;
}

function StoreCard({ store }: { store: OwnDriverStore }) {
  const { language } = useI18n();
  const { viewDrivers } = storeDriversCopy[language];
  // The param has to be called merchantId, because that is the name under which the route is read.
  const open = () => openScreen({ pathname: '/(tenant)/store-drivers', params: { merchantId: store.id } });
  return (
    <Card title={store.name} subtitle={useLinkedCount(store)}>
      <SettlementNote mode={store.mode} />
      <Button kind="secondary" label={viewDrivers} spokenLabel={`${viewDrivers}: ${store.name}`} onPress={open} />
    </Card>
  );
}

function OneStore({ store, onOpen }: { store: OwnDriverStore; onOpen: (driver: StoreDriver) => void }) {
  const { language } = useI18n();
  const { noDrivers, viewDriver } = storeDriversCopy[language];
  // An empty name falls back to the email, since || also passes over ''. A status without a label
  // gives an empty contact line. Drivers are listed whatever their status, so the empty state
  // appears only if the store has none at all.
  return (
    <View style={styles.store}>
      <Card title={store.name} subtitle={useLinkedCount(store)}>
        <SettlementNote mode={store.mode} />
      </Card>
      {store.drivers.length === 0 && <EmptyState icon="bicycle-outline" title={noDrivers} />}
      {store.drivers.map((driver) => (
        <RecordCard
          key={driver.id}
          title={driver.name || driver.email}
          contact={membershipStatusLabel(driver.status, language) ?? ''}
          lines={[viewDriver]}
          onPress={() => onOpen(driver)}
        />
      ))}
    </View>
  );
}

/**
 * The store's card and its drivers' cards together are a single row of the list, so the space
 * between them has to be set here.
 */
const styles = StyleSheet.create({ store: { gap: 12 } });
