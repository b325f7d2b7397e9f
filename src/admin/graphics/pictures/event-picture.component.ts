/*
 * Shows one picture of the event and replaces or removes it. A picked file is first uploaded as a
 * temporary file; its id is then written into the event's field through saving. The upload signal
 * turns the running upload, the saving and the stored address into the one state that the upload
 * control shows. Removal asks first and writes null through the same change method.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MimeType } from '@core/values/mime-type';
import { SavedAtOnce } from '@core/view-model/saved-at-once';
import { OrganizationService } from '@repositories/organization/organization.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { NotSavedComponent } from '@ui-kit/error-notification/not-saved.component';
import { FileUploadComponent, type FileUploadState } from '@ui-kit/file-upload/file-upload.component';
import { PreviewContainerComponent } from '@ui-kit/file-upload/preview-container.component';
import { UploadErrorsComponent } from '@ui-kit/file-upload/upload-errors.component';
import { Uploads } from '@ui-kit/file-upload/uploads';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import type { EventPicture } from './event-pictures';

/** A picture of the event. It is stored as soon as it is uploaded, and removed at once. */
@Component({
  selector: 'mv-event-picture',
  imports: [FileUploadComponent, NotSavedComponent, PreviewContainerComponent, UploadErrorsComponent],
  template: `
    <kiv-file-upload-lib-file-upload
      [class]="picture().shape.toLowerCase()"
      [class.is-cut]="picture().isCut"
      [existingFile]="existing"
      [label]="picture().title"
      [view]="{ upload: upload(), constraints }"
      (file)="start($event)"
    />
    <ng-template #existing let-url>
      <kiv-file-upload-lib-preview-container (buttonClick)="remove()">
        <img alt="" [src]="url" />
      </kiv-file-upload-lib-preview-container>
    </ng-template>
    <mv-upload-errors [uploads]="uploads" />
    @if (saving.error(); as error) {
      <mv-not-saved class="mv-unsaved" [error]="error" (retry)="saving.tryAgain()" />
    }
  `,
  styleUrl: './event-picture.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventPictureComponent {
  readonly picture = input.required<EventPicture>();

  private readonly organizations = inject(OrganizationService);
  private readonly deletion = inject(DeletionService);
  private readonly orgId = adminOrgId();
  private readonly event = adminEvent();

  protected readonly uploads = new Uploads();
  protected readonly saving = new SavedAtOnce<string>((tempFileId) => this.change(tempFileId), { refused: formRefusal(refusedChange) });
  protected readonly constraints = { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF, MimeType.SVG] };
  /**
   * The order of the cases matters: an upload comes before the saving, and both before the stored
   * picture, so the old picture is not shown while its successor is on the way.
   */
  protected readonly upload = computed((): FileUploadState<string> => {
    const [running] = this.uploads.running();
    // A percentage that is not known becomes NaN, while a real 0 stays 0.
    if (running) return { state: 'IN_PROGRESS', progress: running.percent ?? NaN };
    // The file has arrived but is not yet part of the event, so the progress stays full until the
    // saving ends.
    if (this.saving.isSaving()) return { state: 'IN_PROGRESS', progress: 100 };
    const url = this.event()?.[this.picture().field];
    return url ? { state: 'EXISTING', data: url } : { state: 'EMPTY' };
  });

  /** A new pick takes the place of one that is still being uploaded. */
  protected start(file: File): void {
    // The upload signal looks only at the first running upload, so the progress of a second one
    // beside it would not be seen.
    this.uploads.abandon();
    this.uploads.start([file], ({ tempFileId }) => this.saving.save(tempFileId), this.picture().tempFileType);
  }

  protected remove(): void {
    void this.deletion.ask({
      title: $localize`:@@org_admin.pictures.remove.title:Delete this picture?`,
      text: $localize`:@@org_admin.lecture_form.delete.text:This cannot be undone.`,
      // Wrapped in a function, so that the request is not made before the dialog calls it.
      run: () => this.change(null),
      refused: refusedChange,
    });
  }

  /**
   * Sends just the one field: for the logo, the id 'a1' gives { logo: 'a1' }, and null gives {
   * logo: null }. The same field is read as an address but written as the id of a temporary file.
   */
  private change(tempFileId: string | null) {
    return this.organizations.update(this.orgId, { [this.picture().field]: tempFileId });
  }
}
