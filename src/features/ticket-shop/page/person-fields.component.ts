/*
 * Draws the input fields for one person from a fixed list, bound to the controls of a form that
 * the parent owns. The names in the list are the link between the parts: each one picks the
 * control, tracks the row and serves as the CSS class, which is how the email gets a row of its
 * own. A value goes into the control on input and once more on change.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { PersonForm } from './person-form';

/** `autocomplete` is what the browser fills in. */
const fields = [
  { name: 'email', type: 'email', autocomplete: 'email', label: $localize`:@@signin_lib.send_magic_link.email_address:Email address` },
  { name: 'firstName', type: 'text', autocomplete: 'given-name', label: $localize`:@@first_name:First name` },
  { name: 'lastName', type: 'text', autocomplete: 'family-name', label: $localize`:@@last_name:Last name` },
  { name: 'jobTitle', type: 'text', autocomplete: 'organization-title', label: $localize`:@@onboard_lib.step_work.job_title:Job title` },
  {
    name: 'companyName',
    type: 'text',
    autocomplete: 'organization',
    label: $localize`:@@onboard_lib.step_work.company:Company or organisation`,
  },
] as const;

/** Who buys, or who gets a ticket. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-person-fields',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, ReactiveFormsModule],
  template: `
    @for (field of fields; track field.name) {
      @let control = form().controls[field.name];
      <mat-form-field hideRequiredMarker [class]="field.name">
        <mat-label>{{ field.label }}</mat-label>
        <!-- Some browsers fill in a field without an input event. -->
        <input
          #input
          matInput
          [type]="field.type"
          [attr.autocomplete]="section() ? 'section-' + section() + ' ' + field.autocomplete : field.autocomplete"
          [readonly]="isEmailFixed() && field.name === 'email'"
          [formControl]="control"
          (change)="control.setValue(input.value)"
        />
        <mat-error>
          @if (control.hasError('email')) {
            <ng-container i18n="@@login_signin_lib.email_input.not_a_valid_email">Not a valid email</ng-container>
          } @else {
            <ng-container i18n="@@login_signin_lib.email_input.you_must_enter_a_value">You must enter a value</ng-container>
          }
        </mat-error>
      </mat-form-field>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, max(50% - 6px, 10rem)), 1fr));
      gap: var(--mv-4) var(--mv-3);
      align-items: start;
    }

    .email {
      grid-column: 1 / -1;
    }

    mat-form-field:has(input[readonly]) {
      --mat-form-field-outlined-input-text-color: var(--mv-muted);
    }
  `,
})
export class PersonFieldsComponent {
  /**
   * Asks for no more than the controls, so a group inside a larger form fits too. `as const` on
   * the list keeps the names literal, which lets the compiler check that each has a control. With
   * the section `buyer`, the first name gets the autocomplete value `section-buyer given-name`;
   * without a section it is just `given-name`.
   */
  readonly form = input.required<{ readonly controls: PersonForm['controls'] }>();
  /** Tells people apart for the browser, which otherwise fills in the same one everywhere. */
  readonly section = input<string>();
  /**
   * The bare attribute counts as true. It makes the email read-only and not disabled, so the
   * control stays part of the form's value and validation; the other fields remain editable.
   */
  readonly isEmailFixed = input(false, { transform: booleanAttribute });

  /**
   * A template sees members of its class but not constants of the module, hence this reference.
   */
  protected readonly fields = fields;
}
