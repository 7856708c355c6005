import { useCallback, useRef, useSyncExternalStore } from "react";
import type { Undo } from "./events";

/** One value that can be watched. What only reads it takes a `Readable`. */
export interface Readable<Value> {
  get(): Value;
  subscribe(run: () => void): Undo;
}

export interface Store<Value> extends Readable<Value> {
  set(next: Value | ((value: Value) => Value)): void;
}

export function createStore<Value>(first: Value): Store<Value> {
  let value = first;
  const listeners = new Set<() => void>();
  return {
    get: () => value,
    set(next) {
      const changed = typeof next === "function" ? (next as (value: Value) => Value)(value) : next;
      if (Object.is(changed, value)) return;
      value = changed;
      for (const run of [...listeners]) run();
    },
    subscribe(run) {
      listeners.add(run);
      return () => listeners.delete(run);
    },
  };
}

/** Runs now and whenever the selected part changes. */
export function watch<Value, Part>(
  store: Readable<Value>,
  select: (value: Value) => Part,
  run: (part: Part, previous: Part | undefined) => void,
): Undo {
  let part = select(store.get());
  const undo = store.subscribe(() => {
    const next = select(store.get());
    if (Object.is(next, part)) return;
    const previous = part;
    part = next;
    run(next, previous);
  });
  run(part, undefined);
  return undo;
}

/** Gives the previous value when the next one says the same, so that an unchanged answer redraws nothing. */
export function keepIfSame<Value>(previous: Value, next: Value): Value {
  if (Object.is(previous, next)) return previous;
  try {
    return JSON.stringify(previous) === JSON.stringify(next) ? previous : next;
  } catch {
    return next;
  }
}

/** The same for a list: each unchanged record is kept, so that one who changes redraws one row only. */
export function keepEach<Entry extends { id: string }>(held: Entry[] = [], next: Entry[] = []): Entry[] {
  const known = new Map(held.map((entry) => [entry.id, entry]));
  const kept = next.map((entry) => keepIfSame(known.get(entry.id) ?? entry, entry));
  return kept.length === held.length && kept.every((entry, index) => entry === held[index]) ? held : kept;
}

/** Computes anew only when it is asked about something else than the last time, whoever asks. */
export function keepLast<Given extends unknown[], Result>(compute: (...given: Given) => Result) {
  let last: { given: Given; result: Result } | undefined;
  return (...given: Given): Result => {
    if (!last?.given.every((one, index) => Object.is(one, given[index]))) last = { given, result: compute(...given) };
    return last.result;
  };
}

/** Redraws its component only when the selected part changes (compared shallowly). */
export function useStore<Value>(store: Readable<Value>): Value;
export function useStore<Value, Part>(store: Readable<Value>, select: (value: Value) => Part): Part;
export function useStore<Value>(store: Readable<Value>, select: (value: Value) => unknown = (value) => value): unknown {
  const last = useRef<unknown>(undefined);
  const read = useCallback(() => {
    const part = select(store.get());
    if (!sameParts(last.current, part)) last.current = part;
    return last.current;
  }, [store, select]);
  return useSyncExternalStore(store.subscribe, read, read);
}

function sameParts(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (!isPlain(one) || !isPlain(other)) return false;
  const keys = Object.keys(one);
  return keys.length === Object.keys(other).length && keys.every((key) => Object.is(one[key], other[key]));
}

function isPlain(value: unknown): value is Record<string, unknown> {
  if (typeof value !== "object" || value === null) return false;
  const proto = Object.getPrototypeOf(value);
  return proto === Object.prototype || proto === Array.prototype;
}
