/*
 * Shows one upload control for each file field and keeps all answers together as a single form
 * value, a CustomDataCollection. The places signal turns fields and current answers into what the
 * upload controls need, and put turns an upload or a removal back into a new collection that
 * replace takes over.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TempFileType } from '@repositories/file/temp-file.api';
import { fileDescription } from '@repositories/media/files';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomFileField } from '@repositories/organization/custom-field/custom-field';
import { FileFormControlComponent, type UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { CompositeControl, provideComposite } from '../../lectures/form/composite-control';

/** The files that organisers ask of exhibitors in fields of their own. */
@Component({
  selector: 'mv-custom-files',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FileFormControlComponent, FormsModule],
  providers: provideComposite(() => CustomFilesComponent),
  template: `
    @for (place of places(); track place.field.customId) {
      <section>
        <h4>{{ place.field.label }}</h4>
        <kiv-file-upload-lib-form-control
          [label]="place.field.label"
          [options]="place.options"
          [ngModel]="place.file"
          (ngModelChange)="put(place.field, $event)"
        />
      </section>
    }
  `,
  styles: `
    :host,
    section {
      display: grid;
      gap: var(--mv-2);
    }

    h4 {
      margin: 0;
      color: var(--mv-ink);
      font: var(--mv-label);
    }
  `,
})
export class CustomFilesComponent extends CompositeControl<CustomDataCollection> {
  readonly questions = input.required<readonly CustomFileField[]>();

  protected readonly places = computed(() =>
    this.questions().map((field) => {
      // The value may still be unset, in which case every field starts without a file.
      const answer = this.value()?.forField(field);
      // A field without listed types accepts any file, so the constraint is left out instead of
      // being passed as an empty list.
      const constraints = field.mimeTypes.length ? { mimeType: field.mimeTypes } : {};
      return {
        field,
        options: { tempFileType: TempFileType.GENERIC, constraints },
        file: answer ? { fileInfo: fileDescription({ name: answer.filename }, '') } : {},
      };
    }),
  );

  protected put(field: CustomFileField, { id, fileInfo }: UploadedFile): void {
    // The first upload may come before there is any value, so it starts from an empty collection.
    const files = this.value() ?? CustomDataCollection.fromJson();
    // An id together with file details means a fresh upload, which is stored as a temporary answer
    // under that id; if either is missing, the field's answer is taken out.
    this.replace(id && fileInfo ? files.with(field.makeTemp(fileInfo.name, id)) : files.without(field));
  }
}
