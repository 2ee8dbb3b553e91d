/** The values that were typed while a form was being sent, and are therefore not saved yet. */
export function typedSince<Values extends object>(now: Values, sent: Values): Partial<Values> {
  const isNew = ([key, value]: [string, unknown]) => value !== sent[key as keyof Values];
  return Object.fromEntries(Object.entries(now).filter(isNew)) as Partial<Values>;
}
