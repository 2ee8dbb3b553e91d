import { useEffect, useRef, useState } from 'react';
import { haptics } from '@/platform/haptics';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import type { CustomerCartItem } from '../cart';
import {
  useAddCustomerCartItem,
  useClearCustomerCart,
  useRemoveCustomerCartItem,
  useUpdateCustomerCartItem,
} from '../cart.queries';
import { steppedQuantity } from '../revision/revisionDraft';
import { cartCopy } from './cartScreen.copy';

const UNDO_MS = 4_500;

/** Presses on a stepper that follow each other faster than this are sent as one change. */
const PAUSE_MS = 300;

/** A line with its wanted quantity. Quantity 0 removes the line. */
type WantedQuantity = { line: CustomerCartItem; quantity: number };
type WantedQuantities = ReadonlyMap<string, WantedQuantity>;

const none: WantedQuantities = new Map();

/** Changes the basket, one request after the other. `refresh` reads it again after a failed change. */
export function useCartChanges(refresh: () => unknown) {
  const { language } = useI18n();
  const copy = cartCopy[language];
  const { mutateAsync: add } = useAddCustomerCartItem();
  const { mutateAsync: update } = useUpdateCustomerCartItem();
  const { mutateAsync: remove } = useRemoveCustomerCartItem();
  const { mutateAsync: empty } = useClearCustomerCart();

  const tellFailure = useFailureDialog();

  const isRunning = useRef(false);
  const [isBusy, setBusy] = useState(false);
  const latest = useRef(none);
  const [wanted, setWanted] = useState(none);
  const [removed, setRemoved] = useState<CustomerCartItem>();

  useEffect(() => {
    if (!removed) return;
    const timer = setTimeout(() => setRemoved(undefined), UNDO_MS);
    return () => clearTimeout(timer);
  }, [removed]);

  function setWantedQuantities(next: WantedQuantities): void {
    latest.current = next;
    setWanted(next);
  }

  async function run(change?: () => Promise<unknown>): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    try {
      await change?.();
      await sendWanted();
    } catch (error) {
      setWantedQuantities(none);
      void refresh();
      tellFailure(copy.title, error, { explain: () => reasonBesidesChange(error, language) ?? copy.changeFailed });
    }
    isRunning.current = false;
    setBusy(false);
  }

  async function sendWanted(): Promise<void> {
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
      if (isAnswered) setWantedQuantities(new Map([...latest.current].filter(([id]) => id !== line.id)));
    }
  }

  async function endOfPresses(): Promise<void> {
    let seen: WantedQuantities;
    do {
      seen = latest.current;
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    } while (seen !== latest.current);
  }

  return {
    /** Whether a change is being sent. */
    isBusy,
    /** The line that was removed last, as long as it can be brought back. */
    removed,
    quantityOf: (line: CustomerCartItem) => wanted.get(line.id)?.quantity ?? line.quantity,
    /**
     * Adds or removes one piece. A second quick press counts from the first, even if the screen has not been redrawn.
     */
    step(line: CustomerCartItem, change: 1 | -1): void {
      const quantity = latest.current.get(line.id)?.quantity ?? line.quantity;
      if (quantity === 0) return;
      haptics.selection();
      setWantedQuantities(new Map(latest.current).set(line.id, { line, quantity: steppedQuantity(quantity, change) }));
      void run();
    },
    undo: () =>
      run(async () => {
        if (!removed) return;
        const { productId, quantity, selections, variantId } = removed;
        haptics.selection();
        // Some servers write null where nothing was chosen, and take only lists.
        const chosen = Object.entries(selections ?? {}).filter(([, ids]) => ids !== null);
        // A line is removed together with its last piece, so one piece comes back.
        await add({
          ...Object.fromEntries(chosen),
          productId,
          quantity: Math.min(quantity, 1),
          variantId: variantId ?? selections?.variantId ?? null,
        });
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
