import { type Href, router } from 'expo-router';
import { SAME_TAP_MS } from './widgets/PressShield';

let last = { target: '', at: 0 };

/** Opens a screen on top of the current one. The second tap of a double tap is ignored. */
export function openScreen(href: Href): void {
  if (!isSecondTap(JSON.stringify(href))) router.push(href);
}

/**
 * Goes back one screen. A screen that was opened from outside the app has none below it, and leads to `home`. The
 * second tap of a double tap is ignored.
 */
export function leaveScreen(home: Href = '/'): void {
  if (isSecondTap('back')) return;
  if (router.canGoBack()) router.back();
  else router.replace(home);
}

function isSecondTap(target: string): boolean {
  const at = Date.now();
  const isSecond = target === last.target && Math.abs(at - last.at) < SAME_TAP_MS;
  last = { target, at };
  return isSecond;
}
