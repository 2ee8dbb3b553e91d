import { useEffect, useState } from 'react';
import { randomUuid } from '@/platform/randomId';
import type { RegistrationRole } from '@/ui/kits/registration/registrationCopy';
import { useCountries } from '../lists.queries';
import { forgetForm, keepForm, readForm } from './keptForms';

/** A form that was left half filled in on this phone, perhaps by somebody else. Nothing of it shows until `goOn`. */
export type FoundForm = { goOn: () => void; startOver: () => void };

/**
 * What a person types into a sign-up, but for the passwords. The phone may end the app while a document is looked for,
 * another language starts it anew, and a finger slips: whoever comes back within an hour can go on.
 */
export function useKeptForm<Form extends { countryId: string }>(role: RegistrationRole, empty: Form) {
  const [form, setForm] = useState(empty);
  const [isEdited, setIsEdited] = useState(false);
  const [found, setFound] = useState<Partial<Form>>();
  // One for each visit, and never kept: to the server it proves that the same person sends the same form again.
  const [clientRequestId] = useState(randomUuid);

  useEffect(() => {
    readForm<Form>(role).then(setFound, () => undefined);
  }, [role]);

  useEffect(() => {
    if (isEdited) void keepForm(role, form);
  }, [role, form, isEdited]);

  function change(changes: Partial<Form>) {
    setIsEdited(true);
    setForm((last) => ({ ...last, ...changes }));
  }

  /** Deletes the form from the phone, once it was sent or for somebody who starts over. */
  function forget() {
    setIsEdited(false);
    setFound(undefined);
    void forgetForm(role);
  }

  const [onlyCountry, ...others] = useCountries().data ?? [];
  // Chosen by itself, which is no beginning of a form.
  const countryId = form.countryId || (others.length === 0 && onlyCountry?.id) || '';

  const question: FoundForm | undefined = found && {
    goOn() {
      setForm({ ...empty, ...found });
      setFound(undefined);
    },
    startOver: forget,
  };
  return { form: { ...form, countryId }, clientRequestId, change, forget, found: isEdited ? undefined : question };
}
