import { drawLogo } from '../logo-picture';

/** Together, the bitmaps take 96 MB at most. */
const MAX_PIXELS = 24e6;
const SIDES = [64, 128, 256, 512, 1024] as const;
/** After so many milliseconds of making bitmaps, a frame leaves the others to the next: earlier while the map moves, so that it moves smoothly. */
const BUDGET_MS = { moving: 2, resting: 8 };

/** An SVG starts to load the fonts that it contains when it is first drawn. */
const FONTS_MS = 400;

/**
 * Logos in the sizes in which a map shows them. To scale a large picture, or to draw an SVG, takes far longer than to copy a bitmap; and
 * browsers distort an SVG without a size of its own unless the canvas has its proportions.
 */
export class LogoBitmaps {
  /** From the least to the most recently used. */
  private readonly bitmaps = new Map<string, HTMLCanvasElement>();
  /** Those to draw once more, with their fonts. */
  private readonly drafts = new Set<string>();
  private pixels = 0;
  private budget = BUDGET_MS.resting;
  private isIncomplete = false;

  /** `changed` asks for another frame, because there are better bitmaps to make. */
  constructor(private readonly changed: () => void) {}

  /** The picture for a box of that size. Undefined, or too coarse, until a later frame makes it. */
  get(picture: HTMLImageElement, width: number, height: number): HTMLCanvasElement | undefined {
    const keyOf = (side: number) => `${side} ${picture.src}`;
    const side = SIDES.find((it) => it >= Math.max(width, height)) ?? 1024;
    const key = keyOf(side);
    const held = this.bitmaps.get(key);
    const isDraft = this.drafts.has(key);
    if (held && !isDraft) {
      this.keep(key, held);
      return held;
    }
    if (this.budget <= 0) {
      this.isIncomplete = true;
      return held ?? SIDES.map((it) => this.bitmaps.get(keyOf(it))).find((it) => it);
    }
    const start = performance.now();
    const bitmap = drawLogo(picture, side / Math.max(width, height), width, height);
    this.budget -= performance.now() - start;
    this.keep(key, bitmap);
    if (isDraft) this.drafts.delete(key);
    else setTimeout(() => this.redraw(key), FONTS_MS);
    return bitmap;
  }

  endFrame(isMoving: boolean): void {
    if (this.isIncomplete) this.changed();
    this.budget = isMoving ? BUDGET_MS.moving : BUDGET_MS.resting;
    this.isIncomplete = false;
  }

  private redraw(key: string): void {
    this.drafts.add(key);
    this.changed();
  }

  private keep(key: string, bitmap: HTMLCanvasElement): void {
    this.remove(key);
    this.bitmaps.set(key, bitmap);
    this.pixels += bitmap.width * bitmap.height;
    for (const oldest of this.bitmaps.keys()) {
      if (this.pixels <= MAX_PIXELS) return;
      this.remove(oldest);
    }
  }

  private remove(key: string): void {
    const { width, height } = this.bitmaps.get(key) ?? { width: 0, height: 0 };
    this.bitmaps.delete(key);
    this.pixels -= width * height;
  }
}
