import { useState } from 'react';
import { useHasBeenInView } from '@/ui/widgets/ActionPressable';
import type { StoreOrder } from './orderContents';

export type InboxRow = {
  order: StoreOrder;
  /** Somebody else has cancelled or taken it while it was on view: it keeps its place, without buttons. */
  isGone: boolean;
};

const NOTHING_SHOWN = { list: '', ids: [] as string[] };

/**
 * The orders of a queue as somebody works through them: whatever arrives or leaves meanwhile moves none of them, so no
 * press lands on an order that was not read. What arrives waits until it is let in. `list` names what was chosen, such as
 * the queue: another choice shows the orders as they are now, and so does whoever comes back to the screen.
 */
export function useSteadyInbox(all: StoreOrder[], current: StoreOrder[], list: string) {
  // Until it has been in view for a moment no button works, so the list may still follow.
  const isRead = useHasBeenInView(list);
  const [shown, setShown] = useState(NOTHING_SHOWN);
  /** Orders that this person has taken out of the queue: they leave at once. */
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
    /** How many orders wait to be let in. */
    arrived: current.filter(({ id }) => !ids.includes(id)).length,
    letIn: () => setShown(NOTHING_SHOWN),
    take: (id: string) => setTaken((known) => [...known, id]),
    giveBack: (id: string) => setTaken((known) => known.filter((one) => one !== id)),
  };
}
