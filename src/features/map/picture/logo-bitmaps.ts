import { drawLogo } from '../logo-picture';

/** Together, the bitmaps take 96 MB at most. */
const MAX_PIXELS = 24e6;
const SIDES = [64, 128, 256, 512, 1024] as const;
/** After so many milliseconds of making bitmaps, a frame leaves the others to the next: earlier while the map moves, so that it moves smoothly. */
const BUDGET_MS = { moving: 2, resting: 8 };

/** An SVG starts to load the fonts that it contains when it is first drawn. */
const FONTS_MS = 400;

interface Logo {
  /** All bitmaps of the same picture. */
  readonly sizes: Map<number, Logo>;
  readonly side: number;
  readonly bitmap: ImageBitmap;
  /** It is to be drawn once more, with its fonts. */
  isDraft?: true;
}

/**
 * Logos in the sizes in which a map shows them. To scale a large picture, or to draw an SVG, takes far longer than to copy a bitmap; and
 * browsers distort an SVG without a size of its own unless the canvas has its proportions.
 */
export class LogoBitmaps {
  private readonly sizes = new WeakMap<HTMLImageElement, Map<number, Logo>>();
  /** From the least to the most recently used. */
  private readonly used = new Set<Logo>();
  private pixels = 0;
  private budget = BUDGET_MS.resting;
  private isIncomplete = false;

  /** `changed` asks for another frame, because there are better bitmaps to make. */
  constructor(private readonly changed: () => void) {}

  /** The picture for a box of that size. Undefined, or too coarse, until a later frame makes it. */
  get(picture: HTMLImageElement, width: number, height: number): ImageBitmap | undefined {
    const side = SIDES.find((it) => it >= Math.max(width, height)) ?? 1024;
    const sizes = this.sizes.get(picture) ?? new Map<number, Logo>();
    this.sizes.set(picture, sizes);
    const held = sizes.get(side);
    if (held && !held.isDraft) {
      this.used.delete(held);
      this.used.add(held);
      return held.bitmap;
    }
    if (this.budget <= 0) {
      this.isIncomplete = true;
      return (held ?? sizes.values().next().value)?.bitmap;
    }
    const start = performance.now();
    const bitmap = drawLogo(picture, side / Math.max(width, height), width, height);
    this.budget -= performance.now() - start;
    const logo: Logo = { sizes, side, bitmap };
    if (held) this.remove(held);
    else setTimeout(() => this.redraw(logo), FONTS_MS);
    this.keep(logo);
    return bitmap;
  }

  endFrame(isMoving: boolean): void {
    if (this.isIncomplete) this.changed();
    this.budget = isMoving ? BUDGET_MS.moving : BUDGET_MS.resting;
    this.isIncomplete = false;
  }

  private redraw(logo: Logo): void {
    logo.isDraft = true;
    this.changed();
  }

  private keep(logo: Logo): void {
    const { sizes, side, bitmap } = logo;
    sizes.set(side, logo);
    this.used.add(logo);
    this.pixels += bitmap.width * bitmap.height;
    for (const oldest of this.used) {
      if (this.pixels <= MAX_PIXELS) return;
      this.remove(oldest);
    }
  }

  private remove(logo: Logo): void {
    logo.sizes.delete(logo.side);
    this.used.delete(logo);
    this.pixels -= logo.bitmap.width * logo.bitmap.height;
  }
}
