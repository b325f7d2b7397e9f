const exif = 'Exif\0\0';
const xmp = 'http://ns.adobe.com/xap/1.0/\0';
const xmpPlace = /\bexif:GPS\w+="[^"]*"|<exif:GPS(\w+)>[^<]*<\/exif:GPS\1>/g;

/** The tag under which the first directory of an Exif block names that of the coordinates. */
const PLACE = 0x8825;
/** How many bytes a value has, by the number of its type. */
const valueSizes = [0, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8];

/**
 * A JPEG that does not tell where it was taken: many phones write the coordinates into their photos, and whoever gets the file can read
 * them. Nothing else changes, such as how the photo is turned, or who owns it.
 */
export async function withoutPlace(photo: Blob): Promise<Blob> {
  try {
    const bytes = new Uint8Array(await photo.arrayBuffer());
    erasePlace(bytes);
    return new Blob([bytes], { type: photo.type });
  } catch {
    return photo; // it is damaged, or can no longer be read: the upload tells
  }
}

export function erasePlace(jpeg: Uint8Array): void {
  const view = new DataView(jpeg.buffer);
  // Blocks come before the picture itself, each with a marker and its length.
  for (let at = 2; view.getUint16(at) >= 0xffe0; at += 2 + view.getUint16(at + 2)) {
    if (view.getUint16(at) === 0xffe1) eraseIn(jpeg.subarray(at + 4, at + 2 + view.getUint16(at + 2)));
  }
}

function eraseIn(block: Uint8Array): void {
  const text = String.fromCharCode(...block.subarray(0, xmp.length));
  if (text.startsWith(exif)) eraseInExif(block.subarray(exif.length));
  if (text !== xmp) return;
  for (const { index, 0: place } of new TextDecoder('latin1').decode(block).matchAll(xmpPlace)) {
    block.fill(0x20, index, index + place.length);
  }
}

function eraseInExif(block: Uint8Array): void {
  const view = new DataView(block.buffer, block.byteOffset, block.byteLength);
  const isLittleEndian = view.getUint8(0) === 0x49;
  const short = (at: number) => view.getUint16(at, isLittleEndian);
  const long = (at: number) => view.getUint32(at, isLittleEndian);
  const entries = (directory: number) => Array.from({ length: short(directory) }, (_, i) => directory + 2 + 12 * i);

  const pointer = entries(long(4)).find((entry) => short(entry) === PLACE);
  if (!pointer) return;
  const directory = long(pointer + 8);
  for (const entry of entries(directory)) {
    const size = (valueSizes[short(entry + 2)] ?? 0) * long(entry + 4);
    if (size > 4) block.fill(0, long(entry + 8), long(entry + 8) + size);
    block.fill(0, entry, entry + 12);
  }
  block.fill(0, directory, directory + 2);
}
