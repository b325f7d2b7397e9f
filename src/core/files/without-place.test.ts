/*
 * Builds small JPEGs in memory and checks that `erasePlace` overwrites coordinates in Exif and XMP
 * without moving or changing any other byte.
 */
import { erasePlace } from './without-place';

/** A photo with the usual first block, and then one of metadata. */
function jpegWith(metadata: Uint8Array): Uint8Array {
  // The length counts its own two bytes, but not the marker before it.
  const length = metadata.length + 2;
  return new Uint8Array([0xff, 0xd8, 0xff, 0xe0, 0, 4, 1, 2, 0xff, 0xe1, length >> 8, length & 0xff, ...metadata, 0xff, 0xda, 0, 1]);
}

/** Exif that turns the photo, and says that it was taken at 53° 4′ 30″ north. */
function exif(isLittleEndian: boolean): Uint8Array {
  // Six bytes of header, then 92 that offsets are counted from: directories at 8 and 38, and the
  // coordinates from 68 to the end.
  const bytes = new Uint8Array(6 + 92);
  bytes.set(new TextEncoder().encode(`Exif\0\0${isLittleEndian ? 'II' : 'MM'}`));
  const view = new DataView(bytes.buffer, 6);
  const short = (at: number, value: number) => view.setUint16(at, value, isLittleEndian);
  const long = (at: number, value: number) => view.setUint32(at, value, isLittleEndian);
  const entry = (at: number, tag: number, type: number, count: number) => (short(at, tag), short(at + 2, type), long(at + 4, count));
  short(2, 42);
  long(4, 8);
  short(8, 2);
  entry(10, 0x112, 3, 1);
  short(18, 6);
  entry(22, 0x8825, 4, 1);
  long(30, 38);
  short(38, 2);
  entry(40, 1, 2, 2);
  // Values of up to four bytes stand in the entry itself. This letter is a single byte, so the
  // byte order does not matter.
  view.setUint8(48, 0x4e);
  entry(52, 2, 5, 3);
  long(60, 68);
  // Three fractions of eight bytes each, 53/1, 4/1 and 30/1, are too long for an entry, which
  // holds their offset instead.
  [53, 1, 4, 1, 30, 1].forEach((it, i) => long(68 + 4 * i, it));
  return bytes;
}

it.each([true, false])('erases the coordinates that a phone has written, and nothing else (little-endian: %s)', (isLittleEndian) => {
  const expected = exif(isLittleEndian);
  // The whole second directory becomes zero, with its count and the fractions. The entry that
  // points to it stays.
  expected.fill(0, 6 + 38);
  const photo = jpegWith(exif(isLittleEndian));
  erasePlace(photo);
  expect(photo).toEqual(jpegWith(expected));
});

it('erases the coordinates that an editor has written', () => {
  const xmp = ([attribute, element]: readonly string[]) => {
    // The © takes two bytes in UTF-8, so erasing by character positions would miss by one.
    const text = `<rdf:Description dc:rights="© Ada" ${attribute}>${element}<dc:title>Quay</dc:title></rdf:Description>`;
    return jpegWith(new TextEncoder().encode(`http://ns.adobe.com/xap/1.0/\0${text}`));
  };
  const places = ['exif:GPSLatitude="53,4.5N"', '<exif:GPSLongitude>8,48.2E</exif:GPSLongitude>'];
  const photo = xmp(places);
  erasePlace(photo);
  expect(photo).toEqual(xmp(places.map((it) => ' '.repeat(it.length))));
});
