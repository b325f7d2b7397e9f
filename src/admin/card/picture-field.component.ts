/*
 * Draws a heading, a file upload that is bound to the caller's form control, and a hint when there
 * is one. The control stays with the form that passes it in, so its value, validators and disabled
 * state are handled there and nothing is stored here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { FileFormControlComponent, type UploadedFile } from '@ui-kit/file-upload/form-control.component';

/** An `ownField` with a picture, as its template draws it: `<mv-picture-field [control]="control" [label]="label" [hint]="hint" />`. */
@Component({
  selector: 'mv-picture-field',
  imports: [FileFormControlComponent, ReactiveFormsModule],
  template: `
    <h4>{{ label() }}</h4>
    <kiv-file-upload-lib-form-control [label]="label()" [options]="options" [formControl]="control()" />
    @if (hint()) {
      <small>{{ hint() }}</small>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-2);
    }

    h4 {
      margin: 0;
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    small {
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PictureFieldComponent {
  readonly control = input.required<FormControl<UploadedFile>>();
  readonly label = input.required<string>();
  readonly hint = input('');

  /**
   * A field and not a literal in the template, so that the upload gets the same object for as long
   * as the component lives. JPG, PNG and GIF are the types it names.
   */
  protected readonly options = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  };
}
