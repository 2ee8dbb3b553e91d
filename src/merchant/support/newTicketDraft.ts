import { useState } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { useFormDraft } from '@/core/formDraft';
import { useMerchantWorkspaceIdentity } from '@/network/workspace/merchantWorkspace.queries';
import { randomUuid } from '@/platform/randomId';
import { openScreen } from '@/ui/openScreen';
import type { NewTicket } from './merchantTickets.api';

export const newForm = () => ({
  form: randomUuid(),
  ticket: { subject: '', description: '', category: 'CATALOG', priority: 'medium' } as NewTicket,
});

/** The new ticket that the store is writing to its operator. */
export function useNewTicketDraft() {
  const { operator, keepOperator } = useAddressee();
  const [draft, change] = useFormDraft(`question to ${operator}`, newForm);
  return { operator, keepOperator, draft, change };
}

/**
 * Id of the operator for whom a new question is written. Until the server has named the one that the store works for, it
 * is the session's. It stays the same while the user types, so that the text does not leave the form.
 */
function useAddressee() {
  const { user } = useAuth();
  const { data: workspace } = useMerchantWorkspaceIdentity();
  const [kept, keepOperator] = useState<string>();
  return { operator: kept ?? workspace?.tenant.id ?? user?.tenantId ?? '', keepOperator };
}

/** Gives a function that opens a new ticket about an order. A ticket that is being written stays as it is. */
export function useAskAboutOrder() {
  const { change } = useNewTicketDraft();
  return (relatedOrderId: string) => {
    change((last) => {
      const { subject, description } = last.ticket;
      if (subject || description) return last;
      return { ...last, ticket: { ...last.ticket, category: 'ORDER', relatedOrderId } };
    });
    openScreen({ pathname: '/(merchant)/merchant-support', params: { tab: 'create' } });
  };
}
