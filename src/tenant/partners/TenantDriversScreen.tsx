/*
 * Lists the drivers with a search field, filter chips and a button for more rows. The whole list
 * is read once and then narrowed on the device: findDrivers applies the filter and the search
 * text, and a slice limits how many cards are drawn. Filter, text and row limit share one state
 * object, so a change to one can reset another in the same update.
 */
import { useState } from 'react';
import { Button } from '@/ui/controls/Button';
import { Chip } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { SearchField } from '@/ui/controls/SearchField';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { RecordCard } from '../kit/RecordCard';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { availabilityOf, type DriverFilter, driverFilters, findDrivers } from './drivers';
import { availabilityBadge, driverFilterCopy, driversCopy } from './drivers.copy';
import type { TenantDriver } from './partners';
import { useTenantDrivers } from './partners.queries';

/**
 * Both the number of rows at the start and the step by which the button adds more.
 */
const ROWS_AT_ONCE = 50;

/** The drivers in the operator's region, including those who deliver for a single store. */
export function TenantDriversScreen() {
  const { language } = useI18n();
  const { menu, common } = tenantMobileCopy(language);
  const copy = driversCopy[language];
  const drivers = useTenantDrivers();
  const [view, setView] = useState({ filter: 'all' as DriverFilter, search: '', rows: ROWS_AT_ONCE });
  // The order of the spreads is the rule: the row limit goes back to 50 unless the change itself
  // sets it. After "more" the limit is 100; typing in the search then returns it to 50, so a new
  // result starts short again.
  const change = (changed: Partial<typeof view>) => setView((now) => ({ ...now, rows: ROWS_AT_ONCE, ...changed }));
  // Stays undefined until the drivers are loaded, which also keeps the "more" button away. The
  // full result is kept, because the button compares its length with the row limit.
  const found = drivers.data && findDrivers(drivers.data.drivers, view.filter, view.search);

  // The empty text depends on the unfiltered list: if it holds drivers, the filter or search found
  // none, otherwise there are none at all. With 120 matches the page shows 50, then 100, then 120,
  // and the button goes because 120 is not above 150.
  return (
    <ListPage
      title={menu.drivers}
      read={drivers}
      failure={{ title: common.error, body: queryErrorCopy(language) }}
      loading={<EmptyState icon="bicycle-outline" title={common.loading} />}
      empty={<EmptyState icon="bicycle-outline" title={drivers.data?.drivers.length ? copy.noMatch : common.empty} />}
      rows={found?.slice(0, view.rows)}
      keyOf={({ id }) => id}
      renderRow={(driver) => <DriverCard driver={driver} />}
      head={
        <>
          <SearchField placeholder={copy.search} text={view.search} onChange={(search) => change({ search })} />
          <TenantFilterGroup>
            {(Object.keys(driverFilters) as DriverFilter[]).map((filter) => (
              <Chip
                key={filter}
                label={driverFilterCopy[language][filter]}
                selected={filter === view.filter}
                onPress={() => change({ filter })}
              />
            ))}
          </TenantFilterGroup>
        </>
      }
      foot={
        found &&
        found.length > view.rows && (
          <Button kind="secondary" label={copy.more} onPress={() => change({ rows: view.rows + ROWS_AT_ONCE })} />
        )
      }
    />
  );
}

function DriverCard({ driver }: { driver: TenantDriver }) {
  const { language } = useI18n();
  const { notAvailable } = tenantMobileCopy(language).common;
  const copy = driversCopy[language];
  const { id, name, email, phone, relationshipType, vehicleType } = driver;
  // Whatever is not STORE_OWNED reads as belonging to the network, including a missing type. The
  // badge list checks for a missing type itself and leaves the badge out, so that wording is not
  // shown for it.
  const relationship = relationshipType === 'STORE_OWNED' ? copy.ofStore : copy.ofNetwork;
  return (
    <RecordCard
      title={name || email || notAvailable}
      contact={localeValue(email ?? phone ?? notAvailable, language)}
      badges={[
        ...(relationshipType ? [{ label: relationship, variant: 'info' as const }] : []),
        availabilityBadge(availabilityOf(driver), language),
      ]}
      lines={[`${copy.vehicle}: ${vehicleLabel(vehicleType, language, notAvailable)}`]}
      onPress={() => openScreen({ pathname: '/(tenant)/drivers/[id]', params: { id } })}
    />
  );
}
