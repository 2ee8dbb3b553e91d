import type { Language } from '@/core/market';
import { type PremiumDialogButton, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';

const copy = copyByLanguage({
  question: {
    ar: 'لا نعرف اسم الشارع هنا. هل نوصّل إلى مكانك الحالي؟',
    en: 'The street here is not known. Shall we deliver to where you are now?',
  },
  here: { ar: 'نعم، إلى هنا', en: 'Yes, here' },
  elsewhere: { ar: 'لا، إلى مكان آخر', en: 'No, to another place' },
  areYouThere: { ar: 'هل أنت الآن في هذا العنوان؟', en: 'Are you at this address now?' },
  yes: { ar: 'نعم', en: 'Yes' },
  no: { ar: 'لا', en: 'No' },
});

type Answers = { here: () => void; elsewhere: () => void };

/**
 * Asks whether an address lies where its customer is now. Where the device names no street, she types it by hand, and
 * may be at work while she orders for her home: the driver would come to her office.
 */
export function askIfHere(title: string, language: Language, { here, elsewhere }: Answers): void {
  const texts = copy[language];
  ask(title, texts.question, { text: texts.here, onPress: here }, { text: texts.elsewhere, onPress: elsewhere });
}

/** Asks about an address that is written already, while the device names another street, or none. */
export function askIfThere(door: string, language: Language, { here, elsewhere, no }: Answers & { no?: string }): void {
  const texts = copy[language];
  ask(door, texts.areYouThere, { text: texts.yes, onPress: here }, { text: no ?? texts.no, onPress: elsewhere });
}

function ask(title: string, question: string, yes: PremiumDialogButton, no: PremiumDialogButton): void {
  const look = { variant: 'confirmation', icon: 'location-outline' } as const;
  premiumAlert(title, question, [{ ...no, style: 'cancel' }, yes], look);
}
