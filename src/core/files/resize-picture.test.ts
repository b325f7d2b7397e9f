/*
 * Checks which pictures are made smaller and which come back unchanged. Decoding and canvas are
 * stubbed, so the cases test the decisions by type, size and readability of the canvas, not the
 * drawing itself.
 */
import { reducedSize, resizePicture } from './resize-picture';

// The factor is 2048 divided by the longer side. For 100,000 × 10 it is 0.02048, and the height of
// 0.2 would round to 0, so it becomes 1.
it.each([
  ['a photo', [4032, 3024], [2048, 1536]],
  ['a high photo', [3024, 4032], [1536, 2048]],
  ['a very narrow picture', [100_000, 10], [2048, 1]],
  ['a picture that fills a screen', [2048, 1536], undefined],
  ['a small picture', [64, 64], undefined],
])('gives %s its size', (_, [width = 0, height = 0], expected) => {
  const size = reducedSize({ width, height });
  expect(size && [size.width, size.height]).toEqual(expected);
});

// At 4000 pixels, the first two would be reduced if their type did not stop it.
it.each([
  ['a document', 'application/pdf', 4000],
  ['an animation', 'image/gif', 4000],
  ['a picture that is small enough', 'image/jpeg', 1000],
  ['a picture that the browser cannot read', 'image/heic', undefined],
])('leaves %s as it is', async (_, type, width) => {
  const read = () => (width ? Promise.resolve({ width, height: width, close: () => undefined }) : Promise.reject(new Error()));
  vi.stubGlobal('createImageBitmap', read);
  const blob = new Blob(['x'], { type });
  expect(await resizePicture(blob, 'name.ext')).toEqual({ blob, filename: 'name.ext' });
  vi.unstubAllGlobals();
});

// The pixel is what the canvas returns for 18, 121, 205, 255. Each channel must be less than 8
// away: 20 is, 97 is not.
it.each([
  ['a smaller one', [20, 120, 205, 255], 'name.jpg'],
  ['the original where the browser gives noise for what is drawn', [97, 3, 250, 40], 'name.png'],
])('makes of a large picture %s', async (_, pixel, filename) => {
  vi.stubGlobal('createImageBitmap', () => Promise.resolve({ width: 4000, height: 4000, close: () => undefined }));
  const context = { fillRect: vi.fn(), drawImage: vi.fn(), getImageData: () => ({ data: pixel }) };
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never);
  // One byte against the original's five: a result that is not smaller would be dropped.
  vi.spyOn(HTMLCanvasElement.prototype, 'toBlob').mockImplementation((take) => take(new Blob(['x'])));
  expect(await resizePicture(new Blob(['large'], { type: 'image/png' }), 'name.png')).toMatchObject({ filename });
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});
