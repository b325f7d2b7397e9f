/*
 * Runs the editing functions on a session with three stored parts and compares the results either
 * by the order of their keys or by the JSON that an update would send. The shared `edited`
 * collection is never modified, because each function returns a copy, so the cases do not depend
 * on their order. The last table covers how the stored description of a part is read before any
 * editing starts.
 */
import { TranslatedText } from '@core/locale/translated-text.api';
import { TempFileType } from '../file/temp-file.api';
import {
  fromLectureParts,
  isMovable,
  type LecturePartCollection,
  partsToJson,
  withAppended,
  withDeleted,
  withMovedPart,
  withReplaced,
} from './edited-parts';
import { lectureParts } from './lecture-parts';

const json = {
  deck: { fileId: 'deck', name: 'Slides.pdf' },
  parts: [
    { partId: 'a', speakers: ['sam'], nameSource: { EN_US: 'Vans' } },
    { partId: 'b', files: [{ fileId: 'plan', name: 'Plan.pdf' }] },
    { partId: 'c' },
  ],
};
const stored = lectureParts.source(json, 'expo');
const edited = fromLectureParts(stored);
const [a, b, c] = edited.parts as [LecturePartCollection['parts'][0], LecturePartCollection['parts'][0], LecturePartCollection['parts'][0]];
/**
 * Keys of stored parts are their part ids, so an order shows as a short string such as 'abc'.
 */
const keys = ({ parts }: LecturePartCollection) => parts.map(({ key }) => key).join('');
const upload = {
  tempFileId: 'new',
  tempFileType: TempFileType.GENERIC,
  name: 'More.pdf',
  fileType: 'FileType.BINARY',
  mimeType: undefined,
  size: 1,
} as const;

describe('the parts of a session while they are edited', () => {
  it('move up to the front and down to the end', () => {
    expect([keys(withMovedPart(edited, b, 'UP')), keys(withMovedPart(edited, b, 'DOWN'))]).toEqual(['bac', 'acb']);
    expect([a, b, c].map((part) => [isMovable(edited, part, 'UP'), isMovable(edited, part, 'DOWN')])).toEqual([
      [false, true],
      [true, true],
      [true, false],
    ]);
    // The only part left is first and last at once: its index 0 equals both 0 and length - 1, so
    // neither direction is open.
    const single = withDeleted(withDeleted(edited, a), b);
    expect([isMovable(single, c, 'UP'), isMovable(single, c, 'DOWN')]).toEqual([false, false]);
  });

  it('are found as the objects that they are', () => {
    // Replacing `a` keeps the object `b` itself in the new list, so the old reference to `b` still
    // finds it.
    expect(keys(withDeleted(withReplaced(edited, a, { ...a, speakers: [] }), b))).toBe('ac');
    // The copy has the same key and contents but is another object, and parts are looked up by
    // reference.
    expect(() => withDeleted(edited, { ...a })).toThrow('part not found: a');
  });

  it.each<[string, LecturePartCollection]>([
    ['an upload', withReplaced(edited, b, { ...b, files: [...b.files, upload] })],
    ['an upload instead of a file', { ...edited, deck: upload }],
    ['a file less', { ...edited, deck: undefined }],
    ['another title', withReplaced(edited, a, { ...a, nameSource: TranslatedText.fromJson({ EN_US: 'Bikes' }) })],
    ['another order', withMovedPart(edited, c, 'UP')],
    ['a new part', withAppended(edited)],
  ])('know %s from what is stored', (_, changed) => {
    // Compared as JSON, because that holds neither the editor's keys nor the names of stored
    // files, only what a save would change.
    expect(partsToJson(changed)).not.toEqual(partsToJson(fromLectureParts(stored)));
  });

  it('are unchanged after the session was read again', () => {
    expect(partsToJson(edited)).toEqual(partsToJson(fromLectureParts(lectureParts.source(json, 'expo'))));
  });

  it('are sent with what becomes of their files', () => {
    // The stored deck is sent by its id alone, the upload with its name, and the missing deck of a
    // part as null.
    const { deck, parts } = partsToJson(withAppended({ ...edited, parts: [{ ...a, files: [upload] }] }));
    expect(deck).toEqual({ fileId: 'deck' });
    expect(parts).toMatchObject([
      { partId: 'a', name: { EN_US: 'Vans' }, deck: null, files: [{ tempFileId: 'new', name: 'More.pdf' }] },
      { partId: null, files: [] },
    ]);
  });
});

// The HTML is used only beside a description that is not empty, so the third row reads as an empty
// text.
it.each([
  [{ description: '**Vans**', descriptionHtml: '<b>Vans</b>' }, '<b>Vans</b>', true],
  [{ description: '<i>Vans</i>' }, '<i>Vans</i>', false],
  [{ descriptionHtml: '<b>Vans</b>' }, '', false],
])('the text of a part is read from %j', (part, html, descriptionIsMarkdown) => {
  expect(lectureParts({ parts: [part] }, 'expo').parts).toMatchObject([{ description: { html }, descriptionIsMarkdown }]);
});
