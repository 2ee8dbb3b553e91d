import { useState } from 'react';
import { isConflict } from '@/core/apiError';
import { useI18n } from '../language/I18nProvider';
import { useIsStillHere } from '../page/useIsStillHere';
import { commandFailure, type Explain } from './commandFailure';
import { useFailureDialog } from './useFailureDialog';

export type Outcome = {
  text: string;
  isDone: boolean;
  /** Somebody else has changed the record meanwhile: it is to be read again. */
  isOutdated?: boolean;
};

/**
 * For a command whose outcome stands beside its button, in a `CommandOutcome`. Somebody who has gone on to another
 * screen is told of a failure there, under the given title. The detail says which of several records it was.
 */
export function useOutcome(title: string, explain?: Explain, detail?: string) {
  const { language } = useI18n();
  const isStillHere = useIsStillHere();
  const tellElsewhere = useFailureDialog();
  const [outcome, setOutcome] = useState<Outcome>();

  return {
    outcome,
    setOutcome,
    /** Carries the command out, and resolves to whether it was done. A refusal may need an explanation of its own. */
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
