import { MimeType } from '../values/mime-type';

/** How the files of a kind begin; each byte is a character. Kinds that anything can begin with are missing. */
const beginnings = new Map<MimeType, RegExp>([
  [MimeType.GIF, /^GIF8/],
  [MimeType.JPG, /^\xff\xd8\xff/],
  [MimeType.PNG, /^\x89PNG/],
  [MimeType.SVG, /<(!DOCTYPE )?svg/],
  [MimeType.WEBP, /^RIFF....WEBP/s],
  [MimeType.PSD, /^8BPS/],
  [MimeType.PDF, /%PDF-/], // after a few other bytes in some files
  // With a password, Office writes its older format.
  ...[MimeType.DOCX, MimeType.PPTX, MimeType.XLSX].map((it) => [it, /^PK|^\xd0\xcf\x11\xe0/] as const),
  [MimeType.MP4, /^....ftyp/s],
  [MimeType.QUICKTIME, /^....(ftyp|moov|mdat|wide|free|skip|pnot)/s],
  [MimeType.AVI, /^RIFF....AVI /s],
  ...[MimeType.WEBM, MimeType.WEBA, MimeType.MKV].map((it) => [it, /^\x1a\x45\xdf\xa3/] as const),
  [MimeType.MP3, /^ID3|^\xff[\xe2-\xff]/],
]);

/** How many bytes `isOfKind` needs. */
export const signatureLength = 1024;

/** Whether a file that begins with these bytes can be what its MIME type says. */
export function isOfKind(start: Uint8Array, kind: MimeType): boolean {
  return beginnings.get(kind)?.test(String.fromCharCode(...start.subarray(0, signatureLength))) ?? true;
}
