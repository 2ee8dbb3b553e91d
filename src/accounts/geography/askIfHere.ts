import type { Language } from '@/core/market';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';

const copy = copyByLanguage({
  isUnknown: { ar: 'لا نعرف اسم الشارع هنا.', en: 'The street here is not known.' },
  question: { ar: 'هل نوصّل إلى مكانك الحالي؟', en: 'Shall we deliver to where you are now?' },
  here: { ar: 'نعم، إلى هنا', en: 'Yes, here' },
  elsewhere: { ar: 'لا، إلى مكان آخر', en: 'No, to another place' },
});

type Answers = { here: () => void; elsewhere: () => void };

/**
 * Asks whether an address lies where its customer is now. Whoever types the street by hand may be at work while she
 * orders for her home: the driver would come to her office.
 */
export function askIfHere(
  title: string,
  language: Language,
  { here, elsewhere }: Answers,
  isStreetKnown = false,
): void {
  const texts = copy[language];
  const question = isStreetKnown ? texts.question : `${texts.isUnknown} ${texts.question}`;
  const buttons = [
    { text: texts.elsewhere, style: 'cancel', onPress: elsewhere } as const,
    { text: texts.here, onPress: here },
  ];
  premiumAlert(title, question, buttons, { variant: 'confirmation', icon: 'location-outline' });
}
