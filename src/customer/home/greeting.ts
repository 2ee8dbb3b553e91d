import type { MobileSession } from '@/core/session/record';

type Person = Pick<MobileSession, 'name' | 'email'> | null;

const MAX_LENGTH = 18;

/** First words of compound names such as عبد الله and أبو خليل, which mean something else on their own. */
const NEEDS_NEXT_WORD = ['عبد', 'أبو', 'ابو'];

export function greetingName(person: Person): string {
  const full = person?.name.trim() || mailboxOf(person) || 'Client';
  const beforeDash = full.split('-')[0]?.trim() || full;
  const [first = '', ...others] = beforeDash.split(/\s+/);
  const name = NEEDS_NEXT_WORD.includes(first) ? [first, ...others.slice(0, 1)].join(' ') : first;
  return name.length > MAX_LENGTH ? `${name.slice(0, MAX_LENGTH)}...` : name;
}

export function avatarInitial(name: string | undefined, email: string | undefined): string {
  const [first = ''] = name?.trim() || mailboxOf({ name: '', email: email ?? '' });
  return first.toUpperCase() || 'C';
}

const mailboxOf = (person: Person) => person?.email.split('@')[0]?.trim() ?? '';
