/*
 * Puts the question whether to drop unsaved input, and runs the given callback only if the user
 * agrees.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '../language/copyTable';
import { premiumAlert } from './premiumDialog';

const copy = copyByLanguage({
  title: { ar: 'تجاهل التعديلات؟', en: 'Discard your changes?' },
  body: { ar: 'لم يُحفظ ما كتبته بعد.', en: 'What you have typed is not saved yet.' },
  discard: { ar: 'تجاهل', en: 'Discard' },
  keepEditing: { ar: 'متابعة التعديل', en: 'Keep editing' },
});

/** Asks before closing a form with unsaved changes. */
export function confirmDiscard(language: Language, onDiscard: () => unknown): void {
  const { title, body, discard, keepEditing } = copy[language];
  // The cancel style lets the backdrop and the back key close the dialog, too. Like "Keep
  // editing", they run no action, so the input stays.
  premiumAlert(title, body, [
    { text: keepEditing, style: 'cancel' },
    { text: discard, style: 'destructive', onPress: onDiscard },
  ]);
}
