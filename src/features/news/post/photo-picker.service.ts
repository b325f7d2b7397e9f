import { ApplicationRef, createComponent, inject, Injectable, signal } from '@angular/core';
import { MimeType } from '@core/values/mime-type';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';

/**
 * Lets the user pick photos for a post. Browsers allow that only during the press, when the editor may still be loading: it takes the photos as
 * soon as it is there.
 */
@Injectable({ providedIn: 'root' })
export class PhotoPickerService {
  private readonly picker = createComponent(FilePickerComponent, { environmentInjector: inject(ApplicationRef).injector });
  private readonly files = signal<readonly File[]>([]);

  /** Those that no editor has taken yet. */
  readonly picked = this.files.asReadonly();

  constructor() {
    const { picker } = this;
    picker.setInput('multiple', true);
    picker.setInput('constraints', { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] });
    picker.changeDetectorRef.detectChanges();
    picker.instance.filePicked.subscribe((files) => this.files.set(files));
    picker.location.nativeElement.hidden = true;
    document.body.append(picker.location.nativeElement);
  }

  /** To be called during the press. */
  open(): void {
    this.files.set([]);
    this.picker.instance.open();
  }

  take(): readonly File[] {
    const files = this.files();
    this.files.set([]);
    return files;
  }
}
