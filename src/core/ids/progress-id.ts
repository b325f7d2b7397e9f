/** For a request that creates something: one that is repeated with the same id creates nothing more. Unique on all devices. */
export function makeProgressId(): string {
  return Array.from(crypto.getRandomValues(new Uint32Array(4)), (it) => it.toString(36)).join('');
}
