type Listener = (...values: unknown[]) => void;

/** Kept apart from the emitters, because the app copies modules member by member. */
const listeners = new WeakMap<EventEmitter, Map<string, Set<Listener>>>();

/** The base class of Expo's native modules and of the objects that they return. */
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
