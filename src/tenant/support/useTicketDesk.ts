import { useState } from 'react';
import { isConflict } from '@/core/apiError';
import { displayFinancialReference } from '@/finance/financialReference';
import { ticketActionCopy } from '@/tickets/tickets.copy';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { deskCopy } from './desk.copy';
import { patchOf, type Review } from './review';
import { isDraft, type TenantTicket } from './tickets';
import { useDeleteTicket, useUpdateTicket } from './tickets.queries';

/** What the operator's team does with a ticket: answer it, pass it on, take it back. */
export function useTicketDesk() {
  const { language } = useI18n();
  const copy = deskCopy[language];
  const tellFailure = useFailureDialog();
  const update = useUpdateTicket();
  const remove = useDeleteTicket();
  const [review, setReview] = useState<Review>();

  const explain = (refusal: unknown) => (isConflict(refusal) ? ticketActionCopy[language].conflict : undefined);
  const change = (changed: Partial<Review>) => setReview((last) => last && { ...last, ...changed });

  async function save() {
    const patch = review && patchOf(review);
    if (!patch) return;
    if (typeof patch === 'string') return premiumAlert(copy[patch]);
    try {
      await update.mutateAsync({ seen: review.base, patch });
      setReview(undefined);
      premiumToast(copy.updateSuccess);
    } catch (error) {
      tellFailure(copy.save, error, { detail: review.base.subject, explain });
    }
  }

  /** Resolves to whether it was done. */
  async function escalate(seen: TenantTicket, reason: string): Promise<boolean> {
    const patch = { escalateToSuperAdmin: true, updateNote: reason || copy.escalationHint } as const;
    try {
      const ticket = await update.mutateAsync({ seen, patch });
      // What is being written meanwhile goes on from one's own change.
      setReview((last) => (last?.base.updatedAt === seen.updatedAt ? { ...last, base: ticket } : last));
      premiumToast(copy.updateSuccess);
      return true;
    } catch (error) {
      tellFailure(copy.escalate, error, { detail: seen.subject, explain });
      return false;
    }
  }

  function askToDelete(ticket: TenantTicket, onDeleted: () => void) {
    if (!isDraft(ticket)) return premiumAlert(copy.deleteBlocked);
    premiumAlert(
      copy.deleteTitle,
      copy.deleteDesc,
      [
        { text: copy.cancel, style: 'cancel' },
        {
          text: copy.confirmDelete,
          style: 'destructive',
          onPress: async () => {
            try {
              await remove.mutateAsync(ticket);
              setReview((last) => (last?.base.id === ticket.id ? undefined : last));
              onDeleted();
              premiumToast(copy.deleteSuccess);
            } catch (error) {
              tellFailure(copy.confirmDelete, error, { detail: ticket.subject, explain });
            }
          },
        },
      ],
      { detail: displayFinancialReference(ticket.id) },
    );
  }

  const isBusy = update.isPending || remove.isPending;
  return { review, setReview, change, isBusy, save, escalate, askToDelete };
}
