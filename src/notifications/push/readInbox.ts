import type { JsonRecord } from '@/core/coercion';

// This file is loaded with the first screen, so it must not import the rest of the push code.

let onRead = (_inbox: JsonRecord[]) => {};

/** Takes an inbox that a screen has read. What is new in it rings if no push message has done so. */
export function ringForNews(inbox: JsonRecord[]): void {
  onRead(inbox);
}

export function whenInboxIsRead(listener: typeof onRead): void {
  onRead = listener;
}
