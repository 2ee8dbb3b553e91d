import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import type { StoreOrder } from './storeOrder';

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
 * not read. Until `showLatest` is called, new orders wait, and orders that leave keep their place. `list` names the
 * current choice of queue and search: a new choice shows the latest orders, and so does a return to the screen. What is
 * read after the return waits.
 */
export function useSteadyInbox(all: StoreOrder[], current: StoreOrder[], list: string) {
  const [shown, setShown] = useState(NOTHING_SHOWN);
  const [revision, setRevision] = useState(0);
  /** Orders that the user is moving out of the list. Their cards disappear at once. */
  const [leaving, setLeaving] = useState<string[]>([]);

  const [newest] = current;
  // An empty list is at its top. Drawn anew, it would close the keyboard of somebody who is typing into its search.
  const isNewestHidden = shown.ids.length > 0 && newest !== undefined && !shown.ids.includes(newest.id);
  const isInView = useIsFocused();
  const [wasInView, setWasInView] = useState(isInView);
  if (isInView !== wasInView) {
    setWasInView(isInView);
    if (isInView) showLatest(isNewestHidden);
  }

  const isCurrent = new Set(current.map(({ id }) => id));
  const byId = new Map(all.map((order) => [order.id, order]));
  const rowsOf = (ids: string[]) =>
    ids.flatMap((id): InboxRow[] => {
      const order = byId.get(id);
      const isGone = !isCurrent.has(id);
      return order && !(isGone && leaving.includes(id)) ? [{ order, isGone }] : [];
    });

  const steady = shown.list === list ? rowsOf(shown.ids) : [];
  const isHeld = steady.some(({ isGone }) => !isGone) || (steady.length > 0 && current.length === 0);
  const ids = isHeld ? shown.ids : [...isCurrent];
  if (isInView && (shown.list !== list || ids.join() !== shown.ids.join())) {
    setShown({ list, ids });
    // In the morning, all orders of the evening have gone, and new ones take their place.
    if (shown.list === list && isNewestHidden) setRevision(revision + 1);
  }

  function showLatest(fromTop = false) {
    setShown(NOTHING_SHOWN);
    if (fromTop) setRevision(revision + 1);
  }

  /** Hides an order while the user's step runs, and takes it out of this list once the step has succeeded. */
  async function takeOut(id: string, step: () => Promise<boolean>): Promise<void> {
    const without = (known: string[]) => known.filter((one) => one !== id);
    setLeaving((known) => [...known, id]);
    // By then the user may look at the next queue, in which the order has to stay.
    if (await step()) setShown((now) => (now.list === list ? { list, ids: without(now.ids) } : now));
    setLeaving(without);
  }

  return {
    rows: isHeld ? steady : rowsOf(ids),
    /** New orders that wait to be added to the list. */
    arrived: current.filter(({ id }) => !ids.includes(id)),
    showLatest,
    /** Changes whenever the list has to start again at its top, where its newest orders are. */
    revision,
    takeOut,
  };
}
