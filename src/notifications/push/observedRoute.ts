import { supportsNativeNotifications } from '@/platform/push';

// Fed from the first screen on, so nothing else of this area is read for it.

export type Route = { path: string; params: Record<string, string> };

let observed: Route = { path: '', params: {} };
let onChange = () => {};

/** Told of every change of the route, as only that proves that a tapped message has been opened. */
export function observeMobilePushRoute(
  segments: readonly string[],
  parameters: Record<string, string | string[]> = {},
): void {
  if (!supportsNativeNotifications()) return;
  const texts = Object.entries(parameters).filter((entry): entry is [string, string] => typeof entry[1] === 'string');
  observed = { path: segments.join('/'), params: Object.fromEntries(texts) };
  onChange();
}

export function whenRouteChanges(listener: () => void): void {
  onChange = listener;
}

export function isOnView({ path, params }: Route): boolean {
  return path === observed.path && Object.entries(params).every(([name, value]) => observed.params[name] === value);
}
