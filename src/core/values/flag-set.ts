/*
 * Wraps a native set that no method changes: what adds or removes flags builds another instance
 * through `fromArray`. The native set drops duplicates and keeps the order of insertion, which
 * `toArray` passes on. Comparisons go by content and ignore that order.
 */
import type { Mergeable } from '../forms/merge';

/** An immutable set of strings that keeps their order. */
export class FlagSet<T extends string = string> implements Mergeable {
  /**
   * Filled by the first `toArray`. It cannot become stale, as the flags stay the same.
   */
  private array?: readonly T[];

  private constructor(private readonly flags: ReadonlySet<T>) {}

  static fromArray<T extends string>(flags: Iterable<T>): FlagSet<T> {
    // Copies the flags, so later changes to the caller's collection do not reach this set.
    return new FlagSet(new Set(flags));
  }

  contains(flag: T): boolean {
    return this.flags.has(flag);
  }

  containsSome(flags: readonly T[]): boolean {
    return flags.some((flag) => this.flags.has(flag));
  }

  containsEvery(flags: readonly T[]): boolean {
    return flags.every((flag) => this.flags.has(flag));
  }

  isSubset(other: FlagSet<T>): boolean {
    // True if this set lies within the other one; an empty set lies within every set.
    return other.containsEvery(this.toArray());
  }

  equals(other: FlagSet<T>): boolean {
    // Without duplicates, equal sizes make one direction enough: a subset of the same size has the
    // same flags.
    return this.size() === other.size() && this.isSubset(other);
  }

  union(other: FlagSet<T> | readonly T[]): FlagSet<T> {
    // The set's own flags come first and keep their places; new ones follow.
    return FlagSet.fromArray([...this.flags, ...toArray(other)]);
  }

  difference(other: FlagSet<T> | readonly T[]): FlagSet<T> {
    const removed = new Set(toArray(other));
    return FlagSet.fromArray(this.toArray().filter((flag) => !removed.has(flag)));
  }

  toArray(): readonly T[] {
    return (this.array ??= [...this.flags]);
  }

  /**
   * Each flag is its own key and value. `withEntries` is the way back, and reads only the keys.
   */
  toEntries(): ReadonlyMap<T, T> {
    return new Map(this.toArray().map((flag) => [flag, flag]));
  }

  withEntries(flags: ReadonlyMap<T, T>): FlagSet<T> {
    return FlagSet.fromArray(flags.keys());
  }

  isEmpty(): boolean {
    return this.flags.size === 0;
  }

  size(): number {
    return this.flags.size;
  }

  withToggled(flag: T, on: boolean): FlagSet<T> {
    // Answers the same object when nothing changes, so callers can compare by identity.
    if (on === this.contains(flag)) return this;
    return on ? this.union([flag]) : this.difference([flag]);
  }
}

function toArray<T extends string>(flags: FlagSet<T> | readonly T[]): readonly T[] {
  return flags instanceof FlagSet ? flags.toArray() : flags;
}
