/** A part of a booth or an icon, in pixels from its top left corner. */
export interface PixelBox {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

export interface PixelSize {
  readonly width: number;
  readonly height: number;
}

/** Where a logo lies in the middle of a cell. It takes at most that share of it, in both directions. */
export function fitInto(cell: PixelSize, logo: PixelSize, share = 1): PixelBox {
  const ratio = logo.width / logo.height || 1; // browsers do not know the size of every SVG
  const width = share * Math.min(cell.width, cell.height * ratio);
  const height = width / ratio;
  return { x: (cell.width - width) / 2, y: (cell.height - height) / 2, width, height };
}

let canvas: OffscreenCanvas | undefined;

/** The logo as a bitmap of that size, times `scale`. It is ready to be copied: what a canvas draws may wait until somebody looks at it. */
export function drawLogo(picture: HTMLImageElement, scale: number, width: number, height: number): ImageBitmap {
  const [w, h] = [width, height].map((it) => Math.max(1, Math.round(it * scale))) as [number, number];
  // To make or to resize a large canvas takes several times as long as to draw the logo, and many logos have the same size.
  if (canvas?.width !== w || canvas.height !== h) canvas = new OffscreenCanvas(w, h);
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'medium'; // 'high' only takes longer to enlarge a small picture
  context.drawImage(picture, 0, 0, w, h);
  return canvas.transferToImageBitmap();
}
