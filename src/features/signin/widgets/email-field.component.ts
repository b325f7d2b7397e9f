/*
 * Draws the field for an e-mail address and, below it, offers to drop the address of the last
 * login or to take the invited one. The form control belongs to the parent. Typing goes straight
 * into it, while a finished change and both buttons go through `change`, which also keeps the
 * address in `SigninStore`.
 */
import { AsyncPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, type ElementRef, inject, input, viewChild } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { LastLoginPersistenceService } from '@core/session/last-login-persistence.service';
import { startInField } from '@ui-kit/layout/start-in-field';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SigninStore } from '../signin-store';
import { isTicketNumber } from '../tickets/ticket-view';
import { typedErrors } from './typed-errors';

/** `<kiv-email-field [control]="form.controls.email" />`, for a control with the validators `required` and `email`. */
@Component({
  selector: 'kiv-email-field',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AsyncPipe, FormFieldModule, MatButton, ReactiveFormsModule],
  template: `
    <mat-form-field hideRequiredMarker>
      @if (takesTicket()) {
        <mat-label i18n="@@signin.email_or_ticket">Email address or ticket number</mat-label>
      } @else {
        <mat-label>{{ label() }}</mat-label>
      }
      <input
        #field
        matInput
        type="email"
        name="email"
        autocomplete="email"
        [readonly]="isFixed()"
        [errorStateMatcher]="errors"
        [formControl]="control()"
        (change)="change(field.value)"
      />
      <mat-error>
        @if (control().hasError('required')) {
          <ng-container i18n="@@login_signin_lib.email_input.you_must_enter_a_value">You must enter a value</ng-container>
        } @else {
          <ng-container i18n="@@login_signin_lib.email_input.not_a_valid_email">Not a valid email</ng-container>
        }
      </mat-error>
    </mat-form-field>
    @if (last() && !isFixed() && control().value === last()) {
      <p>
        <span i18n="@@signin.last_email">This address was used for the last login on this device.</span>
        <button matButton type="button" (click)="forget()" i18n="@@signin.other_email">Use another address</button>
      </p>
    }
    @if (invited(); as email) {
      @if (!isFixed() && control().value.trim().toLowerCase() !== email.toLowerCase()) {
        <p role="status">
          <span i18n="@@signin.invited_email"
            >Your invitation is for <strong>{{ email }}</strong>.</span
          >
          @if (store.isOnlyForInvited | async) {
            <span i18n="@@signin.only_invited_email">It works only for an account with this address.</span>
          }
          <button matButton type="button" (click)="change(email)" i18n="@@signin.use_invited_email">Use this address</button>
        </p>
      }
    }
  `,
  styles: `
    mat-form-field {
      width: 100%;
    }

    input:read-only {
      color: var(--mv-muted);
    }

    p {
      --mat-button-text-horizontal-padding: 0;

      display: flex;
      flex-wrap: wrap;
      column-gap: 12px;
      align-items: center;
      margin: 4px 0 8px;
      font: var(--mv-body-s);
    }
  `,
})
export class EmailFieldComponent {
  readonly control = input.required<FormControl<string>>();
  readonly label = input($localize`:@@signin_lib.send_magic_link.email_address:Email address`);
  /** Also for the number of a ticket. */
  readonly takesTicket = input(false, { transform: booleanAttribute });
  /** The e-mail address is shown read-only. */
  readonly isFixed = input(false, { transform: booleanAttribute });
  /** Offered while another address is typed. */
  readonly invited = input<string>();

  /** With which somebody has logged in here before, who may be somebody else. */
  readonly last = input<string>();

  /** The page begins with it. */
  readonly isFirst = input(false, { transform: booleanAttribute });

  protected readonly store = inject(SigninStore);
  private readonly lastLogin = inject(LastLoginPersistenceService);
  /**
   * `undefined` until the view exists, hence the `?.` where it is used.
   */
  private readonly field = viewChild<ElementRef<HTMLElement>>('field');
  protected readonly errors = typedErrors();

  constructor() {
    // Takes a function, not the element, since neither the inputs nor the view are set while the
    // constructor runs. Unless `isFirst` is set, it returns no element.
    startInField(() => (this.isFirst() ? this.field()?.nativeElement : undefined));
  }

  protected forget(): void {
    this.lastLogin.forgetEmail();
    // An empty text is no ticket number, so this also replaces the address in the store, even with
    // `takesTicket`.
    this.change('');
    // The clicked button disappears once the value differs from `last`, so the focus is moved to
    // the field and not lost.
    this.field()?.nativeElement.focus();
  }

  protected change(email: string): void {
    // Needed for the two buttons; after typing, the control has this value already.
    this.control().setValue(email);
    if (!this.takesTicket() || !isTicketNumber(email)) this.store.keepEmail(email);
  }
}
