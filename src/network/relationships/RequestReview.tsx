import { useState } from 'react';
import { Sheet } from '@/ui/controls/Sheet';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { MerchantMarkupChoice } from '../markup/MerchantMarkupChoice';
import { type MarkupSelection, sentMarkup, validMerchantMarkupSelection } from '../markup/markup';
import type { TenantRelationshipRequest } from './relationships';
import type { RequestDecision } from './relationships.api';
import { reviewCopy } from './relationships.copy';

type RequestReviewProps = {
  request: TenantRelationshipRequest;
  visible: boolean;
  busy: boolean;
  /** Why the last decision has not been saved. */
  failure: string | undefined;
  onDecide: (decision: RequestDecision) => unknown;
  onClose: () => void;
};

/** The operator takes the store on, with a markup for it, or says why not. */
export function RequestReview({ request, visible, busy, failure, onDecide, onClose }: RequestReviewProps) {
  const { language } = useI18n();
  const copy = reviewCopy[language];
  const [markup, setMarkup] = useState<MarkupSelection>({ mode: 'DEFAULT' });
  const [reason, setReason] = useState('');

  return (
    <Sheet visible={visible} title={request.merchant?.name || copy.title} busy={busy} onClose={onClose}>
      <CodText>{copy.markup}</CodText>
      <MerchantMarkupChoice value={markup} onChange={setMarkup} disabled={busy} />
      {failure && <CodText error>{failure}</CodText>}
      <CodButton
        label={copy.approve}
        disabled={busy || !validMerchantMarkupSelection(markup)}
        onPress={() => onDecide({ decision: 'APPROVED', markup: sentMarkup(markup) })}
      />
      <CodField
        label={copy.reason}
        placeholder={copy.reasonPlaceholder}
        value={reason}
        onChange={setReason}
        disabled={busy}
        maxLength={2000}
        multiline
      />
      <CodButton
        danger
        label={copy.reject}
        disabled={busy || reason.trim() === ''}
        onPress={() => onDecide({ decision: 'REJECTED', reason: reason.trim() })}
      />
    </Sheet>
  );
}
