type Entries = ReadonlyMap<unknown, unknown>;

/** A value of which several people can change different entries at the same time, such as the languages of a text. */
export interface Mergeable {
  toEntries(): Entries;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- only its own entries come back
  withEntries(entries: ReadonlyMap<any, any>): Mergeable;
}

/**
 * What a form has after the stored value has changed from `before` to `next`. What the user has changed stays. Everything else follows, also
 * within the value: other languages, other entries of a list, and other fields of an entry.
 */
export function merged<T>(own: T, before: T, next: T): T {
  if (isSame(own, next)) return own;
  if (isSame(own, before)) return next;
  const [mine, old, theirs] = [entriesOf(own), entriesOf(before), entriesOf(next)];
  if (!mine || !old || !theirs) return own;
  const entries = orderOf([...mine.keys()], [...old.keys()], [...theirs.keys()]).map(
    (key) => [key, merged(mine.get(key), old.get(key), theirs.get(key))] as const,
  );
  return fromEntries(own, new Map(entries.filter(([, entry]) => entry !== undefined)));
}

/**
 * What a form has once the stored value has files that were sent without an answer. The backend gives them ids and addresses of its own, by which
 * they would seem to be somebody else's.
 */
export function withStoredFiles<T>(own: T, sent: T, before: T, next: T): T {
  if (isSame(before, next)) return own;
  if (isUpload(own)) return isSame(own, sent) && isObject(next) ? next : own;
  const [mine, tried, old, theirs] = [entriesOf(own), entriesOf(sent), entriesOf(before), entriesOf(next)];
  if (!mine || !tried || !old || !theirs) return own;
  const uploads = Array.isArray(own) ? [...mine.keys()].filter((key) => isUpload(mine.get(key)) && tried.has(key)) : [];
  const added = [...theirs.keys()].filter((key) => !old.has(key) && !mine.has(key));
  const entries = [...mine].map(([key, entry]) => {
    const stored = uploads.length <= added.length && uploads.includes(key) ? added[uploads.indexOf(key)] : undefined;
    if (stored !== undefined) return [stored, merged(entry, tried.get(key), theirs.get(stored))] as const;
    return [
      key,
      Array.isArray(own) && isUpload(entry) ? entry : withStoredFiles(entry, tried.get(key), old.get(key), theirs.get(key)),
    ] as const;
  });
  return fromEntries(own, new Map(entries));
}

/**
 * What the user knows of the stored value after it has changed from `before` to `next`. They do not see what others have written where they have
 * changed it themselves.
 */
export function seen<T>(known: T, own: T, before: T, next: T): T {
  if (isSame(own, before) || isSame(own, next)) return next;
  const [held, mine, old, theirs] = [entriesOf(known), entriesOf(own), entriesOf(before), entriesOf(next)];
  if (!held || !mine || !old || !theirs) return known;
  const entries = [...new Set([...held.keys(), ...theirs.keys()])].map(
    (key) => [key, seen(held.get(key), mine.get(key), old.get(key), theirs.get(key))] as const,
  );
  return fromEntries(known, new Map(entries.filter(([, entry]) => entry !== undefined)));
}

/** A text that somebody else has saved while the user has changed it, too. */
export interface OthersText {
  readonly theirs: string;
  readonly own: string;
}

/** The texts that saving `own` would replace, and that the user does not know. `isText`: a value that is a string has words, and is no code. */
export function unseenTexts(own: unknown, known: unknown, stored: unknown, isText: boolean): readonly OthersText[] {
  if (isSame(own, stored) || isSame(known, stored)) return [];
  if (typeof stored === 'string') {
    const [mine, before, theirs] = [own, known, stored].map((it) => (typeof it === 'string' ? it.trim() : ''));
    return isText && theirs && theirs !== mine && theirs !== before ? [{ theirs, own: mine! }] : [];
  }
  const [mine, held, theirs] = [entriesOf(own), entriesOf(known), entriesOf(stored)];
  if (!mine || !theirs) return [];
  return [...theirs].flatMap(([key, entry]) => unseenTexts(mine.get(key), held?.get(key), entry, isText || isMergeable(stored)));
}

/**
 * Whether `stored` has a text, a file or an entry of a list in a place where all `others` have nothing. Another one in its place is a change, and
 * a switch is always one.
 */
export function isLost(stored: unknown, ...others: readonly unknown[]): boolean {
  if (isBlank(stored)) return false;
  if (others.every(isBlank)) return true;
  const entries = isFile(stored) ? undefined : entriesOf(stored);
  const theirs = others.map(entriesOf);
  return !!entries && [...entries].some(([key, entry]) => isLost(entry, ...theirs.map((it) => it?.get(key))));
}

/** Compares by content. The order counts in lists, but not in sets. */
export function isSame(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!isObject(a) || !isObject(b)) return false;
  const [x, y] = [entriesOf(a), entriesOf(b)];
  if (!x || !y) return hasEquals(a) ? a.equals(b) : JSON.stringify(a) === JSON.stringify(b);
  const keys = [...y.keys()];
  return x.size === y.size && [...x].every(([key, it], i) => (Array.isArray(a) ? keys[i] === key : y.has(key)) && isSame(it, y.get(key)));
}

/** The fields of `after` that differ. Those that are undefined are not to be sent. */
export function differing<T extends object>(before: T, after: T): Partial<T> {
  const isChanged = ([name, value]: [string, unknown]) => value !== undefined && !isSame(Reflect.get(before, name), value);
  return Object.fromEntries(Object.entries(after).filter(isChanged)) as Partial<T>;
}

/** Two parts of an update as one, with their nested settings together. */
export function joined<T>(a: T, b: T): T {
  if (!isSection(a) || !isSection(b)) return b;
  const inner = Object.entries(b).flatMap(([key, value]) => (value === undefined ? [] : [[key, joined(a[key], value)]]));
  return { ...a, ...Object.fromEntries(inner) };
}

function isSection(value: unknown): value is Readonly<Record<string, unknown>> {
  return isObject(value) && !Array.isArray(value);
}

/** What a value consists of; undefined for one that changes as a whole. */
function entriesOf(value: unknown): Entries | undefined {
  if (!isObject(value)) return undefined;
  if (isMergeable(value)) return value.toEntries();
  if (value instanceof Set) return new Map([...value].map((it) => [it, it]));
  if (Array.isArray(value)) {
    const entries = new Map(value.map((it) => [identityOf(it), it]));
    return entries.size === value.length ? entries : undefined;
  }
  const isRecord = Object.getPrototypeOf(value) === Object.prototype;
  return isRecord ? new Map(Object.entries(value).filter(([, it]) => it !== undefined)) : undefined;
}

function fromEntries<T>(like: T, entries: Entries): T {
  const value = () => {
    if (isMergeable(like)) return like.withEntries(entries);
    if (like instanceof Set) return new Set(entries.values());
    return Array.isArray(like) ? [...entries.values()] : Object.fromEntries(entries);
  };
  return value() as T;
}

/** What tells an entry of a list from the others, also after it was changed. */
function identityOf(entry: unknown): unknown {
  if (!isObject(entry)) return entry;
  const { key, tag, id, fileId, tempFileId, url } = entry as Readonly<Record<string, unknown>>;
  return key ?? tag ?? id ?? fileId ?? tempFileId ?? url ?? JSON.stringify(entry);
}

function isBlank(value: unknown): boolean {
  if (typeof value === 'string') return !value.trim();
  if (value === undefined || value === null || typeof value === 'boolean') return true;
  const entries = entriesOf(value);
  return !!entries && [...entries.values()].every(isBlank);
}

/** What else is said of a file may differ from copy to copy. */
function isFile(value: unknown): boolean {
  return isObject(value) && ('fileId' in value || 'url' in value);
}

/** A file that was uploaded, and that no record has yet. */
function isUpload(value: unknown): boolean {
  return isObject(value) && ('tempFileId' in value || Object.values(value).some((it) => isObject(it) && 'tempFileId' in it));
}

/** The order of whoever has moved something. What only the other list has, follows its predecessor there. */
function orderOf(mine: readonly unknown[], old: readonly unknown[], theirs: readonly unknown[]): readonly unknown[] {
  const kept = old.filter((key) => mine.includes(key));
  const hasMoved = mine.filter((key) => old.includes(key)).some((key, i) => key !== kept[i]);
  const [order, others] = hasMoved ? [[...mine], theirs] : [[...theirs], mine];
  for (const [i, key] of others.entries()) if (!order.includes(key)) order.splice(order.indexOf(others[i - 1]) + 1, 0, key);
  return order;
}

function isObject(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}

function isMergeable(value: unknown): value is Mergeable {
  return isObject(value) && 'withEntries' in value;
}

function hasEquals(value: object): value is { equals(other: unknown): boolean } {
  return 'equals' in value;
}
