import { api } from '@/business/adapter';
import type { DirectRequest } from '@/business/directRequests/directRequest';
import { type DirectRequestInput, directRequestCreatePayload } from '@/business/directRequests/directRequests';
import { ask } from '@/core/ask';
import { qk } from '@/core/queryKeys';
import { sameText } from '@/core/sameText';
import { useCommand } from '@/ui/commands/useCommand';
import { showNewRecord, useSessionQuery } from '@/ui/reads/useSessionQuery';

/** How often requests on view are read again, as their state changes while the customer waits. */
export const REQUEST_ANEW_MS = 15_000;

export function useCustomerDirectRequests() {
  return useSessionQuery({
    role: 'customer',
    key: qk.directRequests.customerList(),
    read: (customer) => api().directRequests.customerList(customer),
    refetchInterval: REQUEST_ANEW_MS,
  });
}

export function useCustomerDirectRequest(id: string) {
  return useSessionQuery({
    role: 'customer',
    key: qk.directRequests.customerDetails(id),
    read: (customer) => api().directRequests.customerDetails(customer, id),
    needs: id,
    refetchInterval: REQUEST_ANEW_MS,
  });
}

type NewRequest = {
  input: DirectRequestInput;
  /** Identifies the form, so that it creates one request however often it is sent. */
  form: string;
  /** The requests that existed before the form was first sent. */
  known: DirectRequest[] | undefined;
};

/** Finds a new request by its texts, as the client does not know its id when the answer was lost. */
export function newRequestIn(
  requests: DirectRequest[] | undefined,
  { title, description }: Pick<DirectRequestInput, 'title' | 'description'>,
  before: DirectRequest[],
): DirectRequest | undefined {
  return requests?.find(
    (request) =>
      sameText(request.title, title) &&
      sameText(request.description, description) &&
      !before.some(({ id }) => id === request.id),
  );
}

/** Resolves to the new request, which is found in the list when the answer was lost. */
export function useCreateCustomerDirectRequest() {
  return useCommand<NewRequest, DirectRequest | undefined>({
    role: 'customer',
    // One form at a time: until the list contains the first request, a second form would create it again.
    lock: () => 'new direct request',
    plan: (customer, { input, form, known }) =>
      ask({
        record: 'new direct request',
        intent: directRequestCreatePayload(input),
        form,
        known,
        create: (key) => api().directRequests.customerCreate(customer, input, key),
        list: () => api().directRequests.customerList(customer),
        find: (listed, before) => newRequestIn(listed, input, before),
      }),
    show: (cache, created, _, customer) =>
      // An answer may hold no more than the id. Without its texts, it would look as if they were lost.
      created?.title &&
      showNewRecord(cache, customer, created, {
        lists: qk.directRequests.customerList(),
        page: qk.directRequests.customerDetails(created.id),
      }),
    changes: () => [qk.directRequests.any()],
  });
}

/** Decides on the quote that was on view. The server refuses the decision if the request has changed since. */
function useDecideOnQuote(id: string, decide: 'customerApprove' | 'customerReject', decision: 'APPROVED' | 'REJECTED') {
  return useCommand<DirectRequest, DirectRequest>({
    role: 'customer',
    shownBy: qk.directRequests.customerDetails(id),
    plan: (customer, seen) => ({
      record: `direct request ${id}`,
      intent: [decision, seen.updatedAt],
      before: seen,
      send: () => api().directRequests[decide](customer, id, seen.updatedAt),
      read: () => api().directRequests.customerDetails(customer, id),
      isDone: ({ customerApprovalState }) => customerApprovalState === decision,
    }),
    changes: () => [qk.directRequests.any()],
  });
}

export const useApproveCustomerDirectQuote = (id: string) => useDecideOnQuote(id, 'customerApprove', 'APPROVED');
export const useRejectCustomerDirectQuote = (id: string) => useDecideOnQuote(id, 'customerReject', 'REJECTED');
