type Json = Readonly<Record<string, unknown>>;

/** The fields by which people tell records apart. */
const nameFields = ['name', 'title', 'firstName', 'lastName', 'email', 'label'];

/** Whether a record can be what this request has created. Lists leave out some of its names, and have the others in one language alone. */
export function isMadeBy(record: object, creation: object): boolean {
  const names = nameFields.map((field) => ({ stored: textsOf(record, field), sent: textsOf(creation, field) }));
  const isNamed = names.some(({ stored }) => stored.length);
  return (
    isNamed === names.some(({ sent }) => sent.length) &&
    names.every(({ stored, sent }) => !stored.length || stored.some((text) => sent.includes(text)))
  );
}

/**
 * Whether a record is as a change wanted it. What cannot be compared, such as an uploaded file with the address of a picture, or a text in
 * all languages with the one that the user reads, counts when the record `hasChanged`.
 */
export function isCarriedOut(record: object, changes: object, hasChanged: boolean): boolean {
  const json = record as Json;
  return Object.entries(changes).every(([field, wanted]) => {
    const stored = json[`${field}Source`] ?? json[field];
    return isComparable(stored, wanted) ? covers(stored, wanted) : hasChanged;
  });
}

function isComparable(stored: unknown, wanted: unknown): boolean {
  if (stored === undefined || (isAddress(stored) && !isAddress(wanted))) return false;
  const isCleared = stored === null || wanted === null;
  return isCleared || (typeof stored === typeof wanted && Array.isArray(stored) === Array.isArray(wanted));
}

function textsOf(record: object, field: string): string[] {
  const json = record as Json;
  const value = json[`${field}Source`] ?? json[field];
  const texts = typeof value === 'object' && value ? Object.values(value) : [value];
  return texts.flatMap((text) => (typeof text === 'string' && text.trim() ? text.trim() : []));
}

function isAddress(value: unknown): boolean {
  return typeof value === 'string' && /^(https?:|\/)/.test(value);
}

/** Nested settings are sent in part. */
function covers(stored: unknown, wanted: unknown): boolean {
  if (typeof wanted !== 'object' || !wanted || typeof stored !== 'object' || !stored) return (stored ?? null) === (wanted ?? null);
  if (Array.isArray(wanted) && wanted.length !== (stored as unknown[]).length) return false;
  return Object.entries(wanted).every(([key, it]) => covers((stored as Json)[key], it));
}
