import { haptics } from '@/platform/haptics';
import { premiumAlert } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { commandFailure, type Explain, isRefusal } from './commandFailure';

type FailureDialogOptions = {
  /** Title for a refusal, where it differs from the usual one. */
  refused?: string;
  /** Names the record, such as the number of the order. */
  detail?: string;
  explain?: Explain;
};

/**
 * Returns a function that shows a dialog about a failed command, also when the user has moved on to another screen. The
 * title names the command, in the words of its button.
 */
export function useFailureDialog() {
  const { language } = useI18n();
  return (title: string, error: unknown, { refused = title, detail, explain }: FailureDialogOptions = {}): void => {
    const reason = commandFailure(error, language, explain);
    if (reason === undefined) return;
    haptics.failure();
    premiumAlert(isRefusal(error) ? refused : title, reason, undefined, {
      variant: 'error',
      detail,
      outlivesScreen: true,
    });
  };
}
