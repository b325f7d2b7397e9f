/*
 * Tests the editor without a component, with uploads and the deletion dialog replaced by fakes
 * that the tests steer. Each list is written as a string of its items' urls, so 'baxy' shows
 * content and order at once. An edit is recorded but never saved by itself: a test sets the
 * `saved` signal when the host is to answer. That way uploads, edits and answers can overlap in a
 * chosen order.
 */
import { ElementRef, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { log } from '@core/log/logger';
import { FileType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { TempFileFacade, type TempFileUpload } from '@repositories/file/temp-file.facade';
import { type GalleryItemJson, mediaGallery, type MediaGallery } from '@repositories/media/media-gallery';
import { addedFile } from '@repositories/media/media-list';
import { Subject } from 'rxjs';
import { DeletionService } from '../dialogs/deletion.service';
import { type EditedItem, MediaEditor } from './media-editor';

const image = (url: string): GalleryItemJson => ({ galleryItemType: 'IMAGE', url });
const file = (name: string) => new File(['x'], name, { type: 'image/png' });
/**
 * With room for five, the two items that each test starts with leave three places.
 */
const gallery = (...items: GalleryItemJson[]) =>
  TestBed.runInInjectionContext(() => mediaGallery({ config: { maxCount: 5, imageLimit: 5 }, items }, 'org'));
/**
 * A removed item may stay in the list with the state 'REMOVE', so it adds nothing to the string.
 */
const urls = ({ items }: MediaGallery) => items.map(({ url, state }) => (state === 'REMOVE' ? '' : url)).join('');

const ask = vi.fn<DeletionService['ask']>();

/** The host hands back what it saves only when a test says so. */
function setUp() {
  // The mock is shared by the tests, so it is reset here; unless a test says otherwise, the user
  // agrees to delete.
  ask.mockReset().mockResolvedValue(true);
  const running = new Map<string, Subject<TempFileUpload>>();
  const save = (_blob: Blob, _type: TempFileType, name: string) => {
    // Uploading a name again replaces its subject, so `end` and `fail` act on the latest try.
    running.set(name, new Subject());
    return running.get(name)!;
  };
  // The editor injects the element of its host component, which has to be provided by hand as
  // there is no component here.
  TestBed.configureTestingModule({
    providers: [
      { provide: TempFileFacade, useValue: { save } },
      { provide: DeletionService, useValue: { ask } },
      { provide: ElementRef, useValue: new ElementRef(document.createElement('div')) },
    ],
  });
  const saved = signal(gallery(image('a'), image('b')));
  const edits: string[] = [];
  const editor = TestBed.runInInjectionContext(
    () =>
      new MediaEditor<MediaGallery>(
        saved,
        (list) => edits.push(urls(list)),
        () => 'IMAGE',
      ),
  );
  return {
    saved,
    edits,
    editor,
    upload: (...names: string[]) => editor.upload(names.map(file), (stored) => addedFile('IMAGE', stored)),
    progress: (name: string, percent: number) =>
      running.get(name)!.next({ inProgress: true, status: 'UPLOADING', percent, isDeterminate: true }),
    end: (name: string) => {
      // The url is the file's name, so that a stored upload appears in `urls` under the same
      // letter.
      const tempFile = { tempFileId: name, tempFileType: TempFileType.GENERIC, name, size: 1, fileType: FileType.IMAGE, url: name };
      running.get(name)!.next({ inProgress: false, tempFile: { ...tempFile, mimeType: undefined } });
    },
    fail: (name: string, message: string, cause?: string) => running.get(name)!.error(new Error(message, { cause })),
    shown: () => editor.uploads.running().map((upload) => `${upload.file.name} ${upload.percent}`),
  };
}

const item = (editor: MediaEditor<MediaGallery>, index: number): EditedItem => editor.items()[index]!;

it('adds uploads together and in their order, and loses no edit that is made meanwhile', async () => {
  const { editor, edits, upload, progress, end, shown } = setUp();
  upload('x', 'y');
  progress('y', 40);
  expect(shown()).toEqual(['x undefined', 'y 40']);
  await editor.edit(item(editor, 1), 'UP');
  // 'y' is stored but waits for 'x', so no edit is recorded yet. When 'x' ends, both are added to
  // the moved list: 'ba' becomes 'baxy'.
  end('y');
  expect(shown()).toEqual(['x undefined', 'y 100']);
  end('x');
  await editor.edit(item(editor, 1), 'DELETE');
  expect([edits, shown()]).toEqual([['ba', 'baxy', 'bxy'], []]);
});

it('asks before it deletes, and then deletes the same item, wherever it is now', async () => {
  const { editor, edits, saved } = setUp();
  ask.mockResolvedValueOnce(false);
  await editor.edit(item(editor, 0), 'DELETE');
  expect(edits).toEqual([]);
  const deletion = editor.edit(item(editor, 0), 'DELETE');
  // The host's list changes while the question is open, and 'a' goes from place 0 to 1. It is
  // found again by its key; going by the old place would delete 'b'.
  saved.set(gallery(image('b'), image('a'), image('c')));
  await deletion;
  expect(edits).toEqual(['bc']);
});

it('goes on with what the host has saved', () => {
  const { editor, edits, saved, upload, end } = setUp();
  upload('x');
  saved.set(gallery(image('c')));
  // The upload began on 'ab', but the stored file is added to the list as it is when the upload
  // ends.
  end('x');
  expect([edits, urls(editor.list())]).toEqual([['cx'], 'cx']);
});

it('tells why an upload failed, leaves the others, and takes the file again', () => {
  vi.spyOn(log, 'error').mockReturnValue();
  const { editor, edits, upload, end, fail } = setUp();
  upload('x', 'y');
  end('y');
  fail('x', 'The connection broke.');
  expect(editor.uploads.errors()).toMatchObject([{ text: 'x: The connection broke.' }]);
  // This is a new File object with the same name and size, and it still clears the earlier error.
  upload('x');
  expect(editor.uploads.errors()).toEqual([]);
  end('x');
  expect(edits).toEqual(['aby', 'abyx']);
});

it('keeps a file and its place until it is uploaded or removed, unless it was refused', () => {
  vi.spyOn(log, 'error').mockReturnValue();
  const { editor, edits, upload, end, fail, shown } = setUp();
  upload('x', 'y', 'z');
  fail('x', 'The connection broke.');
  fail('y', 'The connection broke.');
  fail('z', 'This file is empty.', 'EMPTY_FILE');
  // The refused 'z' has given up its place, while 'x' and 'y' keep theirs for another try. So 'v'
  // takes the fifth place after a, b, x and y.
  upload('v');
  const [x, y, ...others] = editor.uploads.errors();
  expect([others, editor.hasRoom('image/png')]).toEqual([[], false]);
  editor.uploads.forget(y!);
  expect(editor.hasRoom('image/png')).toBe(true);
  // The retried file goes to the end of the running uploads, hence 'abvx' although 'x' is stored
  // before 'v'.
  x!.retry!();
  expect([editor.uploads.errors(), shown()]).toEqual([[], ['v undefined', 'x undefined']]);
  end('x');
  end('v');
  expect(edits).toEqual(['abvx']);
});

it('uploads no more files than the gallery can hold, and says what is left until there is room', async () => {
  const { editor, upload, shown } = setUp();
  upload('x', 'y');
  upload('v', 'w');
  // 'v' takes the last place and 'w' is left over, so files of one pick are accepted one by one.
  expect(shown()).toHaveLength(3);
  expect([editor.surplusText(), editor.hasRoom('image/png')]).toEqual([expect.stringMatching(/^w: There is no room/), false]);
  upload('w', 'z');
  // Only the latest pick counts: two files, not three with the earlier 'w'.
  expect(editor.surplusText()).toMatch(/^There is no room for 2 of these/);
  await editor.edit(item(editor, 0), 'DELETE');
  expect(editor.surplusText()).toBeUndefined();
  upload('w');
  // The gallery is full again, but the text stays away because the last pick left nothing over.
  expect([editor.surplusText(), editor.hasRoom('image/png')]).toEqual([undefined, false]);
});
