import { useState } from 'react';
import { useHasBeenInView } from '@/ui/widgets/ActionPressable';
import type { StoreOrder } from './orderContents';

export type InboxRow = {
  order: StoreOrder;
  /**
   * Whether the order has left the queue while it was on view, because a colleague or the customer acted. Its card
   * stays in place, without buttons.
   */
  isGone: boolean;
};

const NOTHING_SHOWN = { list: '', ids: [] as string[] };

/**
 * The orders of a queue in a list that does not move by itself, so that no press lands on an order that the user has
 * not read. New orders wait until `showArrived` is called, and orders that leave keep their place. `list` names the
 * current choice of queue and search: a new choice shows the latest orders, and so does a return to the screen.
 */
export function useSteadyInbox(all: StoreOrder[], current: StoreOrder[], list: string) {
  // Buttons are blocked until the list has been in view for a moment, so until then it may still change.
  const isRead = useHasBeenInView(list);
  const [shown, setShown] = useState(NOTHING_SHOWN);
  /** Orders that the user has moved out of the queue. Their cards disappear at once. */
  const [taken, setTaken] = useState<string[]>([]);

  const isCurrent = new Set(current.map(({ id }) => id));
  const byId = new Map(all.map((order) => [order.id, order]));
  const rowsOf = (ids: string[]) =>
    ids.flatMap((id): InboxRow[] => {
      const order = byId.get(id);
      const isGone = !isCurrent.has(id);
      return order && !(isGone && taken.includes(id)) ? [{ order, isGone }] : [];
    });

  const steady = isRead && shown.list === list ? rowsOf(shown.ids) : [];
  const isHeld = steady.some(({ isGone }) => !isGone) || (steady.length > 0 && current.length === 0);
  const ids = isHeld ? shown.ids : [...isCurrent];
  if (shown.list !== list || ids.join() !== shown.ids.join()) setShown({ list, ids });

  return {
    rows: isHeld ? steady : rowsOf(ids),
    /** How many new orders wait to be added to the list. */
    arrived: current.filter(({ id }) => !ids.includes(id)).length,
    showArrived: () => setShown(NOTHING_SHOWN),
    remove: (id: string) => setTaken((known) => [...known, id]),
    restore: (id: string) => setTaken((known) => known.filter((one) => one !== id)),
  };
}
