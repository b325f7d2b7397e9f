/** From a letter to its regional indicator; two of them make a flag. */
const indicatorOffset = 0x1f1e6 - 'A'.charCodeAt(0);

/** The flag of a country as an emoji, by its two-letter code. */
export function flagSymbol(code: string): string {
  return String.fromCodePoint(...[...code].map((letter) => letter.charCodeAt(0) + indicatorOffset));
}
