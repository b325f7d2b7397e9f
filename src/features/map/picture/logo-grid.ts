import { fitInto, type PixelBox, type PixelSize } from '../logo-picture';

/** The share of its cell that the logo in a booth takes. */
const SHARE = 0.8;

/** Places logos side by side in a wide booth, else one below the other. Each keeps its proportions. */
export function logoGrid(logos: readonly PixelSize[], booth: PixelSize): readonly PixelBox[] {
  const isWide = booth.width > booth.height * 1.00001; // a square on the map can be a little wider on the screen
  const [columns, rows] = isWide ? [logos.length, 1] : [1, logos.length];
  const cell = { width: booth.width / columns, height: booth.height / rows };
  return logos.map((logo, i) => {
    const [column, row] = isWide ? [i, 0] : [0, i];
    const box = fitInto(cell, logo, SHARE);
    return { ...box, x: column * cell.width + box.x, y: row * cell.height + box.y };
  });
}

/** The box that is nearest to a point, and how far away it is. The first of several at the same distance. */
export function nearestBox(boxes: readonly PixelBox[], x: number, y: number): { readonly index: number; readonly distance: number } {
  const gap = (value: number, from: number, length: number) => Math.max(from - value, 0, value - from - length);
  const distances = boxes.map((box) => gap(x, box.x, box.width) + gap(y, box.y, box.height));
  const distance = Math.min(...distances);
  return { index: distances.indexOf(distance), distance };
}
