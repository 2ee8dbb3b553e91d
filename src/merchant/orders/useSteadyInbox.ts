import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { splitIntoRows } from '../splitIntoRows';
import type { StoreOrder } from './storeOrder';

export type InboxRow = {
  order: StoreOrder;
  /** Whether the order has left the queue while it was on view. Its card stays in place, without buttons. */
  isGone: boolean;
};

const NOTHING_SHOWN = {
  list: '',
  ids: [] as string[],
  /** Orders that the user has moved out of the list. */
  decided: [] as string[],
};

/**
 * The orders of a queue in a list that does not move by itself, so that no press lands on an order that the user has
 * not read. Until `showLatest` is called, new orders wait, and orders that leave keep their place. Only the user's own
 * step takes a card away, and only with its whole row, as the cards after it would otherwise move to their neighbour's
 * place.
 *
 * `choice` names the current queue and search. A new choice shows the latest orders, and so do another number of columns
 * and a return to the screen. What is read after the return waits.
 */
export function useSteadyInbox(all: StoreOrder[], current: StoreOrder[], choice: string, columns: number) {
  const [shown, setShown] = useState(NOTHING_SHOWN);
  const [revision, setRevision] = useState(0);
  const list = `${columns} ${choice}`;
  const decided = shown.list === list ? shown.decided : [];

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
  const isDone = (id: string) => decided.includes(id) && !isCurrent.has(id);
  const rowsOf = (ids: string[]) =>
    splitIntoRows(ids, columns)
      .filter((row) => !row.every(isDone))
      .flat()
      .flatMap((id): InboxRow[] => {
        const order = byId.get(id);
        return order ? [{ order, isGone: !isCurrent.has(id) }] : [];
      });

  const steady = shown.list === list ? rowsOf(shown.ids) : [];
  const isHeld = steady.some(({ isGone }) => !isGone) || (steady.length > 0 && current.length === 0);
  const ids = isHeld ? shown.ids : [...isCurrent];
  if (isInView && (shown.list !== list || ids.join() !== shown.ids.join())) {
    setShown({ list, ids, decided });
    // In the morning, all orders of the evening have gone, and new ones take their place.
    if (shown.list === list && isNewestHidden) setRevision(revision + 1);
  }

  function showLatest(fromTop = false) {
    setShown(NOTHING_SHOWN);
    if (fromTop) setRevision(revision + 1);
  }

  /** Takes an order out as soon as the user's step begins. After a failure, it is back in its place. */
  async function takeOut(id: string, step: () => Promise<boolean>): Promise<void> {
    setShown((now) => ({ ...now, decided: [...now.decided, id] }));
    if (!(await step())) setShown((now) => ({ ...now, decided: now.decided.filter((one) => one !== id) }));
  }

  const rows = isHeld ? steady : rowsOf(ids);
  return {
    rows,
    /** Whether the list shows orders that have gone without the user's doing. */
    isOutdated: rows.some(({ order, isGone }) => isGone && !decided.includes(order.id)),
    /** New orders that wait to be added to the list. */
    arrived: current.filter(({ id }) => !ids.includes(id)),
    showLatest,
    /** Changes whenever the list has to start again at its top, where its newest orders are. */
    revision,
    takeOut,
  };
}
