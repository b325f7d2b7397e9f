/*
 * Runs `usable` on made-up files with a mocked dialog, and compares what the user would be told as
 * one string. `setUp` returns a checker that gives true if all files pass, and otherwise the names
 * of the accepted ones followed by the dialog's title and text. The checker counts the dialogs
 * since its set-up and expects none or exactly one, so a check that fails has to be the last one
 * on its checker.
 */
import { TestBed } from '@angular/core/testing';
import { MimeType } from '@core/values/mime-type';
import { type ConfirmationDialogData, ConfirmationDialogService } from '../dialogs/confirmation-dialog.service';
import { type FileConstraints, FileUploadValidationService } from './file-upload-validation.service';

/** The test environment's own files cannot be read. */
function file(content: string, name: string, type: string, arrayBuffer = () => Promise.resolve(bytes(content).buffer)): File {
  // `slice` ignores its range and gives the whole content. `size` fits the bytes because each
  // character stands for one byte.
  return { name, type, size: content.length, slice: () => ({ arrayBuffer }) } as unknown as File;
}

/**
 * Character codes are taken as they are, so '\xff' becomes the single byte 255. Encoded as UTF-8
 * it would become two, and the signatures below would not match.
 */
const bytes = (content: string) => Uint8Array.from(content, (it) => it.charCodeAt(0));
/**
 * Spaces fill the content up to `size`, so `png(11)` has 11 bytes and stays just below a limit of
 * 12.
 */
const png = (size = 12) => file('\x89PNG'.padEnd(size), 'photo.png', 'image/png');
/**
 * Has a size above zero, so it gets past the size check and fails only when it is read.
 */
const folder = file('x', 'holiday', '', () => Promise.reject(new Error()));

function setUp(closed = Promise.resolve()) {
  const open = vi.fn((_: ConfirmationDialogData) => closed);
  TestBed.configureTestingModule({ providers: [{ provide: ConfirmationDialogService, useValue: { open } }] });
  const service = TestBed.inject(FileUploadValidationService);
  return async (files: readonly File[], constraints: FileConstraints, isForOne?: boolean) => {
    const usable = await service.usable(files, constraints, isForOne);
    const isValid = usable.length === files.length;
    expect(open).toHaveBeenCalledTimes(isValid ? 0 : 1);
    // Where no dialog was opened there is no first call, and the defaults keep the destructuring
    // from throwing.
    const [{ title, text } = { title: '', text: '' }] = open.mock.calls[0] ?? [];
    return isValid || [...usable.map(({ name }) => `${name} is taken. `), `${title}: ${text}`].join('');
  };
}

const images = { mimeType: [MimeType.PNG, MimeType.JPG] };

// Limits are in bytes here. 2 ** 21 is 2097152, and divided by 1048576 that gives the 2 in "2MB";
// a file of exactly that size fails, as it has to be smaller.
it.each<[string, readonly File[], FileConstraints, true | string]>([
  ['a picture', [png()], images, true],
  ['any kind, where none are named', [file('x', 'plan.dwg', '')], {}, true],
  ['a CSV file as Windows names it', [file('a,b', 'rooms.csv', 'application/vnd.ms-excel')], { mimeType: [MimeType.CSV] }, true],
  ['one byte less than the limit', [png(11)], { fileSizeMb: 12 }, true],
  [
    'a file as large as the limit',
    [png(2 ** 21)],
    { fileSizeMb: 2 ** 21 },
    'File too large: You can only upload files with size less than 2MB.',
  ],
  [
    'one file among others',
    [png(), file('x', 'a.txt', 'text/plain')],
    images,
    'photo.png is taken. Unsupported file type: a.txt: You can only upload the following file types here: png, jpg, jpeg',
  ],
  [
    'several files among others',
    [file('x', 'a.txt', 'text/plain'), png(), file('x', 'b.txt', 'text/plain'), file('', 'c.png', 'image/png')],
    images,
    'photo.png is taken. These files cannot be uploaded: ' +
      'a.txt, b.txt: You can only upload the following file types here: png, jpg, jpeg\n' +
      'There is nothing in “c.png”. Choose another file.',
  ],
  [
    'another type, also of kinds without an extension',
    [file('x', 'a.txt', 'text/plain')],
    { mimeType: [MimeType.JPG, MimeType.MP3] },
    'Unsupported file type: You can only upload the following file types here: jpg, jpeg, mp3',
  ],
  ['a type that the system does not know, where nothing is allowed', [file('x', 'a', '')], { mimeType: [] }, 'Unsupported file type: '],
  ['an empty file', [file('', 'photo.png', 'image/png')], images, 'File is empty: There is nothing in “photo.png”. Choose another file.'],
  [
    'a text renamed to .png',
    [file('Dear all', 'photo.png', 'image/png')],
    images,
    'Unsupported file type: “photo.png” is not of the type PNG, although its name says so. Choose another file.',
  ],
  ['a folder', [folder], {}, 'File cannot be read: “holiday” cannot be read. If it is a folder, choose the files in it.'],
])('checks %s', async (_, files, constraints, expected) => {
  expect(await setUp()(files, constraints)).toBe(expected);
});

it('takes none of several where there is room for one, as it cannot know which', async () => {
  expect(await setUp()([png(), png()], images, true)).toMatch(/^Only one file fits here/);
  // `setUp` configures the test module again, which TestBed refuses once a service has been
  // injected.
  TestBed.resetTestingModule();
  expect(await setUp()([png()], images, true)).toBe(true);
});

it('tells what is wrong with one file before it hands over the others, whose dialog would cover that', async () => {
  let close = (): void => undefined;
  // The dialog's promise is rejected, not resolved, when it closes. `usable` has to catch that, or
  // the good file would never be handed over.
  const check = setUp(new Promise((_, reject) => (close = reject)));
  const handOver = vi.fn();
  const checked = check([png(), folder], {}).then(handOver);
  // A timer runs after the pending promise callbacks, so by now both files are checked and the
  // dialog is open. Without this wait, the next expectation would hold even if nothing waited for
  // the dialog.
  await new Promise((resolve) => setTimeout(resolve));
  expect(handOver).not.toHaveBeenCalled();
  close();
  await checked;
  expect(handOver).toHaveBeenCalledWith(expect.stringMatching(/^photo.png is taken/));
});

it.each([
  ['image/jpeg', '\xff\xd8\xff\xe0'],
  ['image/gif', 'GIF89a'],
  ['application/pdf', '\n%PDF-1.7'],
  ['application/vnd.openxmlformats-officedocument.wordprocessingml.document', 'PK\x03\x04'],
  ['video/mp4', '\0\0\0\x20ftypisom'],
  ['video/quicktime', '\0\0\0\x08wide'],
  ['video/webm', '\x1a\x45\xdf\xa3'],
  ['audio/mpeg', 'ID3\x04'],
  ['audio/mpeg', '\xff\xfb\x90'],
])('knows a file of type %s by its first bytes', async (type, start) => {
  // One checker serves both calls, which works only in this order: the good file opens no dialog,
  // the text then opens the first.
  const check = setUp();
  expect(await check([file(start, 'name', type)], {})).toBe(true);
  expect(await check([file('Dear all', 'name', type)], {})).toContain('although its name says so');
});
