import { useTenantDrivers, useTenantMerchants } from '../partners/partners.queries';
import type { Batch, CodCurrency, CodOverview, codRoleCapabilities } from './cashNetwork';
import type { CodChange } from './cashNetwork.queries';

export const codNetworkViews = ['overview', 'custody', 'batches', 'points', 'policy', 'reports'] as const;
/** How money comes in. Each has a way of its own, of which only the first belongs to the network. */
export const collectionMethods = ['points', 'sham', 'bank', 'handover'] as const;
export type CodNetworkView = (typeof codNetworkViews)[number] | (typeof collectionMethods)[number];

/** A point without an id is a new one. */
export type CodEditorState =
  { kind: 'policy' } | { kind: 'point'; id?: string } | { kind: 'batch' } | { kind: 'receive'; id: string };

/** What is looked for stays when somebody turns to another view, and the currency holds for all of them. */
export const noFilters = {
  currency: '' as '' | CodCurrency,
  batch: '',
  status: '',
  from: '',
  to: '',
  batchPage: 1,
  holderType: '',
  order: '',
  alertsOnly: false,
  point: '',
  pointStatus: '',
};
export type NetworkFilters = typeof noFilters;

/** What each view of the network gets. */
export type NetworkProps = {
  overview: CodOverview;
  rights: ReturnType<typeof codRoleCapabilities>;
  /** Nothing is on its way, and the outcome of the last change is known. */
  canAct: boolean;
  act: (change: CodChange) => Promise<void>;
  open: (editor: CodEditorState) => Promise<void>;
  showDetails: (batch: Batch) => void;
  onView: (view: CodNetworkView) => void;
  filters: NetworkFilters;
  filter: (changed: Partial<NetworkFilters>) => void;
};

/** An id stands for whoever the lists do not know. */
export function useDriverNames(): (id: string) => string {
  const { data } = useTenantDrivers();
  return (id) => data?.drivers.find((driver) => driver.id === id)?.name || id;
}

export function useMerchantNames(): (id: string) => string {
  const { data } = useTenantMerchants();
  return (id) => data?.merchants.find((merchant) => merchant.id === id)?.name || id;
}
