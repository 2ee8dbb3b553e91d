import { useEffect, useRef, useState } from 'react';
import { haptics } from '@/platform/haptics';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import type { CustomerCartItem } from '../cart';
import {
  useAddCustomerCartItem,
  useClearCustomerCart,
  useRemoveCustomerCartItem,
  useUpdateCustomerCartItem,
} from '../cart.queries';
import { cartCopy } from './cartScreen.copy';

const UNDO_MS = 4_500;

/** Presses on the steppers that follow each other faster are sent as one. */
const PAUSE_MS = 300;

/** A line, and how many of it the person wants. None takes it out. */
type Wish = { line: CustomerCartItem; quantity: number };
type Wishes = ReadonlyMap<string, Wish>;

const none: Wishes = new Map();

/** Changes of the basket, one after the other. `refresh` reads it again after one that has failed. */
export function useCartChanges(refresh: () => unknown) {
  const copy = cartCopy[useI18n().language];
  const { mutateAsync: add } = useAddCustomerCartItem();
  const { mutateAsync: update } = useUpdateCustomerCartItem();
  const { mutateAsync: remove } = useRemoveCustomerCartItem();
  const { mutateAsync: empty } = useClearCustomerCart();

  const tellFailure = useFailureDialog();

  const isRunning = useRef(false);
  const [isBusy, setBusy] = useState(false);
  const latest = useRef(none);
  const [wishes, setWishes] = useState(none);
  const [removed, setRemoved] = useState<CustomerCartItem>();

  useEffect(() => {
    if (!removed) return;
    const timer = setTimeout(() => setRemoved(undefined), UNDO_MS);
    return () => clearTimeout(timer);
  }, [removed]);

  function noteWishes(next: Wishes): void {
    latest.current = next;
    setWishes(next);
  }

  async function run(change?: () => Promise<unknown>): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    try {
      await change?.();
      await sendWishes();
    } catch (error) {
      noteWishes(none);
      void refresh();
      tellFailure(copy.title, error, { explain: () => copy.changeFailed });
    }
    isRunning.current = false;
    setBusy(false);
  }

  async function sendWishes(): Promise<void> {
    while (latest.current.size > 0) {
      await endOfPresses();
      const [intent] = latest.current.values();
      if (!intent) return;
      const { line, quantity } = intent;
      if (quantity > 0) {
        await update({ itemId: line.id, quantity });
      } else {
        await remove(line.id);
        setRemoved(line);
      }
      const isAnswered = latest.current.get(line.id) === intent;
      if (isAnswered) noteWishes(new Map([...latest.current].filter(([id]) => id !== line.id)));
    }
  }

  async function endOfPresses(): Promise<void> {
    let seen: Wishes;
    do {
      seen = latest.current;
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    } while (seen !== latest.current);
  }

  return {
    /** While the server changes the basket. */
    isBusy,
    /** What was taken out last, for as long as it can be brought back. */
    removed,
    quantityOf: (line: CustomerCartItem) => wishes.get(line.id)?.quantity ?? line.quantity,
    /** One more or one less. The second of two quick presses counts from the first, drawn or not. */
    step(line: CustomerCartItem, change: 1 | -1): void {
      const quantity = latest.current.get(line.id)?.quantity ?? line.quantity;
      if (quantity === 0) return;
      haptics.selection();
      noteWishes(new Map(latest.current).set(line.id, { line, quantity: quantity + change }));
      void run();
    },
    undo: () =>
      run(async () => {
        if (!removed) return;
        const { productId, selections, variantId } = removed;
        haptics.selection();
        // A line goes with its last piece.
        await add({ ...selections, productId, quantity: 1, variantId: variantId ?? selections?.variantId ?? null });
        setRemoved(undefined);
      }),
    clear: () =>
      run(async () => {
        haptics.selection();
        await empty();
        setRemoved(undefined);
      }),
  };
}
