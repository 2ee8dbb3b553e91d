/*
 * Lists the direct requests, with counters and a link to the accounting screen above them. One
 * read feeds both the rows and the counters, so the numbers are counted on the device from the
 * same list. Pressing a row opens the request's detail screen by its id.
 */
import { awaitsCustomer, type DirectRequest } from '@/business/directRequests/directRequest';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { MenuCard } from '@/ui/widgets/MenuCard';
import { directRequestsCopy, requestTime } from '../directRequests.copy';
import { RequestRow, SummaryCards } from '../RequestParts';
import { useTenantDirectRequests } from '../tenantRequests.queries';

/** All direct requests of the operator's region. */
export function TenantDirectRequestsScreen() {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const requests = useTenantDirectRequests();
  // The head is built even while there is no data yet, which is why Counters accepts undefined.
  return (
    <ListPage
      title={copy.featureTitle}
      read={requests}
      failure={{ title: copy.requestFailed }}
      empty={<EmptyState icon="file-tray-outline" title={copy.emptyTenant} />}
      rows={requests.data}
      keyOf={({ id }) => id}
      renderRow={(request) => (
        <RequestRow
          request={request}
          note={`${inOwnDirection(request.customerName)} • ${requestTime(request.createdAt, language)}`}
          show={['status', 'approval', 'accounting']}
          onPress={() => openScreen({ pathname: '/(tenant)/direct-requests/[id]', params: { id: request.id } })}
        />
      )}
      head={
        <>
          <Counters requests={requests.data} />
          <MenuCard
            entries={[
              { icon: 'wallet-outline', label: copy.openAccounting, route: '/(tenant)/direct-requests/accounting' },
            ]}
          />
        </>
      }
    />
  );
}

/**
 * Delivered requests count as in progress here, unlike on the customer's side, as their cash may not have been
 * collected.
 */
function Counters({ requests }: { requests: DirectRequest[] | undefined }) {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  // Gives undefined, not 0, until the list has loaded, so that unknown can be told from none.
  const count = (isMeant: (request: DirectRequest) => boolean) => requests?.filter(isMeant).length;
  // The groups overlap and need not add up to the total. A request with status DELIVERED and
  // accounting status READY_FOR_COLLECTION counts under both inProgress and collectionPending, as
  // the one looks at status and the other at accountingStatus.
  return (
    <SummaryCards
      counts={[
        { label: copy.totalRequests, count: requests?.length },
        {
          label: copy.awaitingApproval,
          count: count(awaitsCustomer),
          tone: 'warning',
        },
        {
          label: copy.inProgress,
          count: count(({ status }) => ['SOURCING', 'ON_THE_WAY', 'DELIVERED'].includes(status)),
          tone: 'info',
        },
        {
          label: copy.collectionPending,
          count: count(({ accountingStatus }) =>
            ['READY_FOR_COLLECTION', 'COLLECTION_PENDING'].includes(accountingStatus),
          ),
          tone: 'success',
        },
      ]}
    />
  );
}
