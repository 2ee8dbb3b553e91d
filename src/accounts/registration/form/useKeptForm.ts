import { useEffect, useRef, useState } from 'react';
import { randomUuid } from '@/platform/randomId';
import type { RegistrationRole } from '@/ui/kits/registration/registrationCopy';
import { forgetForm, type KeptForm, keepForm, readForm } from './keptForms';

/**
 * What a person types into a sign-up, but for the passwords. The phone may end the app while a document is looked for,
 * another language starts it anew, and a finger slips: what was typed is there again for an hour.
 */
export function useKeptForm<Form extends object>(role: RegistrationRole, empty: Form) {
  const [kept, setKept] = useState<KeptForm<Form>>(() => newForm(empty));
  const [isFound, setIsFound] = useState(false);
  const isEdited = useRef(false);

  useEffect(() => {
    readForm<Form>(role).then(
      (found) => {
        if (!found || isEdited.current) return;
        setKept((fresh) => ({ ...found, form: { ...fresh.form, ...found.form } }));
        setIsFound(true);
      },
      () => undefined,
    );
  }, [role]);

  useEffect(() => {
    if (isEdited.current) void keepForm(role, kept);
  }, [role, kept]);

  function change(changes: Partial<Form>) {
    isEdited.current = true;
    // Somebody else who goes on with the form must not end up in the application of whoever began it.
    const isOther = isFound && 'email' in changes;
    setKept(({ form, clientRequestId }) => ({
      form: { ...form, ...changes },
      clientRequestId: isOther ? randomUuid() : clientRequestId,
    }));
  }

  /** Once it has been sent, it belongs to the server. */
  function forget() {
    isEdited.current = false;
    void forgetForm(role);
  }

  function startOver() {
    forget();
    setKept(newForm(empty));
    setIsFound(false);
  }

  return {
    ...kept,
    change,
    forget,
    /** For a form that was found half filled in, perhaps by somebody else. */
    startOver: isFound ? startOver : undefined,
  };
}

const newForm = <Form>(form: Form): KeptForm<Form> => ({ form, clientRequestId: randomUuid() });
