import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, type DebugElement, effect, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { By } from '@angular/platform-browser';
import { FileType, MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { TempFileFacade, type TempFileUpload } from '@repositories/file/temp-file.facade';
import { Subject } from 'rxjs';
import { provideIcons } from '../icons/icon-registry.service';
import { FileFormControlComponent, type UploadedFile } from './form-control.component';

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
    effect(() => this.control.setValue({ url: this.stored() }, { emitEvent: false }));
  }
}

describe('a widget for one file', () => {
  const stored = { tempFileType: TempFileType.GENERIC, name: 'new.pdf', size: 1, fileType: FileType.BINARY, mimeType: MimeType.PDF };
  let uploads: Subject<TempFileUpload>[];

  beforeEach(() => {
    uploads = [];
    const save = () => uploads[uploads.push(new Subject()) - 1];
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideIcons(), { provide: TempFileFacade, useValue: { save } }],
    });
  });

  const pick = (page: DebugElement) =>
    page.query(By.css('kiv-file-upload-lib-file-upload')).triggerEventHandler('file', new File(['x'], 'new.pdf'));
  const remove = (page: DebugElement) => page.query(By.css('kiv-file-upload-lib-preview-container')).triggerEventHandler('buttonClick');
  const end = (upload: number) => uploads[upload]!.next({ inProgress: false, tempFile: { ...stored, tempFileId: `new${upload}` } });

  it('gives the form the newest file, and is invalid until that is stored or removed', async () => {
    const fixture = TestBed.createComponent(FormComponent);
    const { control } = fixture.componentInstance;
    const changed = vi.fn();
    control.valueChanges.subscribe(changed);
    const shown = () => fixture.debugElement.query(By.css('output')).nativeElement.textContent;
    const hint = () => fixture.debugElement.query(By.css('[role=status]'))?.nativeElement.textContent;
    await fixture.whenStable();
    fixture.componentInstance.stored.set('/other.png');
    await fixture.whenStable();
    expect([shown(), changed.mock.calls]).toEqual(['VALID', []]);
    pick(fixture.debugElement);
    pick(fixture.debugElement);
    await fixture.whenStable();
    end(0);
    expect([control.errors, control.value, shown()]).toEqual([{ uploadInProgress: true }, { url: '/other.png' }, 'INVALID']);
    control.markAsTouched(); // as an early attempt to save does
    await fixture.whenStable();
    expect(hint()).toMatch(/^You can save as soon as/);
    end(1);
    await fixture.whenStable();
    expect(hint()).toBe('All files are uploaded.');
    expect([control.errors, control.value?.id, control.value?.fileInfo?.name, shown()]).toEqual([null, 'new1', 'new.pdf', 'VALID']);
    fixture.componentInstance.stored.set('/saved.png');
    await fixture.whenStable();
    expect(hint()).toBeUndefined();
    remove(fixture.debugElement);
    expect(control.value).toEqual({});

    pick(fixture.debugElement);
    uploads[2]!.error(new Error('No connection'));
    await fixture.whenStable();
    expect([control.errors, shown()]).toEqual([{ uploadInProgress: true }, 'INVALID']);
    fixture.debugElement.query(By.css('mv-upload-errors button:last-child')).nativeElement.click();
    await fixture.whenStable();
    expect([control.errors, shown()]).toEqual([null, 'VALID']);
  });
});
