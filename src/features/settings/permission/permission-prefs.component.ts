/*
 * Shows the state of the permissions and asks, before an outside account is connected, what the
 * app may read there. The question is a dialog with a small form of its own; the view model hears
 * of it only when the user submits, as one CONNECT event with the provider and both answers.
 * Cancelling therefore leaves the view model untouched.
 */
import { ChangeDetectionStrategy, Component, inject, type TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { PermissionPrefsViewModel, type Provider } from './permission-prefs.view-model';

/** The outside accounts that are connected with the user's, the calendars that count, and the consent to send the phone's address book. */
@Component({
  selector: 'kiv-settings-lib-permission-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent, MatButton, MatCheckbox, MatIcon, ReactiveFormsModule, SlideToggleModule],
  providers: [PermissionPrefsViewModel],
  templateUrl: './permission-prefs.component.html',
  styleUrls: ['../settings-page.scss', './permission-prefs.component.scss'],
})
export class PermissionPrefsComponent {
  private readonly dialogs = inject(GenericDialogService);
  protected readonly viewModel = inject(PermissionPrefsViewModel);
  /**
   * Read synchronously, so the view needs a first value on subscription, or toSignal throws.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  /** Asks what the provider shall give access to. */
  protected connect({ loginVia, name }: Provider, template: TemplateRef<unknown>): void {
    // Made anew for each call, so ticks from an earlier dialog do not come back. Both boxes start
    // unticked, which the validator of the group rejects with the error "nothing"; one tick, say
    // for the calendar alone, makes it valid. As the controls are not nullable, their values are
    // booleans throughout.
    const form = new FormGroup(
      { contacts: new FormControl(false, { nonNullable: true }), calendar: new FormControl(false, { nonNullable: true }) },
      ({ value }) => (value.contacts || value.calendar ? null : { nothing: true }),
    );
    // The template draws the boxes and the form holds their state, so the names of the controls
    // have to match those in the template.
    this.dialogs.openTemplate({
      title: $localize`:@@settings_lib.settings.permission_prefs.connect.title:Connect ${name}:provider:`,
      text: $localize`:@@settings_lib.settings.permission_prefs.connect.text:What may the app read there? You log in on a page of ${name}:provider: next.`,
      template,
      form,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: $localize`:@@settings_lib.settings.permission_prefs.connect.submit:Continue`,
        // The names of the controls become fields of the event, so contacts and calendar have to
        // be called the same in both. The function is async, so an error thrown by handle reaches
        // the dialog as a rejected promise.
        run: async () => this.viewModel.handle({ type: 'CONNECT', loginVia, ...form.getRawValue() }),
      },
    });
  }
}
