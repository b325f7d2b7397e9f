/*
 * Shows the user's picture in an upload control and stores each new upload on the account without
 * a save button. The control is built from two things: the picture the account has now, and
 * `photo`, which sends an uploaded file to the account service. Success shows a toast; on an error
 * the template shows a note whose retry calls tryAgain(). The fields are initialised from top to
 * bottom, so `photo` has to stand before `control`, which takes it as an argument.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MimeType } from '@core/values/mime-type';
import { SavedAtOnce } from '@core/view-model/saved-at-once';
import { AccountService } from '@repositories/account/account.service';
import { TempFileType } from '@repositories/file/temp-file.api';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { NotSavedComponent } from '@ui-kit/error-notification/not-saved.component';
import { FileFormControlComponent, type UploadedFile, type UploadOptions } from '@ui-kit/file-upload/form-control.component';
import { savedPicture } from '@ui-kit/file-upload/saved-picture';
import { ToastService } from '@ui-kit/toasts/toast.service';

/** The user's picture. A new one is saved as soon as it is uploaded. */
@Component({
  selector: 'kiv-account-photo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FileFormControlComponent, NotSavedComponent, ReactiveFormsModule],
  template: `
    <kiv-file-upload-lib-form-control
      icon="kiv-contact-filled"
      label="Your picture"
      i18n-label="@@settings_lib.settings.account_prefs.photo"
      [options]="options"
      [formControl]="control"
    />
    <p class="hint" i18n="@@settings_lib.settings.account_prefs.photo_hint">It helps people recognise you in chats and at your events.</p>
    @if (photo.error(); as error) {
      <mv-not-saved class="mv-unsaved" [error]="error" (retry)="photo.tryAgain()" />
    }
  `,
  styles: `
    :host {
      --mv-upload-radius: 64px 64px 12px 12px; // as all portraits of this size
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--mv-3) var(--mv-5);
    }

    kiv-file-upload-lib-form-control {
      flex: 0 1 auto; // wider than the picture while there is a message
      min-width: 128px;
    }

    .hint {
      flex: 1 1 160px;
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    .mv-error-note {
      flex: 1 1 100%;
    }
  `,
})
export class AccountPhotoComponent {
  private readonly accounts = inject(AccountService);
  /**
   * Undefined until the account arrives, hence the `?.` where the picture is read.
   */
  private readonly account = toSignal(this.accounts.account);
  private readonly toasts = inject(ToastService);

  /**
   * Only the id of the temporary file is sent, not the picture itself. An upload without an id
   * becomes { photo: null }, which clears the photo; undefined would not say so explicitly.
   */
  protected readonly photo = new SavedAtOnce<UploadedFile>(({ id }) => this.accounts.update({ photo: id ?? null }), {
    done: () => void this.toasts.simple($localize`:@@settings_lib.saved:Saved`),
    refused: formRefusal(),
  });
  /**
   * The picture is passed as a function, so that it is read from the signal when needed and not
   * just once at construction, when the account may still be missing.
   */
  protected readonly control = savedPicture(() => this.account()?.photo, this.photo);
  /**
   * The type tells what the temporary file is for, and the constraints limit the choice to three
   * picture formats.
   */
  protected readonly options: UploadOptions = {
    tempFileType: TempFileType.ACCOUNT_PHOTO,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
    isRound: true,
    isSavedAtOnce: true,
  };
}
