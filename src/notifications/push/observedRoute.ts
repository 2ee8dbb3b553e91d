import { supportsNativeNotifications } from '@/platform/push';

// This file is loaded with the first screen, so it must not import the rest of the push code.

export type Route = { path: string; params: Record<string, string> };

let observed: Route = { path: '', params: {} };
let onChange = () => {};

/** Records every change of the route. A tapped message counts as opened only once its route is visible. */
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
