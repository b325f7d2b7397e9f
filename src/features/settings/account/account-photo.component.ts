import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { FileFormControlComponent, type UploadedFile, type UploadOptions } from '@ui-kit/file-upload/form-control.component';
import { AccountPhotoViewModel } from './account-photo.view-model';

/** The user's picture. A new one is saved as soon as it is uploaded. */
@Component({
  selector: 'kiv-account-photo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FileFormControlComponent, ReactiveFormsModule],
  providers: [AccountPhotoViewModel],
  template: `
    <kiv-file-upload-lib-form-control
      icon="kiv-contact-filled"
      label="Your picture"
      i18n-label="@@settings_lib.settings.account_prefs.photo"
      [options]="options"
      [formControl]="control"
    />
    <p class="hint" i18n="@@settings_lib.settings.account_prefs.photo_hint">It helps people recognise you in chats and at your events.</p>
    @if (view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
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
  private readonly viewModel = inject(AccountPhotoViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly control = new FormControl<UploadedFile>({}, { nonNullable: true });
  protected readonly options: UploadOptions = {
    tempFileType: TempFileType.ACCOUNT_PHOTO,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
    isRound: true,
    isSavedAtOnce: true,
  };
  private known: UploadedFile = {};

  constructor() {
    const photo = computed(() => this.view().photo);
    const inProgress = computed(() => this.view().inProgress);
    // After a refusal too, which brings the former picture back.
    effect(() => {
      const url = photo();
      if (!inProgress()) this.control.setValue((this.known = { url }), { emitEvent: false });
    });
    this.control.valueChanges.pipe(takeUntilDestroyed()).subscribe((value) => {
      if (value === this.known) return; // only its validity has changed
      this.known = value;
      this.viewModel.handle({ type: 'SAVE', tempFileId: value.id });
    });
  }
}
