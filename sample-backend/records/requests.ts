import { refuse } from '../server/protocol';

/**
 * Refuses a request that lacks one of the required keys, or has a key that the call does not know. Every request is already checked
 * against the client's type; this is for keys that the type leaves optional, or that it could name wrongly without anybody noticing.
 */
export function checkKeys(request: object, required: readonly string[], optional: readonly string[] = []): void {
  const missing = required.find((key) => !(key in request));
  const unknown = Object.keys(request).find((key) => !required.includes(key) && !optional.includes(key));
  if (missing) throw refuse('BAD_REQUEST', undefined, `The request lacks "${missing}".`);
  if (unknown) throw refuse('BAD_REQUEST', undefined, `The call does not know "${unknown}".`);
}

/** Refuses anything but one of the values, such as a bare name where "EventType.BOOTH" belongs. Absent is accepted. */
export function checkValue(value: unknown, values: readonly string[]): void {
  if (value !== undefined && !values.includes(value as string)) throw refuse('BAD_REQUEST', undefined, `Not a value here: "${value}".`);
}

/** For lists whose first page must have the empty string as its cursor, never `null`. */
export function checkTextCursor({ cursor }: { readonly cursor: unknown }): void {
  if (typeof cursor !== 'string') throw refuse('BAD_REQUEST', undefined, 'The cursor is a text.');
}
