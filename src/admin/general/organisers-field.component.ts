/*
 * Wraps the people picker around a form control that the parent owns, and watches that control's
 * changes. An empty list shows a message at once. Otherwise each list is compared with the last
 * one that had people in it, and if the users themselves have gone, a dialog asks. Any answer but
 * REMOVE writes the earlier list back into the control.
 */
import { ChangeDetectionStrategy, Component, inject, input, type OnInit, signal } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { LoginService } from '@core/session/login.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { filter, pairwise, startWith, tap } from 'rxjs';
import { ContactMultiselectComponent } from '../card/contact-multiselect.component';
import { adminAgencyId } from '../frame/admin-agency';

/** The organisers of an event, or the administrators of an agency. Users are asked before they remove themselves, as they could not undo that. */
@Component({
  selector: 'mv-organisers-field',
  imports: [ContactMultiselectComponent, ReactiveFormsModule],
  template: `
    <form-contact-multiselect [formControl]="control()" [label]="label()" />
    @if (isEmpty()) {
      <p role="alert" i18n="@@org_admin.config_lib.organiser_missing">Please keep at least one person.</p>
    }
  `,
  styles: `
    p {
      color: var(--mv-error);
      font: var(--mv-caption);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrganisersFieldComponent implements OnInit {
  readonly control = input.required<FormControl<readonly string[]>>();
  readonly label = input.required<string>();

  private readonly login = inject(LoginService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly agencyId = adminAgencyId();
  /**
   * Follows changes only: a list that is empty from the start shows no message until it changes.
   */
  protected readonly isEmpty = signal(false);

  /**
   * Required inputs have no value yet in the constructor, so the subscription starts here.
   */
  ngOnInit(): void {
    const control = this.control();
    // Without an account this is '', which no list of real ids contains, so no question follows.
    const ownId = this.login.accountId() ?? '';
    // Platform administrators can enter an event without being in its list, but this does not hold
    // for an agency.
    const keepsRights = this.login.isAdmin() && !this.agencyId;
    // The order matters. `tap` must see empty lists before `filter` drops them, and `startWith`
    // gives the first change a predecessor. With Olga as the user, the lists "Olga, Agnes", none,
    // "Agnes" yield the pair "Olga, Agnes" and "Agnes", so a detour over the empty list still
    // leads to the question.
    control.valueChanges
      .pipe(
        tap((now) => this.isEmpty.set(!now.length)),
        startWith(control.value),
        filter(({ length }) => length > 0), // without anybody, it cannot be saved
        pairwise(),
      )
      .subscribe(([before, now]) => {
        // Values that the form loads or resets leave the control pristine and raise no question.
        if (control.dirty && before.includes(ownId) && !now.includes(ownId) && !keepsRights) this.ask(before);
      });
  }

  /**
   * The control already has the new list while the dialog is open. Putting `before` back emits
   * once more, but that pair adds the user instead of removing them, so it does not ask again.
   */
  private ask(before: readonly string[]): void {
    this.dialogs
      .open({
        title: $localize`:@@org_admin.config_lib.remove_yourself.title:Remove yourself?`,
        text: this.agencyId
          ? $localize`:@@agency_lib.remove_yourself.text:Once you save this, you can no longer open the agency's pages. Only the people who stay in the list can add you again.`
          : $localize`:@@org_admin.config_lib.remove_yourself.text:Once you save this, you can no longer open the event's console. Only the people who stay in the list can add you again.`,
        cancelButton: { label: $localize`:@@button.cancel:Cancel`, action: 'CANCEL' },
        submitButton: { label: $localize`:@@org_admin.config_lib.remove_yourself.submit:Remove me`, action: 'REMOVE', kind: 'danger' },
      })
      .subscribe((action) => action === 'REMOVE' || this.control().setValue(before));
  }
}
