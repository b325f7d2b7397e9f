/*
 * Drives the photo step through its rendered page, with the account, camera, dialog and upload
 * services replaced by stubs. Uploads do not proceed by themselves: the stub hands out a Subject
 * per upload, and a test ends or fails it by its index, so it decides in which order results
 * arrive. The cases cover waiting for an upload, trying again, discarding a picture, and whether
 * the picture goes to the account or just to the event.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { CameraService } from '@core/config/camera.service';
import { log } from '@core/log/logger';
import { FileType, MimeType } from '@core/values/mime-type';
import { AccountService } from '@repositories/account/account.service';
import type { TempFileType } from '@repositories/file/temp-file.api';
import { TempFileFacade, type TempFileUpload } from '@repositories/file/temp-file.facade';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { of, Subject } from 'rxjs';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { OnboardStepPhotoComponent } from './photo.component';

describe('the photo step', () => {
  let uploads: Subject<TempFileUpload>[];

  beforeEach(() => {
    uploads = [];
    vi.spyOn(log, 'error').mockReturnValue();
    // Starts again for each test, so the first picture chosen is blob:0 and the second blob:1,
    // which lets a test tell which one is shown.
    let count = 0;
    vi.stubGlobal('URL', Object.assign(URL, { createObjectURL: () => `blob:${count++}` }));
  });
  afterEach(() => vi.unstubAllGlobals());

  /** Opens the step for a user who has chosen a photo for the account before, or not, and who joins an event, or not. */
  async function open({ photo, hasEvent = true, dialog }: { photo?: string; hasEvent?: boolean; dialog?: string } = {}) {
    // push returns the new length, so the index is that of the Subject just added: the first call
    // returns 1 and yields uploads[0].
    const save = () => uploads[uploads.push(new Subject()) - 1];
    // Emits synchronously, so the answer is there before choose returns. Without a dialog value it
    // is undefined, which the step treats like keeping the existing photo.
    const openTemplate = vi.fn(() => of(dialog));
    TestBed.configureTestingModule({
      providers: [
        provideIcons(),
        { provide: AccountService, useValue: { account: of({ photo }) } },
        { provide: CameraService, useValue: { hasCamera: of(false) } },
        { provide: GenericDialogService, useValue: { openTemplate } },
        { provide: TempFileFacade, useValue: { save } },
      ],
    });
    const fixture = TestBed.createComponent(OnboardStepPhotoComponent);
    const answers = { name: { firstName: 'Nina', lastName: '' } };
    const organization = hasEvent ? {} : undefined;
    // The cast allows a view with just the parts that these tests need. It has no profile, so the
    // current photo comes from the account.
    fixture.componentRef.setInput('view', { progress: { count: 1, total: 3 }, answers, organization } as unknown as StepView<'PHOTO'>);
    const events: StepEvent[] = [];
    fixture.componentInstance.action.subscribe((event) => events.push(event));
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    const press = async (name: string) => {
      // Icon buttons are found by their aria-label, the others by their text. If there is no such
      // button, the click throws and the test fails there.
      [...page.querySelectorAll('button')].find((it) => (it.ariaLabel ?? it.textContent).trim() === name)!.click();
      await fixture.whenStable();
    };
    const pick = async (name: string) => {
      const file = new File(['x'], name, { type: 'image/gif' });
      // Raises the picker's output directly, as a test cannot go through the file dialog of the
      // browser.
      fixture.debugElement.query(By.directive(FilePickerComponent)).triggerEventHandler('filePicked', [file]);
      await fixture.whenStable();
    };
    const end = async (index: number) => {
      const file = { tempFileType: 0 as unknown as TempFileType, name: '', size: 1, fileType: FileType.IMAGE, mimeType: MimeType.GIF };
      // The id carries the index, so an expected temp1 proves that the second upload supplied the
      // answer.
      uploads[index]!.next({ inProgress: false, tempFile: { ...file, tempFileId: `temp${index}` } });
      await fixture.whenStable();
    };
    const fail = async (index: number, message: string) => {
      uploads[index]!.error(new Error(message));
      await fixture.whenStable();
    };
    return { page, events, openTemplate, press, pick, end, fail };
  }

  it('goes on as soon as the newest picture is uploaded', async () => {
    const { page, events, press, pick, end } = await open();
    await pick('first.gif');
    await pick('second.gif');
    expect(page.querySelector('img')!.src).toBe('blob:1');
    await press('Next');
    await end(0);
    // Next is already pressed, but the upload that ended belongs to the replaced picture, so
    // nothing may be sent.
    expect(events).toEqual([]);
    await end(1);
    expect(events).toEqual([{ type: 'SUBMIT', answers: { photo: { tempFileId: 'temp1', isForAccount: false, url: 'blob:1' } } }]);
  });

  it('says why an upload failed, and tries it again before it goes on', async () => {
    const { page, events, press, pick, end, fail } = await open();
    await pick('me.gif');
    await fail(0, 'The connection broke.');
    expect(page.querySelector('[role=alert]')!.textContent).toBe('me.gif: The connection broke.');
    await press('Next');
    // Next on a failed upload sends nothing yet; it starts the second upload with the same file.
    expect([events, uploads.length]).toEqual([[], 2]);
    await fail(1, 'It broke again.');
    await press('Try again');
    expect(page.querySelector('[role=alert]')).toBeNull();
    // The wish to go on has outlasted the second failure, so this success submits without another
    // press of Next.
    await end(2);
    expect(events).toHaveLength(1);
  });

  it('shows the current picture again when the new one is discarded', async () => {
    const { page, events, press, pick, end } = await open({ photo: 'https://example.test/me.jpg' });
    await pick('new.gif');
    await end(0);
    await press('Remove photo');
    expect(page.querySelector('img')!.src).toBe('https://example.test/me.jpg');
    await press('Next');
    expect(events).toEqual([{ type: 'SUBMIT', answers: { photo: undefined } }]);
  });

  // The columns are the test name, the options for open, the expected number of dialogs and the
  // expected isForAccount. A dialog is due just where there is both an event and an account photo.
  it.each([
    ['this event when the account has no photo', {}, 0, false],
    ['this event when the user keeps the existing one', { photo: 'me.jpg' }, 1, false],
    ['the account when the user replaces the existing one', { photo: 'me.jpg', dialog: 'update' }, 1, true],
    ['the account when no event is joined', { photo: 'me.jpg', hasEvent: false }, 0, true],
  ])('gives the picture to %s', async (_, user, questions, isForAccount) => {
    const { events, openTemplate, press, pick, end } = await open(user);
    await pick('new.gif');
    await end(0);
    await press('Next');
    expect(openTemplate).toHaveBeenCalledTimes(questions);
    expect(events).toMatchObject([{ answers: { photo: { isForAccount } } }]);
  });
});
