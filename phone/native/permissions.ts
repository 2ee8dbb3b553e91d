/**
 * What the owner of a phone answers when Android asks. `approximate` and `while in use` allow less than was asked for.
 * With `close`, the app is closed and the question with it.
 */
export type Reply = 'allow' | 'refuse' | 'back' | 'approximate' | 'while in use' | 'close';

export type Permission =
  'POST_NOTIFICATIONS' | 'CAMERA' | 'ACCESS_COARSE_LOCATION' | 'ACCESS_FINE_LOCATION' | 'ACCESS_BACKGROUND_LOCATION';

const isWithin = (permission: Permission, reply: Reply): boolean =>
  reply === 'allow' ||
  (reply === 'approximate' && permission !== 'ACCESS_FINE_LOCATION') ||
  (reply === 'while in use' && permission !== 'ACCESS_BACKGROUND_LOCATION');

/** The permissions of an app. A new phone gives none. */
export class Permissions {
  /** What is allowed now. The owner may also change it in the settings. */
  readonly allowed: Set<Permission>;
  private readonly asked = new Set<Permission>();
  private readonly refusals = new Map<Permission, number>();
  /** Permissions that Expo's packages report as refused for good. */
  private readonly blocked = new Set<Permission>();

  constructor(allowed: Permission[] = []) {
    this.allowed = new Set(allowed);
  }

  /** In the form in which Expo's packages report permissions that belong together. */
  read(...permissions: Permission[]) {
    const granted = permissions.every((one) => this.allowed.has(one));
    const isDenied = permissions.every((one) => this.asked.has(one) && !this.allowed.has(one));
    const status = granted ? 'granted' : isDenied ? 'denied' : 'undetermined';
    const canAskAgain = permissions.every((one) => this.allowed.has(one) || !this.blocked.has(one));
    return { granted, status, canAskAgain, expires: 'never' };
  }

  /**
   * Android refuses by itself once its question has been refused twice. Expo tells "for good" from Android's advice to
   * explain the permission, which is missing also when the question was closed without an answer.
   */
  ask(reply: Reply, ...permissions: Permission[]): void {
    for (const permission of permissions.filter((one) => !this.allowed.has(one))) {
      this.asked.add(permission);
      const refusals = this.refusals.get(permission) ?? 0;
      // "All the time" can only be chosen in the settings. Android leads there as often as the app asks.
      const isChosenInSettings = permission === 'ACCESS_BACKGROUND_LOCATION';
      const isAsked = isChosenInSettings ? this.allowed.has('ACCESS_COARSE_LOCATION') : refusals < 2;
      if (isAsked && isWithin(permission, reply)) this.allowed.add(permission);
      else if (isAsked && reply !== 'back') this.refusals.set(permission, refusals + 1);
      const isExplained = isChosenInSettings || this.refusals.get(permission) === 1;
      if (this.allowed.has(permission) || isExplained) this.blocked.delete(permission);
      else this.blocked.add(permission);
    }
  }
}
