/** How many times as large as usual the user has the text, for widths in pixels that a text has to fit into. */
export function textScale(): number {
  return Math.max(1, parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1);
}
