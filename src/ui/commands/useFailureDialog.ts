import { haptics } from '@/platform/haptics';
import { premiumAlert } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { commandFailure, type Explain, isRefusal } from './commandFailure';

type Telling = {
  /** Heads the dialog about a refusal, where that is said in words of its own. */
  refused?: string;
  /** Which of several records it was, such as the order's number. */
  detail?: string;
  explain?: Explain;
};

/**
 * Tells of a command that has failed, wherever the person is by then. The title says what was to be done, as its button
 * does.
 */
export function useFailureDialog() {
  const { language } = useI18n();
  return (title: string, error: unknown, { refused = title, detail, explain }: Telling = {}): void => {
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
