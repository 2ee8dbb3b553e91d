type Listener = (...values: unknown[]) => void;

/** Beside the emitters: the app copies its modules member by member. */
const listeners = new WeakMap<EventEmitter, Map<string, Set<Listener>>>();

/** The base of everything that Expo's native side gives to the app. */
export class EventEmitter {
  private listenersTo(event: string): Set<Listener> {
    const all = listeners.get(this) ?? new Map<string, Set<Listener>>();
    listeners.set(this, all);
    const known = all.get(event) ?? new Set();
    all.set(event, known);
    return known;
  }
  addListener(event: string, listener: Listener): { remove: () => void } {
    this.listenersTo(event).add(listener);
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event: string, listener: Listener): void {
    this.listenersTo(event).delete(listener);
  }
  removeAllListeners(event: string): void {
    this.listenersTo(event).clear();
  }
  emit(event: string, ...values: unknown[]): void {
    for (const listener of [...this.listenersTo(event)]) listener(...values);
  }
  listenerCount(event: string): number {
    return this.listenersTo(event).size;
  }
}

export class SharedObject extends EventEmitter {
  release(): void {}
}
