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
  /** The total, and the part of it that the wallet pays. */
  price: string;
};

/**
 * Announces a price, a basket or an address that has changed since the customer last saw it, so that a second press
 * does not agree to it unread. Nothing is announced while `isPlacing`, because a refusal explains itself: the returned
 * function takes the offer that the refusal was about. `newPrice` is the message about another price.
 */
export function useOfferChangeAlert(
  offer: Offer | undefined,
  newPrice: string,
  isPlacing: boolean,
): (told: Offer) => void {
  const { language } = useI18n();
  const isFocused = useIsFocused();
  const seen = useRef<Offer>(undefined);
  const isReturning = useRef(true);

  const compare = useEffectEvent((now: Offer) => {
    const last = seen.current;
    const isBack = isReturning.current;
    seen.current = now;
    isReturning.current = false;
    if (isPlacing || !last) return;
    const { title, addressChanged, basketChanged } = reviewCopy[language];
    // A customer who returns from another screen has changed address, payment or basket there.
    if (last.choice !== now.choice) {
      if (!isBack) premiumAlert(title, addressChanged);
    } else if (last.basket !== now.basket) {
      if (!isBack) premiumAlert(title, basketChanged);
    } else if (last.price !== now.price) premiumAlert(title, newPrice);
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
