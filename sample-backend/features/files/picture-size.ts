/** The size of a JPEG, PNG or GIF in pixels. */
export function pictureSize(bytes: Buffer): { readonly width: number; readonly height: number } | undefined {
  try {
    if (bytes.subarray(1, 4).toString() === 'PNG') return { width: bytes.readUInt32BE(16), height: bytes.readUInt32BE(20) };
    if (bytes.subarray(0, 3).toString() === 'GIF') return { width: bytes.readUInt16LE(6), height: bytes.readUInt16LE(8) };
    return bytes.readUInt16BE(0) === 0xffd8 ? jpegSize(bytes) : undefined;
  } catch {
    return undefined; // the file is too short
  }
}

/** A JPEG consists of segments with a marker and a length. One of these markers stands before the size. */
function jpegSize(bytes: Buffer) {
  const others = [0xffc4, 0xffc8, 0xffcc];
  for (let at = 2; ; at += 2 + bytes.readUInt16BE(at + 2)) {
    const marker = bytes.readUInt16BE(at);
    if (marker >= 0xffc0 && marker <= 0xffcf && !others.includes(marker))
      return { height: bytes.readUInt16BE(at + 5), width: bytes.readUInt16BE(at + 7) };
  }
}
