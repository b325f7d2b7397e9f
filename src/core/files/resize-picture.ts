import { FileName } from './file-name';
import { canReadCanvas } from './readable-canvas';

export interface PictureSize {
  readonly width: number;
  readonly height: number;
}

/** In pixels. It fills large screens, and small print on a photographed slide can still be read. */
const LONGEST_SIDE = 2048;
const QUALITY = 0.8;

/** The size that a picture gets before it is uploaded; undefined if it stays as it is. */
export function reducedSize({ width, height }: PictureSize): PictureSize | undefined {
  const factor = LONGEST_SIDE / Math.max(width, height);
  return factor < 1 ? { width: Math.round(width * factor) || 1, height: Math.round(height * factor) || 1 } : undefined;
}

/** A large picture as a smaller JPEG. All other files are returned as they are, also pictures that this browser cannot read or make. */
export async function resizePicture(blob: Blob, filename: string): Promise<{ readonly blob: Blob; readonly filename: string }> {
  const unchanged = { blob, filename };
  // An animation would lose its movement, and a drawing its sharpness.
  if (!blob.type.startsWith('image/') || ['image/gif', 'image/svg+xml'].includes(blob.type)) return unchanged;
  const picture = await createImageBitmap(blob, { imageOrientation: 'from-image' }).catch(() => undefined);
  const size = picture && reducedSize(picture);
  const smaller = size && canReadCanvas() && (await drawn(picture, size));
  picture?.close();
  return smaller && smaller.size < blob.size ? { blob: smaller, filename: `${new FileName(filename).base}.jpg` } : unchanged;
}

function drawn(picture: ImageBitmap, { width, height }: PictureSize): Promise<Blob | null> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d');
  if (!context) return Promise.resolve(null);
  context.fillStyle = 'white'; // behind what is transparent, which JPEG does not know
  context.fillRect(0, 0, width, height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, width, height);
  return new Promise((resolve) => canvas.toBlob(resolve, 'image/jpeg', QUALITY));
}
