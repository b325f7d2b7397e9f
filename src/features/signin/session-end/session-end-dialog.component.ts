/*
 * Shows a login form over the page, or just a notice if no email address is known, and turns the
 * input into events for its view model. The view signal decides which texts appear, while the form
 * holds what is typed until it is valid and handed over. A login that succeeds closes nothing
 * here; the component itself closes the dialog only when the user leaves it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { EndedSessionService, loggedOut } from '@navigation/startup/ended-session.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { EmailFieldComponent } from '../widgets/email-field.component';
import { PasswordFieldComponent } from '../widgets/password-field.component';
import { SessionEndViewModel } from './session-end.view-model';

/** Lets the user log in again without leaving the page. It is closed from outside, as the login can also happen in another tab. */
@Component({
  selector: 'mv-session-end-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, EmailFieldComponent, MatButton, PasswordFieldComponent, ReactiveFormsModule],
  providers: [SessionEndViewModel],
  template: `
    @let it = view();
    <mv-dialog [heading]="heading" [canLeave]="!isPageClosed()" [submitLabel]="it.email ? logIn : ''" [action]="it" (submitted)="submit()">
      @if (it.email) {
        @if (it.opened === 'LINK') {
          <p i18n="@@login_signin_lib.session_end.link">
            Log in again to open the link. If you are somebody else, log out: it then opens by itself.
          </p>
        } @else if (it.opened === 'SHOP') {
          <p i18n="@@login_signin_lib.session_end.shop">
            Log in again to continue. If you are somebody else, log out: the ticket shop then opens again.
          </p>
        } @else {
          <p i18n="@@login_signin_lib.session_end.text">Log in again to continue. What you have typed is still here.</p>
        }
        <form [formGroup]="form" (ngSubmit)="submit()">
          <kiv-email-field [control]="form.controls.email" />
          <kiv-password-field [control]="form.controls.password" />
          <button type="submit" hidden></button>
        </form>
        @if (it.isLinkSent) {
          <p role="status" i18n="@@login_signin_lib.session_end.link_sent">
            We have sent you a link. Open it in this browser to continue on this page.
          </p>
        }
        <button matButton type="button" (click)="sendLink()">
          @if (it.isLinkSent) {
            <ng-container i18n="@@login_signin_lib.resend_magic_link.button">Resend magic link</ng-container>
          } @else {
            <ng-container i18n="@@signin_lib.send_magic_link.one_time_login_magic_link"> One-time login via Magic link </ng-container>
          }
        </button>
      } @else {
        <p i18n="@@login_signin_lib.session_end.visitor">
          In this browser, open the link that brought you here once more. If it has expired, ask the organiser for a new one. What you have
          typed is still here.
        </p>
      }
      <button dialogAction matButton type="button" (click)="viewModel.handle({ type: 'LOG_OUT' })" i18n="@@start.logout">Log out</button>
    </mv-dialog>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--mv-3);
      margin: var(--mv-3) 0 var(--mv-2);
    }

    [role='status'] {
      margin-bottom: var(--mv-2);
    }
  `,
})
export class SessionEndDialogComponent {
  protected readonly viewModel = inject(SessionEndViewModel);
  /**
   * Read by the form below while the component is being created, so it has to come first and needs
   * a value at once.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly heading = loggedOut;
  /**
   * While this is true, the template does not offer to leave the dialog, and the leave handler in
   * the constructor does not close it.
   */
  protected readonly isPageClosed = inject(EndedSessionService).isPageClosed;
  protected readonly logIn = $localize`:@@start.login:Log in`;

  /**
   * The known address is only a first value and can be changed. With nonNullable, reset() brings
   * the password back to its initial value instead of null.
   */
  protected readonly form = new FormGroup({
    email: new FormControl(this.view().email ?? '', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  constructor() {
    // Removes the note about a sent link as soon as the address is edited, since the link went to
    // the earlier one. Filling in the first value does not emit, so opening the dialog sends no
    // event.
    this.form.controls.email.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.viewModel.handle({ type: 'EDIT_EMAIL' }));
    const dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
    // The || stops at a closed page, so close() runs only if the page can still be used.
    inject(DialogService).onLeave(dialog, () => this.isPageClosed() || dialog.close());
  }

  /**
   * Reached from the dialog's own button and from the form, whose hidden submit button lets the
   * Enter key work.
   */
  protected submit(): void {
    this.form.markAllAsTouched();
    if (this.form.valid) this.viewModel.handle({ type: 'LOG_IN', ...this.form.getRawValue() });
  }

  /**
   * Checks the email control alone: the password has just been emptied and is required, so the
   * form as a whole is invalid at this point.
   */
  protected sendLink(): void {
    const { email, password } = this.form.controls;
    // Also drops a password already typed, which the link does not need.
    password.reset(); // no message that it is missing
    email.markAsTouched();
    if (email.valid) this.viewModel.handle({ type: 'SEND_LINK', email: email.value });
  }
}
