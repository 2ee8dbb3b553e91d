import { hasApiErrorCode } from '@/core/apiError';
import { Button, type ButtonProps } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';

type PdfButtonProps = Pick<ButtonProps, 'label' | 'kind' | 'style'> & {
  /** What the document is about, where a page has several. */
  subject?: string;
  /** Heads the message about a document that has not come. */
  failure?: string;
  /** Hands the document to another app. */
  share: () => Promise<unknown>;
};

/** Hands a printed document on. Nothing was to be changed, so after a failure nobody has to wonder whether it was. */
export function PdfButton({ label, subject, failure = label, share, ...button }: PdfButtonProps) {
  const { language } = useI18n();

  function tellFailure(error: unknown) {
    if (hasApiErrorCode(error, 'SESSION_CHANGED')) return;
    const options = { variant: 'error', detail: subject, outlivesScreen: true } as const;
    premiumAlert(failure, errorText(error, language), undefined, options);
  }
  return (
    <Button
      {...button}
      icon="document-text-outline"
      label={label}
      spokenLabel={subject ? `${label} · ${subject}` : label}
      onPress={() => share().catch(tellFailure)}
    />
  );
}
