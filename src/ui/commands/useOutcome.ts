import { useState } from 'react';
import { isConflict } from '@/core/apiError';
import { useI18n } from '../language/I18nProvider';
import { useIsStillHere } from '../page/useIsStillHere';
import { commandFailure, type Explain } from './commandFailure';
import { useFailureDialog } from './useFailureDialog';

export type Outcome = {
  text: string;
  isDone: boolean;
  /** Whether another user has changed the record meanwhile, so that it has to be read again. */
  isOutdated?: boolean;
};

/**
 * Runs a command and keeps its outcome for a `CommandOutcome` beside the button. If the command fails after the user
 * has left the screen, a dialog says so. `title` and `detail` are for that dialog: the command and the record.
 */
export function useOutcome(title: string, explain?: Explain, detail?: string) {
  const { language } = useI18n();
  const isStillHere = useIsStillHere();
  const tellElsewhere = useFailureDialog();
  const [outcome, setOutcome] = useState<Outcome>();

  return {
    outcome,
    setOutcome,
    /** Runs the command and resolves to whether it succeeded. `done` is the message for success. */
    async attempt(command: () => Promise<unknown>, done?: string, explainThis = explain): Promise<boolean> {
      setOutcome(undefined);
      try {
        await command();
        if (done) setOutcome({ text: done, isDone: true });
        return true;
      } catch (error) {
        const text = commandFailure(error, language, explainThis);
        if (text) setOutcome({ text, isDone: false, isOutdated: isConflict(error) });
        if (!isStillHere()) tellElsewhere(title, error, { explain: explainThis, detail });
        return false;
      }
    },
  };
}
