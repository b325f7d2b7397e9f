type Json = Readonly<Record<string, unknown>>;

/** The fields by which people tell records apart. */
const nameFields = ['name', 'title', 'firstName', 'lastName', 'email', 'label'];

/** What names the record that a request creates; the same for each attempt of the user. */
export function nameOf(creation: object): string {
  return JSON.stringify(nameFields.map((field) => textsOf(creation, field)));
}

/** Whether a record can be what this request has created. Its texts may be in one language alone. */
export function isMadeBy(record: object, creation: object): boolean {
  return nameFields.every((field) => {
    const [stored, sent] = [textsOf(record, field), textsOf(creation, field)];
    return stored.length && sent.length ? stored.some((text) => sent.includes(text)) : stored.length === sent.length;
  });
}

/**
 * Whether a record is as a change wanted it. What cannot be compared, such as an uploaded file with the address of a picture, or a text in
 * all languages with the one that the user reads, counts when the record has changed since `before`.
 */
export function isCarriedOut(record: object, changes: object, before: number): boolean {
  const json = record as Json;
  const isNewer = Number(json['mtime']) > before;
  return Object.entries(changes).every(([field, wanted]) => {
    const stored = json[`${field}Source`] ?? json[field];
    const isFile = isAddress(stored) && typeof wanted === 'string' && !isAddress(wanted);
    const isOneOfTexts = typeof stored === 'string' && typeof wanted === 'object' && !!wanted;
    return stored !== undefined && !isFile && !isOneOfTexts ? covers(stored, wanted) : isNewer;
  });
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
