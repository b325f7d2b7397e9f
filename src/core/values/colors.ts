/** "#abc", "#aabbcc" or, with an alpha, "#aabbccdd". */
export const hexColor = /^#([\da-f]{3}|[\da-f]{6}|[\da-f]{8})$/i;

export function isHexColor(text: string): boolean {
  return hexColor.test(text);
}

/** Red, green and blue of a hex colour, 0 to 255. An alpha is left out. */
export function hexToRgb(hex: string): [red: number, green: number, blue: number] {
  const digits = hex.length === 4 ? hex.replace(/\w/g, '$&$&') : hex;
  const channel = (start: number) => parseInt(digits.slice(start, start + 2), 16);
  return [channel(1), channel(3), channel(5)];
}

/** How bright a colour appears, 0 to 1, as WCAG defines it. */
export function relativeLuminance(red: number, green: number, blue: number): number {
  const linear = (channel: number) => {
    const x = channel / 255;
    return x <= 0.03928 ? x / 12.92 : ((x + 0.055) / 1.055) ** 2.4;
  };
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}

/** Dark text belongs on a light colour. */
export function isLightColor(hex: string): boolean {
  return relativeLuminance(...hexToRgb(hex)) > 0.5;
}
