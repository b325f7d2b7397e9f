/** From a letter to its regional indicator; two of them make a flag. */
const indicatorOffset = 0x1f1e6 - 'A'.charCodeAt(0);

let canDrawFlags: boolean | undefined;

/** The flag of a country as an emoji, by its two-letter code. Empty on devices without pictures of flags, such as those with Windows. */
export function flagSymbol(code: string): string {
  canDrawFlags ??= drawsInColor(emoji('DE'));
  return canDrawFlags ? emoji(code) : '';
}

function emoji(code: string): string {
  return String.fromCodePoint(...[...code].map((letter) => letter.charCodeAt(0) + indicatorOffset));
}

/** Without a picture, an emoji shows as black letters or boxes. */
function drawsInColor(text: string): boolean {
  const canvas = document.createElement('canvas').getContext('2d', { willReadFrequently: true });
  if (!canvas) return true;
  canvas.fillText(text, 0, 12);
  const { data } = canvas.getImageData(0, 0, 16, 16);
  return data.some((value, i) => i % 4 === 0 && value !== data[i + 1]);
}
