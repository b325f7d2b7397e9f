import entrance from '@material-symbols/svg-400/rounded/login.svg' with { loader: 'text' };
import info from '@material-symbols/svg-400/rounded/info.svg' with { loader: 'text' };
import stage from '@material-symbols/svg-400/rounded/co_present.svg' with { loader: 'text' };
import { drawLogo, fitInto } from '../logo-picture';
import type { SymbolIcon } from './geo-features';

/** Icons are drawn for dense screens. */
export const ICON_PIXEL_RATIO = 2;
const LOGO_SIZE = 68 * ICON_PIXEL_RATIO;
const SYMBOL_SIZE = 30 * ICON_PIXEL_RATIO;

const symbols: Readonly<Record<SymbolIcon, string>> = { 'icon-info': info, 'icon-stage': stage, 'icon-entrance': entrance };

/** Draws the images that the map's symbols show. They all share one canvas. */
export class IconPainter {
  private readonly context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;

  /** A white speech bubble with the logo; its tip is in the middle of the lower edge. Throws if the logo's server forbids to read it. */
  logo(picture: HTMLImageElement): ImageData {
    const { context } = this;
    const size = LOGO_SIZE;
    const margin = Math.round(size / 5);
    this.clear(size);
    const [near, far, middle] = [margin, size - margin, size / 2];

    context.save();
    Object.assign(context, { fillStyle: 'white', shadowColor: 'rgba(0, 0, 0, 0.3)', shadowBlur: (margin * 2) / 3 });
    Object.assign(context, { shadowOffsetX: margin / 3, shadowOffsetY: margin / 3 });
    context.beginPath();
    const corners = [[near, near], [far, near], [far, far], [middle + margin / 2, far], [middle, far + margin / 2], [middle - margin / 2, far], [near, far]]; // prettier-ignore
    for (const [x, y] of corners) context.lineTo(x!, y!);
    context.fill();
    context.restore();

    const { x, y, width, height } = fitInto({ width: far - near, height: far - near }, picture);
    context.drawImage(drawLogo(picture, 1, width, height), near + x, near + y, width, height);
    return context.getImageData(0, 0, size, size);
  }

  /** A white symbol on a disc of this colour. */
  symbol(name: SymbolIcon, color: string): ImageData {
    const { context } = this;
    const size = SYMBOL_SIZE;
    this.clear(size);
    context.beginPath();
    context.arc(size / 2, size / 2, size / 2 - 2, 0, 2 * Math.PI);
    Object.assign(context, { fillStyle: color, strokeStyle: 'white', lineWidth: 4 });
    context.fill();
    context.stroke();

    // The symbols are one path each, in a box from (0, -960) to (960, 0).
    const scale = (size * 0.6) / 960;
    context.save();
    context.translate(size * 0.2, size * 0.8);
    context.scale(scale, scale);
    context.fillStyle = 'white';
    context.fill(new Path2D(/ d="([^"]+)"/.exec(symbols[name])?.[1]));
    context.restore();
    return context.getImageData(0, 0, size, size);
  }

  private clear(size: number): void {
    Object.assign(this.context.canvas, { width: size, height: size }); // this also empties the canvas
  }
}

export const symbolIcons = Object.keys(symbols) as readonly SymbolIcon[];
