import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { reviewCopy } from './review.copy';

type Offer = {
  /** The version of the basket. */
  basket: string;
  /** What the customer decides on other screens: address and way of payment. */
  choice: string;
  /** What is to be paid, and of it, what by wallet. */
  price: string;
};

/**
 * Announces a price or a basket that has changed since the customer last saw it. Otherwise whoever presses again, because
 * the first press did not count, would agree to it unread. Nothing is said while `isPlacing`: a refusal tells by itself,
 * and hands what it has told about to the function that is given back.
 */
export function useOfferNews(offer: Offer | undefined, isPlacing: boolean): (told: Offer) => void {
  const { language } = useI18n();
  const isFocused = useIsFocused();
  const seen = useRef<Offer>(undefined);
  const isReturning = useRef(true);

  const compare = useEffectEvent((now: Offer) => {
    const last = seen.current;
    const isBack = isReturning.current;
    seen.current = now;
    isReturning.current = false;
    if (isPlacing || !last || last.choice !== now.choice) return;
    const { title, basketChanged, quoteChanged } = reviewCopy[language];
    if (last.basket !== now.basket) {
      // Whoever comes back with another basket has changed it themselves.
      if (!isBack) premiumAlert(title, basketChanged);
    } else if (last.price !== now.price) premiumAlert(title, quoteChanged);
  });

  const { basket, choice, price } = offer ?? {};
  useEffect(() => {
    if (!isFocused) isReturning.current = true;
    else if (basket !== undefined && choice !== undefined && price !== undefined) compare({ basket, choice, price });
  }, [isFocused, basket, choice, price]);

  return (told) => {
    seen.current = told;
  };
}
