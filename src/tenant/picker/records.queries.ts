import { keepPreviousData } from '@tanstack/react-query';
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { useTenantGeo } from '../areas/areas.queries';
import { listTenantMerchants } from '../partners/partners.api';
import { hasSeveralCities, pageOfRecords, type TenantRecordKind, withCities } from './records';
import { findRecord, type GeographyKind, type RecordFilters, searchRecords } from './records.api';

/** A place hardly ever gets another name. */
const NAMES_FRESH_MS = 5 * 60_000;
/** A form has several fields for the same list of stores. */
const STORES_FRESH_MS = 30_000;

/** One page of the records to choose from. Stores are searched on the phone. */
export function useRecordPage(kind: TenantRecordKind, filters: RecordFilters) {
  const isStore = kind === 'MERCHANT';
  const stores = useStores(isStore);
  const places = useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.recordOptions(), kind, JSON.stringify(filters)],
    read: (session) => searchRecords(session, kind as GeographyKind, filters),
    enabled: !isStore,
    placeholderData: keepPreviousData,
  });
  // Read by themselves: the areas can be chosen before the names of their cities have come, and without them.
  const coverage = useTenantGeo(places.data !== undefined && hasSeveralCities(places.data));
  if (!isStore) return { ...places, data: places.data && withCities(places.data, coverage.data?.cities ?? []) };
  return { ...stores, data: stores.data && pageOfRecords(stores.data.merchants, filters.q, filters.page) };
}

/** The name of the record with this id. */
export function useRecordName(kind: TenantRecordKind, id: string, enabled = true) {
  const isStore = kind === 'MERCHANT';
  const stores = useStores(isStore && enabled);
  const place = useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.recordNames(), kind, id],
    read: (session) => findRecord(session, kind as GeographyKind, id),
    needs: id,
    enabled: !isStore && enabled,
    staleTime: NAMES_FRESH_MS,
  });
  return {
    name: (isStore ? stores.data?.merchants.find((store) => store.id === id) : place.data)?.name,
    isLoading: place.isLoading,
  };
}

function useStores(enabled: boolean) {
  return useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.recordOptions(), 'MERCHANT'],
    read: listTenantMerchants,
    enabled,
    staleTime: STORES_FRESH_MS,
  });
}
