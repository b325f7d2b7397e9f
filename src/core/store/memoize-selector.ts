export interface MemoizeOptions {
  readonly nargs: 1 | 2;
  /** The type of the arguments: strings compare by value, objects (interned ids) by identity. */
  readonly arg: 'string' | 'object';
  /** How many values of each argument the cache holds; the least recently used one is evicted. */
  readonly limit: number;
}

/** Gives each argument of a selector factory one selector, so that the selector's own memoisation works. */
export function memoizeSelector<A extends readonly unknown[], S>(options: MemoizeOptions, factory: (...args: A) => S): (...args: A) => S {
  const { nargs, arg, limit } = options;
  if (nargs > 2) throw new Error(`cannot memoize n-ary ${arg} function with n >= 3`);
  const cache = new RecentlyUsed<unknown, RecentlyUsed<unknown, S>>(limit);
  return (...args) =>
    cache.getOrMake(args[0], () => new RecentlyUsed(limit)).getOrMake(nargs === 2 ? args[1] : undefined, () => factory(...args));
}

class RecentlyUsed<K, V> {
  private readonly entries = new Map<K, { readonly value: V }>();

  constructor(private readonly limit: number) {}

  getOrMake(key: K, make: () => V): V {
    const entry = this.entries.get(key) ?? { value: make() };
    this.entries.delete(key);
    this.entries.set(key, entry);
    if (this.entries.size > this.limit) this.entries.delete(this.entries.keys().next().value as K);
    return entry.value;
  }
}
