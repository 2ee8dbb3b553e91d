import { useState } from 'react';
import { isConflict } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import { displayFinancialReference } from '@/finance/financialReference';
import { supportActionCopy } from '@/tickets/tickets.copy';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { deskCopy } from './desk.copy';
import { buildTenantSupportPatch, goOn, type Review } from './review';
import { isDraft, type TenantSupportTicket } from './tickets';
import { useTenantSupportDeleteTicket, useTenantSupportUpdateTicket } from './tickets.queries';

/** Unsent reviews by ticket id. */
const noReviews = (): Record<string, Review> => ({});

/** The operator's commands on tickets: answer, escalate and delete, with the unsent reviews. */
export function useTicketDesk() {
  const { language } = useI18n();
  const copy = deskCopy[language];
  const tellFailure = useFailureDialog();
  const update = useTenantSupportUpdateTicket();
  const remove = useTenantSupportDeleteTicket();
  const [reviews, setReviews] = useFormDraft('reviews of tickets', noReviews);
  /** The ticket as it was when the user decided to pass it on. */
  const [escalating, setEscalating] = useState<TenantSupportTicket>();

  const explain = (refusal: unknown) => (isConflict(refusal) ? supportActionCopy[language].conflict : undefined);
  /** Changes the review of a ticket, and begins it if there is none. */
  const change = (ticket: TenantSupportTicket, changed: Partial<Review> = {}) =>
    setReviews((last) => ({ ...last, [ticket.id]: { ...goOn(last[ticket.id], ticket), sent: undefined, ...changed } }));
  const end = (id: string) => setReviews(({ [id]: _, ...others }) => others);

  function finish(id: string) {
    // A review that was changed while it was being sent is kept.
    setReviews(({ [id]: review, ...others }) => (review && !review.sent ? { ...others, [id]: review } : others));
    premiumToast(copy.updateSuccess);
  }

  async function save(review: Review) {
    const patch = buildTenantSupportPatch(review);
    if (typeof patch === 'string') return premiumAlert(copy[patch]);
    change(review.base, { sent: patch });
    try {
      await update.mutateAsync({ seen: review.base, patch });
      finish(review.base.id);
    } catch (error) {
      tellFailure(copy.save, error, { detail: review.base.subject, explain });
    }
  }

  /** Resolves to whether the ticket was escalated. */
  async function escalate(reason: string): Promise<boolean> {
    if (!escalating) return false;
    const seen = escalating;
    const patch = { escalateToSuperAdmin: true, updateNote: reason || copy.escalationHint } as const;
    try {
      const ticket = await update.mutateAsync({ seen, patch });
      // Escalation makes a new version of the ticket. An unsent review continues from it, as the change is the user's
      // own.
      const review = reviews[seen.id];
      if (review?.base.updatedAt === seen.updatedAt) change(seen, { base: ticket });
      premiumToast(copy.updateSuccess);
      setEscalating(undefined);
      return true;
    } catch (error) {
      // What a colleague has changed is behind the sheet.
      if (isConflict(error)) setEscalating(undefined);
      tellFailure(copy.escalate, error, { detail: seen.subject, explain });
      return false;
    }
  }

  function askToDelete(ticket: TenantSupportTicket, onDeleted: () => void) {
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
              end(ticket.id);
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
  return { reviews, change, end, finish, isBusy, save, escalating, setEscalating, escalate, askToDelete };
}
