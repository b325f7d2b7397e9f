/*
 * Tests the form control for one file in two hosts: a plain form that only receives the value, and
 * a picture that is saved as soon as it is uploaded. Uploads and saves are subjects collected in
 * arrays, so that a test decides when each one ends and in which order. Signals reach the control
 * and the page through effects and rendering, which is why most steps wait for the fixture to be
 * stable before they look.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, type DebugElement, effect, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { By } from '@angular/platform-browser';
import { FileType, MimeType } from '@core/values/mime-type';
import { SavedAtOnce } from '@core/view-model/saved-at-once';
import type { Outcome } from '@core/view-model/user-action';
import { TempFileType } from '@repositories/file/temp-file.api';
import { TempFileFacade, type TempFileUpload } from '@repositories/file/temp-file.facade';
import { Subject } from 'rxjs';
import { provideIcons } from '../icons/icon-registry.service';
import { FileFormControlComponent, type UploadedFile } from './form-control.component';
import { savedPicture } from './saved-picture';

/**
 * The status in the template is not a signal and the host is OnPush, so the output changes only
 * when something marks this view for checking. The test thereby also shows that the upload control
 * does so.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FileFormControlComponent, ReactiveFormsModule],
  template: `
    <output>{{ control.status }}</output>
    <kiv-file-upload-lib-form-control [options]="options" [formControl]="control" />
  `,
})
class FormComponent {
  readonly options = { tempFileType: TempFileType.ACCOUNT_PHOTO };
  readonly control = new FormControl<UploadedFile>({ url: '/old.png' });
  readonly stored = signal('/old.png');

  constructor() {
    // Written without an event, so that `valueChanges` reports only what the user does. Setting
    // the value also runs the validator inside this effect.
    effect(() => this.control.setValue({ url: this.stored() }, { emitEvent: false }));
  }
}

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FileFormControlComponent, ReactiveFormsModule],
  template: `<kiv-file-upload-lib-form-control [options]="options" [formControl]="control" />`,
})
class SavedAtOnceComponent {
  readonly options = { tempFileType: TempFileType.ACCOUNT_PHOTO, isSavedAtOnce: true };
  readonly stored = signal('/old.png');
  /**
   * One entry for each save, in order. A save stays open until the test sends its answer.
   */
  readonly sent: { readonly id?: string; readonly answer: Subject<Outcome> }[] = [];
  /**
   * `push` returns the new length, so subtracting 1 gives the entry just added: the first push
   * returns 1 and index 0 is read.
   */
  readonly photo = new SavedAtOnce<UploadedFile>(({ id }) => this.sent[this.sent.push({ id, answer: new Subject() }) - 1]!.answer);
  /**
   * Comes after `stored` and `photo`, which it takes as arguments. The initialiser also gives it
   * the injection context that its effect needs.
   */
  readonly control = savedPicture(this.stored, this.photo);
}

describe('a widget for one file', () => {
  // What the uploaded files have in common; `end` adds the id.
  const stored = { tempFileType: TempFileType.GENERIC, name: 'new.pdf', size: 1, fileType: FileType.BINARY, mimeType: MimeType.PDF };
  let uploads: Subject<TempFileUpload>[];

  beforeEach(() => {
    // Emptied for each test, so that the numbers passed to `end` start at 0 again.
    uploads = [];
    // Returns the subject it has just added, so the upload stays open until the test ends it or
    // lets it fail.
    const save = () => uploads[uploads.push(new Subject()) - 1];
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideIcons(), { provide: TempFileFacade, useValue: { save } }],
    });
  });

  // Triggers the event of the inner component directly, without a file dialog.
  const pick = (page: DebugElement) =>
    page.query(By.css('kiv-file-upload-lib-file-upload')).triggerEventHandler('file', new File(['x'], 'new.pdf'));
  // Needs a rendered preview; without one the query finds nothing to trigger the event on.
  const remove = (page: DebugElement) => page.query(By.css('kiv-file-upload-lib-preview-container')).triggerEventHandler('buttonClick');
  // The id carries the number of the upload, as in `new1`, so that an expectation can tell which
  // of two files with the same name arrived.
  const end = (upload: number) => uploads[upload]!.next({ inProgress: false, tempFile: { ...stored, tempFileId: `new${upload}` } });

  it('gives the form the newest file, and is invalid until that is stored or removed', async () => {
    const fixture = TestBed.createComponent(FormComponent);
    const { control } = fixture.componentInstance;
    const changed = vi.fn();
    control.valueChanges.subscribe(changed);
    const shown = () => fixture.debugElement.query(By.css('output')).nativeElement.textContent;
    // Undefined when there is no hint on the page.
    const hint = () => fixture.debugElement.query(By.css('[role=status]'))?.nativeElement.textContent;
    await fixture.whenStable();
    fixture.componentInstance.stored.set('/other.png');
    await fixture.whenStable();
    // The stored picture has changed, but the listener has heard nothing.
    expect([shown(), changed.mock.calls]).toEqual(['VALID', []]);
    pick(fixture.debugElement);
    // The second file replaces the first while that is still being uploaded.
    pick(fixture.debugElement);
    await fixture.whenStable();
    end(0);
    // The end of the first upload changes nothing: the form keeps its old value and still waits
    // for the second file.
    expect([control.errors, control.value, shown()]).toEqual([{ uploadInProgress: true }, { url: '/other.png' }, 'INVALID']);
    control.markAsTouched(); // as an early attempt to save does
    await fixture.whenStable();
    expect(hint()).toMatch(/^You can save as soon as/);
    end(1);
    await fixture.whenStable();
    expect(hint()).toBe('All files are uploaded.');
    expect([control.errors, control.value?.id, control.value?.fileInfo?.name, shown()]).toEqual([null, 'new1', 'new.pdf', 'VALID']);
    // A value written by the host clears the hint, because no upload is open any more.
    fixture.componentInstance.stored.set('/saved.png');
    await fixture.whenStable();
    expect(hint()).toBeUndefined();
    remove(fixture.debugElement);
    expect(control.value).toEqual({});

    pick(fixture.debugElement);
    // The third pick has index 2. An error without a cause can be tried again, so the file still
    // counts as wanted and the form stays invalid.
    uploads[2]!.error(new Error('No connection'));
    await fixture.whenStable();
    expect([control.errors, shown()]).toEqual([{ uploadInProgress: true }, 'INVALID']);
    // The last button is the one that removes the failed file. After that nothing is awaited, and
    // the form is valid without a file.
    fixture.debugElement.query(By.css('mv-upload-errors button:last-child')).nativeElement.click();
    await fixture.whenStable();
    expect([control.errors, shown()]).toEqual([null, 'VALID']);
  });

  it('saves each picture at once, shows the stored one after a failure, and sends the new one again without an upload', async () => {
    const fixture = TestBed.createComponent(SavedAtOnceComponent);
    const { control, photo, sent, stored } = fixture.componentInstance;
    // The picture shown, by id if it is a new one and by address if it is stored; then the error,
    // and the ids sent so far.
    const state = () => [control.value.id ?? control.value.url, photo.error(), sent.map(({ id }) => id)];
    // Ends the latest save: undefined is a success, a text is the reason of a failure.
    const answer = async (outcome: Outcome) => {
      sent.at(-1)!.answer.next(outcome);
      sent.at(-1)!.answer.complete();
      await fixture.whenStable();
    };
    await fixture.whenStable();
    pick(fixture.debugElement);
    end(0);
    await fixture.whenStable();
    expect(state()).toEqual(['new0', undefined, ['new0']]);
    pick(fixture.debugElement); // while the first is being saved
    stored.set('/first.png');
    await answer(undefined);
    // The stored picture shows once the first save has ended. The second upload has begun but is
    // not stored, so nothing more was sent.
    expect(state()).toEqual(['/first.png', undefined, ['new0']]);
    end(1);
    await fixture.whenStable();
    expect(state()).toEqual(['new1', undefined, ['new0', 'new1']]);
    await answer('No disk space');
    // The failed picture gives way to the stored one, but is kept for another attempt.
    expect(state()).toEqual(['/first.png', 'No disk space', ['new0', 'new1']]);
    photo.tryAgain();
    await fixture.whenStable();
    expect(state()).toEqual(['new1', undefined, ['new0', 'new1', 'new1']]);
    // The third save sent the file of the second upload again.
    expect(uploads).toHaveLength(2);
  });
});
