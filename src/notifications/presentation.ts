/*
 * Turns the title and body of a notification into texts for the user's language. The ticket
 * reference is exchanged first, then texts for the notification's type take precedence over the
 * sent ones. A sent text is resolved if it is a key, and afterwards compared with the known
 * English sentences.
 */
import type { Language } from '@/core/market';
import { displayFinancialReference } from '@/finance/financialReference';
import { type InboxNotification, relatedIds } from './notifications';
import { fixedTexts, knownBodies, knownTitles, ticketEscalated, ticketStates, ticketStatus } from './presentation.copy';
import { shamCashNotificationCopy } from './shamCashEvents';

type Translate = (key: string) => string;
type Texts = Pick<InboxNotification, 'type' | 'title' | 'body' | 'data'>;

/**
 * The notification with its title and body in the user's language. Most texts arrive translated; some arrive as a key,
 * and a few always in English.
 */
export function withDisplayTexts<Sent extends Texts>(notification: Sent, language: Language, t: Translate): Sent {
  const { type, title } = notification;
  // Must come before the body is translated, since the translated ticket sentences copy whatever
  // reference they find in it.
  const body = withTicketReference(notification);
  return {
    ...notification,
    title: shamCashNotificationCopy(type, 'title', language) ?? presentNotificationTitle(title, language, t),
    body: shamCashNotificationCopy(type, 'body', language) ?? presentNotificationBody(body, language, t),
  };
}

/** The body with the reference by which operators and support know the ticket, in place of the server's own number. */
function withTicketReference(notification: Texts): string {
  const { ticketId } = relatedIds(notification);
  const { body } = notification;
  // Replaces the reference only at the start of the body: "Ticket #9f1c has…" becomes "Ticket
  // #NL-E40C292C has…" for the id "a". A missing or unusable id leaves the body alone.
  return ticketId ? body.replace(/^(\s*Ticket\s+#)\S+/, `$1${displayFinancialReference(ticketId)}`) : body;
}

export function presentNotificationTitle(title: string, language: Language, t: Translate): string {
  const text = notificationText(title, 'title', language, t);
  return known(knownTitles, text)?.[language] ?? text;
}

export function presentNotificationBody(body: string, language: Language, t: Translate): string {
  const text = notificationText(body, 'body', language, t);
  const [, ticket = '', status] = /^Ticket\s+(#\S+)\s+status is now\s+([A-Z_]+)\.$/.exec(text) ?? [];
  // A status without an entry still ends here, with `undefined`, so its raw code is not shown.
  if (status) return ticketStatus(ticket, known(ticketStates, status)?.[language])[language];
  const [, escalated] = /^Ticket\s+(#\S+)\s+has been escalated for platform-level review\.$/.exec(text) ?? [];
  // In English the sentence falls through and is returned as sent.
  if (escalated && language === 'ar') return ticketEscalated(escalated);
  return known(knownBodies, text)?.[language] ?? text;
}

/**
 * The whole text must be a key. A sentence that merely begins with "notifications." contains
 * spaces and does not match.
 */
const KEY = /^notifications\.[A-Za-z0-9_-]+(?:\.[A-Za-z0-9_-]+)*$/;

function notificationText(sent: string, part: 'title' | 'body', language: Language, t: Translate): string {
  const text = sent.trim();
  if (text === '') return fixedTexts[part][language];
  if (!KEY.test(text)) return text;
  const translated = t(text).trim();
  // A result that still looks like a key means that there is no translation, so it is not shown.
  if (translated !== '' && !KEY.test(translated)) return translated;
  // Tries the text for this very key, then the general one for a title or body.
  return (known(fixedTexts, text) ?? fixedTexts[part])[language];
}

function known<Row>(table: Record<string, Row>, text: string): Row | undefined {
  // Looks at own properties alone, so a sent text such as "toString" does not find a method
  // inherited from `Object.prototype`.
  return Object.hasOwn(table, text) ? table[text] : undefined;
}
