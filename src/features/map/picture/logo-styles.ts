/*
 * Paints the logos of a booth, and on request its number, straight onto the canvas of the map.
 * OpenLayers turns the upright box of a feature into pixel corners and hands them to the renderer,
 * which arranges the logos with logoGrid and takes their bitmaps from LogoBitmaps.
 */
import type { Coordinate } from 'ol/coordinate';
import type { FeatureLike } from 'ol/Feature';
import type Polygon from 'ol/geom/Polygon';
import type { State } from 'ol/render';
import Style from 'ol/style/Style';
import type { MapFeatureData } from '../map-data';
import type { LogoBitmaps } from './logo-bitmaps';
import { logoGrid } from './logo-grid';

export const BOOTH_LABEL_SIZE = 12;
export const BOOTH_LABEL_COLOR = '#B85000';
export const font = (size: number) => `600 ${size}px 'Figtree Variable', system-ui, sans-serif`;

/** What a drawn feature carries: its data, and the upright box around it. */
export interface DrawnProperties {
  readonly data: MapFeatureData;
  readonly box: Polygon;
}
export const dataOf = (drawn: FeatureLike) => drawn.get('data') as DrawnProperties['data'];
const boxOf = (drawn: FeatureLike) => drawn.get('box') as DrawnProperties['box'];

/** Draws the logos of booths. All booths of a map share these styles, which find the logos in the feature. */
export class LogoStyles {
  /**
   * Can be built before the constructor has set bitmaps, because the renderer reads that field
   * only when it draws.
   */
  readonly alone = this.style(false);
  /** With the number of the booth below the logos. */
  readonly withBooth = this.style(true);

  constructor(private readonly bitmaps: LogoBitmaps) {}

  private style(showsBooth: boolean): Style {
    return new Style({
      geometry: boxOf,
      renderer: (corners, state) => this.draw(corners as Coordinate[][], state, showsBooth),
      zIndex: 2,
    });
  }

  private draw([corners = []]: Coordinate[][], { context, feature, pixelRatio }: State, showsBooth: boolean): void {
    const { feature: booth, logos } = dataOf(feature);
    // SPONSOR is a string, not a list, so it must be out before map is called.
    if (!logos || logos === 'SPONSOR') return;
    const { left, top, width, height } = frameOf(corners);
    logoGrid(
      logos.map(({ picture }) => picture),
      { width, height },
    ).forEach((box, i) => {
      // Without a bitmap the place stays empty in this frame, and LogoBitmaps asks for another.
      const bitmap = this.bitmaps.get(logos[i]!.picture, box.width, box.height);
      if (bitmap) context.drawImage(bitmap, left + box.x, top + box.y, box.width, box.height);
    });
    if (!showsBooth || !booth.booth) return;
    // The corners are in device pixels, so lengths grow with the ratio: at 2, the font has 24
    // pixels and its baseline lies 20 above the lower edge.
    context.font = font(BOOTH_LABEL_SIZE * pixelRatio);
    context.fillStyle = BOOTH_LABEL_COLOR;
    context.textAlign = 'center';
    context.textBaseline = 'alphabetic';
    context.fillText(booth.booth, left + width / 2, top + height - 10 * pixelRatio);
  }
}

function frameOf(corners: readonly Coordinate[]) {
  // The extremes count, not the order of the corners, which changes as the map turns.
  const [xs, ys] = [corners.map(([x = 0]) => x), corners.map(([, y = 0]) => y)];
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  return { left, top, width: Math.max(...xs) - left, height: Math.max(...ys) - top };
}
