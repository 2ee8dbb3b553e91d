import { hasApiErrorCode } from '@/core/apiError';
import { Button, type ButtonProps } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';

type PdfButtonProps = Pick<ButtonProps, 'label' | 'kind' | 'style'> & {
  /** What the document is about, on a page with several such buttons. */
  subject?: string;
  /** Title of the message when the document could not be shared. */
  failure?: string;
  /** Loads the document and hands it to another app. */
  share: () => Promise<unknown>;
};

/**
 * Button that shares a PDF. It changes nothing on the server, so a failure is told without the words for an uncertain
 * outcome.
 */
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
