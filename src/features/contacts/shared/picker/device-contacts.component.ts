/*
 * Offers a button that loads the phone's contacts, asking for permission beforehand if none is
 * stored. A press either loads at once or opens a dialog with the toggle from this template, and
 * OK stores both answers and then loads. The work runs in one UserAction, whose state marks the
 * button as busy and shows the error. The loaded people do not pass through here: they stay with
 * DeviceContactService.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, type TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { LocalContactPermissionStorageService } from '@core/session/local-contact-permission-storage.service';
import { UserAction } from '@core/view-model/user-action';
import { DeviceContactService } from '@repositories/contact/device-contact.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { ContactPickerActionComponent } from './contact-picker-action.component';

/** In the phone app: adds the people in the phone's address book to the picker. The first time, it asks whether the app may read it. */
@Component({
  selector: 'kiv-contact-picker-device-contacts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactPickerActionComponent, MatButton, ReactiveFormsModule, SlideToggleModule],
  template: `
    @if (canLoad()) {
      @if (isInForm()) {
        <button matButton type="button" [attr.aria-busy]="state().inProgress" (click)="press(permissions)">
          {{ label }}
        </button>
      } @else {
        <kiv-contact-picker-action icon="kiv-contacts" [isBusy]="state().inProgress" (pressed)="press(permissions)">
          {{ label }}
        </kiv-contact-picker-action>
      }
      @if (state().error; as error) {
        <p class="mv-error-note" role="alert">{{ error }}</p>
      }
    }
    <ng-template #permissions let-form>
      <ng-container [formGroup]="form">
        <mat-slide-toggle formControlName="isCompared">
          <ng-container i18n="@@settings_lib.settings.permission_prefs.upload">Compare my contacts with the participants</ng-container>
        </mat-slide-toggle>
        <p class="hint" i18n="@@settings_lib.settings.permission_prefs.upload_hint">
          Their email addresses are sent to the server for this. Nobody else sees them.
        </p>
      </ng-container>
    </ng-template>
  `,
  styles: `
    .hint {
      margin-top: var(--mv-2);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    .mv-error-note {
      margin: 0 var(--contact-picker-side, var(--mv-4)) var(--mv-2);
    }
  `,
})
export class DeviceContactsComponent {
  /** It stands among the buttons of a form, not above a list of people. */
  readonly isInForm = input(false, { transform: booleanAttribute });

  private readonly device = inject(DeviceContactService);
  private readonly permission = inject(LocalContactPermissionStorageService);
  private readonly dialogs = inject(GenericDialogService);
  /**
   * Both ways to load go through this one action, so the template has a single state to follow.
   */
  private readonly loading = new UserAction();

  /**
   * A field, because both branches of the template show the same text.
   */
  protected readonly label = $localize`:@@contact_lib.picker.load_device:Load device contacts`;
  /**
   * Undefined until the service answers, and nothing is drawn until then.
   */
  protected readonly canLoad = toSignal(this.device.canLoad);
  /**
   * toSignal throws if the state does not emit on subscription. In return the signal is never
   * undefined, and the template can read `inProgress` directly.
   */
  protected readonly state = toSignal(this.loading.state, { requireSync: true });

  /**
   * The template comes in as an argument because it is declared in this component's own markup,
   * next to the button.
   */
  protected press(template: TemplateRef<unknown>): void {
    // With a stored permission the dialog is skipped, and the comparison setting stays as it is.
    if (this.permission.hasReadPermission()) return this.load();
    // New for each press, so a toggle from a cancelled dialog is not kept. It starts switched off:
    // the comparison needs the user's own choice.
    const form = new FormGroup({ isCompared: new FormControl(false, { nonNullable: true }) });
    this.dialogs
      .openTemplate({
        title: $localize`:@@contact_lib.permissions.title:Access permissions`,
        text: $localize`:@@contact_lib.permissions.text:Mivora lets you schedule appointments with your contacts, so we recommend allowing access to your contacts. We take privacy seriously and this information cannot be accessed by anyone but you. You can always change your selection later in the settings.`,
        template,
        form,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: $localize`:@@ok:OK`, action: 'OK' },
      })
      .subscribe((answer) => {
        // With any other outcome nothing is stored, so the next press asks again.
        if (answer !== 'OK') return;
        // Pressing OK is the consent to reading. The toggle decides only about the upload, so with
        // it off the contacts are still loaded.
        this.permission.setReadPermission(true);
        this.permission.setUploadPermission(form.getRawValue().isCompared);
        this.load();
      });
  }

  private load(): void {
    const refused = $localize`:@@contact_lib.picker.device_refused:The contacts on this phone could not be read. You can allow access in the phone’s settings.`;
    // The action gets undefined for success or the text of the error, which the template shows
    // below the button.
    this.loading.run(async () => ((await this.device.load()) ? undefined : refused));
  }
}
