import { useState } from 'react';
import { z } from 'zod';
import { ticketPriorities } from '@/business/support/ticket';
import { useAuth } from '@/core/auth/AuthProvider';
import { useFormDraft } from '@/core/formDraft';
import { useMerchantWorkspaceIdentity } from '@/network/workspace/merchantWorkspace.queries';
import { randomUuid } from '@/platform/randomId';
import { openScreen } from '@/ui/openScreen';
import { ticketCategories } from './merchantTickets';
import type { NewTicket } from './merchantTickets.api';

const ticket: z.ZodType<NewTicket> = z.object({
  subject: z.string(),
  description: z.string(),
  category: z.enum(ticketCategories),
  priority: z.enum(ticketPriorities),
  relatedOrderId: z.string().optional(),
});
const isBegun = ({ subject, description }: NewTicket) => subject !== '' || description !== '';
const unsent = z.object({ form: z.string(), ticket: ticket.refine(isBegun), isSent: z.literal(false) });

type Draft = {
  form: string;
  ticket: NewTicket;
  /** Whether it has been sent, and may have arrived. */
  isSent: boolean;
};

export const newForm = (): Draft => ({
  form: randomUuid(),
  ticket: { subject: '', description: '', category: 'CATALOG', priority: 'medium' },
  isSent: false,
});

/** The new ticket that the store is writing to its operator. */
export function useNewTicketDraft() {
  const { operator, keepOperator } = useAddressee();
  const [draft, change] = useFormDraft<Draft>(`question to ${operator}`, newForm, unsent);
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

/** Gives a function that opens a new ticket about an order. What the store has written already stays. */
export function useAskAboutOrder() {
  const { change } = useNewTicketDraft();
  return (relatedOrderId: string) => {
    change((last) => {
      const category = isBegun(last.ticket) ? last.ticket.category : 'ORDER';
      return { ...last, ticket: { ...last.ticket, category, relatedOrderId } };
    });
    openScreen({ pathname: '/(merchant)/merchant-support', params: { tab: 'create' } });
  };
}
