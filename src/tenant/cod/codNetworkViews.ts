import type { Batch, CodCurrency, CodOverview, codRoleCapabilities } from './cashNetwork';
import type { CodChange } from './cashNetwork.queries';

export const codNetworkViews = ['overview', 'custody', 'batches', 'points', 'policy', 'reports'] as const;
/**
 * The ways in which money comes in. Only the cash points belong to the cash network; the others have their own records.
 */
export const collectionMethods = ['points', 'sham', 'bank', 'handover'] as const;
export type CodNetworkView = (typeof codNetworkViews)[number] | (typeof collectionMethods)[number];

/** The open editor. Without an id, `point` creates a new cash point. */
export type CodEditorState =
  { kind: 'policy' } | { kind: 'point'; id?: string } | { kind: 'batch' } | { kind: 'receive'; id: string };

/** The filters are kept when the user turns to another view, and the currency applies to all views. */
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

/** Props of each view of the network. */
export type NetworkProps = {
  overview: CodOverview;
  rights: ReturnType<typeof codRoleCapabilities>;
  /** No change is being sent, and the outcome of the last one is known. */
  canAct: boolean;
  act: (change: CodChange) => Promise<void>;
  open: (editor: CodEditorState) => Promise<void>;
  showDetails: (batch: Batch) => void;
  onView: (view: CodNetworkView) => void;
  filters: NetworkFilters;
  filter: (changed: Partial<NetworkFilters>) => void;
};
