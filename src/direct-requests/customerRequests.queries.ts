import { api } from '@/business/adapter';
import type { DirectRequest } from '@/business/directRequests/directRequest';
import { type DirectRequestInput, directRequestCreatePayload } from '@/business/directRequests/directRequests';
import { beforeSending } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { settle } from '@/core/settle';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

/** The operator prices and brings what was asked for while the customer looks on. */
export const REQUEST_ANEW_MS = 15_000;

export function useCustomerDirectRequests() {
  return useSessionQuery({
    role: 'customer',
    key: qk.directRequests.customerList(),
    read: (customer) => api().directRequests.customerList(customer),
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
  /** Which of the forms that somebody has opened. */
  form: string;
  /** The requests that there were before the form was first sent. */
  known: DirectRequest[] | undefined;
};

/** Resolves to the new request. The list tells of one whose answer got lost: it has one more of these words. */
export function useCreateCustomerDirectRequest() {
  return useCommand<NewRequest, DirectRequest | undefined>({
    role: 'customer',
    // The list does not have it yet, and a second form would ask for the same again.
    lock: () => 'new direct request',
    plan: async (customer, { input, form, known }) => {
      const list = () => api().directRequests.customerList(customer);
      const before = known ?? (await beforeSending(list()));
      const intent = directRequestCreatePayload(input);
      const newIn = (requests: DirectRequest[]) =>
        requests.find(
          ({ id, title, description }) =>
            title === intent.title &&
            description === intent.description &&
            !before.some((earlier) => earlier.id === id),
        );
      const after = await settle({
        record: 'new direct request',
        intent,
        form,
        before,
        send: async (earlier) => [await api().directRequests.customerCreate(customer, input), ...earlier],
        read: list,
        isDone: (now) => newIn(now) !== undefined,
      });
      return newIn(after);
    },
    changes: () => [qk.directRequests.any()],
  });
}

/** Counts for the quote that was on view. One that has changed since is refused, and read anew. */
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
