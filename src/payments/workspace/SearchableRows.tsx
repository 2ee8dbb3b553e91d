import { type ReactNode, useState } from 'react';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { useSession } from '@/ui/reads/useSession';
import { gatewayStatus } from '../gatewayLabels';
import { PagedRows } from './PagedRows';
import { type Filter, matching } from './rows';
import { shamCashCopy } from './shamCash.copy';

type SearchableRowsProps<Row> = {
  rows: readonly Row[];
  textsOf: (row: Row) => string[];
  searchLabel: string;
  /** Search text to begin with. */
  search?: string;
  empty: ReactNode;
  /** Wraps the search fields, for example to fold them away. */
  Filters?: (props: { isActive: boolean; children: ReactNode }) => ReactNode;
  children: (row: Row) => ReactNode;
};

const Shown = ({ children }: { children: ReactNode }) => children;

/** A list with a search field and a choice of status, ten rows at a time. */
export function SearchableRows<Row extends { id: string; status: string }>({
  rows,
  textsOf,
  searchLabel,
  search = '',
  empty,
  Filters = Shown,
  children,
}: SearchableRowsProps<Row>) {
  const { language } = useCodUI();
  const role = useSession()?.role;
  const copy = shamCashCopy[language];
  const [filter, setFilter] = useState<Filter>({ search, status: '' });
  const found = matching(rows, filter, textsOf);
  const statuses = [...new Set(rows.map(({ status }) => status))];

  const change = (changed: Partial<Filter>) => setFilter({ ...filter, ...changed });

  return (
    <>
      <Filters isActive={filter.search.trim() !== '' || filter.status !== ''}>
        <CodField
          label={searchLabel}
          value={filter.search}
          maxLength={120}
          onChange={(typed) => change({ search: typed })}
        />
        <CodChoice
          label={copy.status}
          value={filter.status}
          options={[
            { id: '', name: copy.allStatuses },
            ...statuses.map((id) => ({ id, name: gatewayStatus(id, language, role) })),
          ]}
          onChange={(status) => change({ status })}
        />
      </Filters>
      <PagedRows key={JSON.stringify(filter)} rows={found}>
        {children}
      </PagedRows>
      {found.length === 0 && empty}
    </>
  );
}
