/*
 * Puts the signed-in customer's direct requests on one page, with a button to start a new one and
 * four counters above the rows. The rows, the read state and the counters come from a single
 * query, which reads again every 15 seconds, so they change together. Pressing a row opens that
 * request's own page by its id.
 */
import { awaitsCustomer, type DirectRequest } from '@/business/directRequests/directRequest';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { useCustomerDirectRequests } from '../customerRequests.queries';
import { directRequestsCopy, requestTime } from '../directRequests.copy';
import { RequestRow, SummaryCards } from '../RequestParts';

/** The customer's direct requests, for things that no store lists, and the button for a new one. */
export function CustomerDirectRequestsScreen() {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const requests = useCustomerDirectRequests();
  return (
    <ListPage
      title={copy.featureTitle}
      read={requests}
      failure={{ title: errorText(requests.error, language) ?? copy.requestFailed }}
      empty={<EmptyState icon="file-tray-outline" title={copy.emptyCustomer} />}
      rows={requests.data}
      keyOf={({ id }) => id}
      renderRow={(request) => (
        <RequestRow
          request={request}
          note={requestTime(request.createdAt, language)}
          detail={request.deliveryAddress}
          show={['status', 'approval']}
          onPress={() => openScreen({ pathname: '/(customer)/direct-requests/[id]', params: { id: request.id } })}
        />
      )}
      head={
        <>
          <Card title={copy.featureTitle} subtitle={copy.featureSubtitle}>
            <Button
              icon="clipboard-outline"
              label={copy.newRequest}
              onPress={() => openScreen('/(customer)/direct-requests/new')}
            />
          </Card>
          <Counters requests={requests.data} />
        </>
      }
    />
  );
}

/**
 * The three counters below the total need not add up to it: a request at CANCELLED, for example,
 * is in neither of the two status lists here.
 */
function Counters({ requests }: { requests: DirectRequest[] | undefined }) {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  // Stays undefined until the list has been read, so that an unknown count is not handed on as 0.
  // An empty list does give 0.
  const count = (isMeant: (request: DirectRequest) => boolean) => requests?.filter(isMeant).length;
  // Builds a test for count: isAt('DELIVERED') returns a function that is true for requests whose
  // status is exactly that code.
  const isAt =
    (...statuses: string[]) =>
    ({ status }: DirectRequest) =>
      statuses.includes(status);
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
          count: count(isAt('APPROVED_BY_CUSTOMER', 'SOURCING', 'ON_THE_WAY')),
          tone: 'info',
        },
        { label: copy.delivered, count: count(isAt('DELIVERED')), tone: 'success' },
      ]}
    />
  );
}
