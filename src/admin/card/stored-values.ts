import { type AbstractControl, FormControl, FormGroup } from '@angular/forms';
import { TranslatedText } from '@core/locale/translated-text.api';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomData } from '@repositories/organization/custom-field/custom-field.api';

/** Fields that keep their value are left alone, since somebody could be typing there. */
export function fill(field: AbstractControl, value: object): void {
  if (field instanceof FormGroup) for (const [name, it] of Object.entries(field.controls)) fill(it, Reflect.get(value, name));
  else if (!isSame(field.value, value)) field.setValue(value);
}

export function control<T>(value: T): FormControl<T> {
  return new FormControl(value, { nonNullable: true });
}

export function groupOf<T extends object>(value: T) {
  const controls = Object.fromEntries(Object.entries(value).map(([name, it]) => [name, control(it)]));
  return new FormGroup(controls as unknown as { [K in keyof T]: FormControl<T[K]> });
}

/**
 * The value after what is stored has changed from `before` to `next`. What the user has changed stays. Everything else follows, also within a
 * field: other languages, other subsessions, and other entries of a list.
 */
export function withStored<T>(value: T, before: T, next: T): T {
  if (isSame(value, next)) return value;
  if (isSame(value, before)) return next;
  const [own, old, now] = [entriesOf(value), entriesOf(before), entriesOf(next)];
  if (!own || !old || !now) return value;
  const entries = [...new Set([...own.keys(), ...now.keys()])].flatMap((key): [unknown, unknown][] => {
    const entry = withStored(own.get(key), old.get(key), now.get(key));
    return entry === undefined ? [] : [[key, entry]];
  });
  return fromEntries(value, entries) as T;
}

/** What a value consists of; undefined for one that changes as a whole. */
function entriesOf(value: unknown): ReadonlyMap<unknown, unknown> | undefined {
  if (value instanceof TranslatedText) return new Map(Object.entries(value.toJson()));
  if (value instanceof CustomDataCollection) return value.byId;
  if (value instanceof Set) return new Map([...value].map((it) => [it, it]));
  if (Array.isArray(value)) return new Map(value.map((it) => [it.key ?? it.fileId ?? it.tempFileId ?? it.url ?? it, it]));
  return isRecord(value) ? new Map(Object.entries(value)) : undefined;
}

function fromEntries(like: unknown, entries: readonly [unknown, unknown][]): unknown {
  const values = entries.map(([, it]) => it);
  if (like instanceof TranslatedText) return TranslatedText.fromJson(Object.fromEntries(entries));
  if (like instanceof CustomDataCollection) return CustomDataCollection.fromJson(values as CustomData[]);
  if (like instanceof Set) return new Set(values);
  return Array.isArray(like) ? values : Object.fromEntries(entries);
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;
}

/** Compares values of fields. */
function isSame(a: unknown, b: unknown): boolean {
  return a === b || textOf(a) === textOf(b);
}

function textOf(value: unknown): string {
  return JSON.stringify(value, (_, it) => {
    if (it instanceof Set) return [...it];
    return typeof it?.toJson === 'function' ? it.toJson() : it;
  });
}

/** The fields of `after` that differ. Those that are undefined are not to be sent. */
export function differing<T extends object>(before: T, after: T): Partial<T> {
  const isSame = (key: string) => JSON.stringify(Reflect.get(before, key)) === JSON.stringify(Reflect.get(after, key));
  return Object.fromEntries(Object.entries(after).filter(([key, value]) => value !== undefined && !isSame(key))) as Partial<T>;
}
