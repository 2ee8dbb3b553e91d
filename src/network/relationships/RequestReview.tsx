/*
 * Lets an operator decide a store's request: approve it with a markup or reject it with a reason.
 * Both buttons go through the one `decide`, which closes the sheet and shows a toast only after
 * success. Markup and reason are local state that lasts while the component is mounted, so the
 * parent has to mount it anew to get an empty form.
 */
import { useState } from 'react';
import { unlessChanged } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Sheet } from '@/ui/controls/Sheet';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { MerchantMarkupChoice } from '../markup/MerchantMarkupChoice';
import { type MarkupSelection, trimMarkupSelection, validMerchantMarkupSelection } from '../markup/markup';
import type { TenantRelationshipRequest } from './relationships';
import type { RequestDecision } from './relationships.api';
import { relationshipStatus, relationshipsCopy, reviewCopy } from './relationships.copy';

type RequestReviewProps = {
  /** The latest state of the request: a colleague may decide it while the sheet is open. */
  request: TenantRelationshipRequest;
  visible: boolean;
  onDecide: (decision: RequestDecision) => Promise<unknown>;
  onClose: () => void;
};

/** The sheet in which an operator approves a store's request with a markup, or rejects it with a reason. */
export function RequestReview({ request, visible, onDecide, onClose }: RequestReviewProps) {
  const { language } = useI18n();
  const copy = reviewCopy[language];
  const { saved } = relationshipsCopy[language];
  const store = request.merchant?.name;
  const { outcome, attempt } = useOutcome(copy.title, unlessChanged(copy.failed), store);
  const { onPress: decide, busy } = useSinglePress(async (decision: RequestDecision) => {
    // Returning here leaves the sheet open with the markup and the reason as they were, so the
    // operator can try again without typing anew.
    if (!(await attempt(() => onDecide(decision)))) return;
    onClose();
    premiumToast(store ? `${inOwnDirection(store)}: ${saved}` : saved);
  });
  // `busy` is left out because the operator's own decision may already show in `request` while it
  // is still being saved, and would then be reported as made by someone else. `visible` does the
  // same for the time after closing.
  const isDecided = visible && !busy && request.status !== 'PENDING';
  const isLocked = busy || isDecided;
  // The default markup is valid from the start, so approval needs no input. A custom percentage of
  // "12.5" can be approved; "101" or an empty text disables the button.
  const [markup, setMarkup] = useState<MarkupSelection>({ mode: 'DEFAULT' });
  // Kept as typed and trimmed only for the check and for sending: " Too far away " is sent as "Too
  // far away", and blanks alone leave the reject button disabled.
  const [reason, setReason] = useState('');

  return (
    <Sheet visible={visible} title={store || copy.title} busy={busy} onClose={onClose}>
      {isDecided && <CodText error>{`${copy.decided} ${relationshipStatus(request.status, language)}`}</CodText>}
      <CodText>{copy.markup}</CodText>
      <MerchantMarkupChoice value={markup} onChange={setMarkup} disabled={isLocked} />
      {outcome && <CodText error>{outcome.text}</CodText>}
      <CodButton
        label={copy.approve}
        disabled={isLocked || !validMerchantMarkupSelection(markup)}
        onPress={() => decide({ decision: 'APPROVED', markup: trimMarkupSelection(markup) })}
      />
      <CodField
        label={copy.reason}
        placeholder={copy.reasonPlaceholder}
        value={reason}
        onChange={setReason}
        disabled={isLocked}
        maxLength={2000}
        multiline
      />
      <CodButton
        danger
        label={copy.reject}
        disabled={isLocked || reason.trim() === ''}
        onPress={() => decide({ decision: 'REJECTED', reason: reason.trim() })}
      />
    </Sheet>
  );
}
