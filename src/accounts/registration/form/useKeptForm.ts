import { useEffect, useRef, useState } from 'react';
import { asRecord, isRecord, parseStored } from '@/core/coercion';
import { randomUuid } from '@/platform/randomId';
import { storage } from '@/platform/storage';
import type { RegistrationRole } from '@/ui/kits/registration/registrationCopy';

type Kept<Form> = {
  form: Form;
  /** One for each application or account, so that the same form sent again makes no second one. */
  clientRequestId: string;
};

const LONGEST_MS = 60 * 60_000;

/**
 * What a person types into a sign-up, but for the passwords. The phone may end the app while a document is looked for,
 * another language starts it anew, and a finger slips: what was typed is there again for an hour.
 */
export function useKeptForm<Form extends object>(role: RegistrationRole, empty: Form) {
  const key = `@nolto_sy_sign_up:${role}`;
  const [kept, setKept] = useState<Kept<Form>>(() => ({ form: empty, clientRequestId: randomUuid() }));
  const isEdited = useRef(false);

  useEffect(() => {
    readKept<Form>(key).then(
      (found) => {
        if (found && !isEdited.current) setKept((fresh) => ({ ...found, form: { ...fresh.form, ...found.form } }));
      },
      () => undefined,
    );
  }, [key]);

  useEffect(() => {
    if (isEdited.current)
      void storage.write(key, JSON.stringify({ ...kept, keptAt: Date.now() })).catch(() => undefined);
  }, [key, kept]);

  function change(changes: Partial<Form>) {
    isEdited.current = true;
    setKept(({ form, clientRequestId }) => ({ form: { ...form, ...changes }, clientRequestId }));
  }

  /** Once it has been sent, it belongs to the server. */
  const forget = () => void storage.remove(key).catch(() => undefined);

  return { ...kept, change, forget };
}

async function readKept<Form>(key: string): Promise<Kept<Form> | undefined> {
  const text = await storage.read(key);
  const { form, clientRequestId, keptAt } = asRecord(parseStored(text));
  const isFresh = typeof keptAt === 'number' && Math.abs(Date.now() - keptAt) < LONGEST_MS;
  if (isRecord(form) && typeof clientRequestId === 'string' && isFresh) return { form: form as Form, clientRequestId };
  if (text !== null) await storage.remove(key);
  return undefined;
}
