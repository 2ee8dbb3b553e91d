import type { Language } from '@/core/market';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';

const copy = copyByLanguage({
  question: {
    ar: 'لا نعرف اسم الشارع هنا. هل نوصّل إلى مكانك الحالي؟',
    en: 'The street here is not known. Shall we deliver to where you are now?',
  },
  here: { ar: 'نعم، إلى هنا', en: 'Yes, here' },
  elsewhere: { ar: 'لا، إلى مكان آخر', en: 'No, to another place' },
});

type Answers = { here: () => void; elsewhere: () => void };

/**
 * Asks whether an address lies where its customer is now. Where the device names no street, she types it by hand, and
 * may be at work while she orders for her home: the driver would come to her office.
 */
export function askIfHere(title: string, language: Language, { here, elsewhere }: Answers): void {
  const texts = copy[language];
  const buttons = [
    { text: texts.elsewhere, style: 'cancel', onPress: elsewhere } as const,
    { text: texts.here, onPress: here },
  ];
  premiumAlert(title, texts.question, buttons, { variant: 'confirmation', icon: 'location-outline' });
}
