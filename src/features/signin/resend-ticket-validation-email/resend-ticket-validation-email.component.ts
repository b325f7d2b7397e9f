/*
 * Lets the holder of a ticket have its verification e-mail sent again. The ticket is loaded by the
 * id in the route's parameters and reduced to either an address or an error text, and the template
 * shows a spinner until one of them is there. The address on display comes from the user's own
 * link when that fits the ticket. Sending goes by the ticket id alone, so the displayed address
 * has no influence on the request.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { refusalWords } from '@core/requests/refusal';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { injectScreen } from '@navigation/screens/inject-screen';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { parseTicketId, TicketService } from '@repositories/ticket/ticket.service';
import { map } from 'rxjs';
import { EmailSentComponent } from '../email-sent/email-sent.component';
import { SigninStore } from '../signin-store';

/** Shown after an e-mail was sent to a ticket's e-mail address, of which the user sees only a part. */
@Component({
  selector: 'kiv-login-signin-lib-resend-ticket-validation-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailSentComponent, MatProgressSpinner, StartFrameComponent],
  template: `
    @let it = ticket();
    @if (it?.email; as email) {
      <kiv-email-sent
        heading="We have sent you an email!"
        i18n-heading="@@login_signin_lib.resend_ticket_validation.title"
        resendLabel="Resend verification email"
        i18n-resendLabel="@@login_signin_lib.resend_ticket_validation.button"
        [email]="email"
        [send]="send"
      >
        <ng-container i18n="@@login_signin_lib.resend_ticket_validation.text"
          >We need to verify your ticket email address <strong>{{ email }}</strong> and have sent you a verification link. Sending might
          take several minutes.</ng-container
        >
      </kiv-email-sent>
    } @else {
      <kiv-start-frame form>
        @if (it) {
          <p class="mv-error-note" role="alert">{{ it.error }}</p>
        } @else {
          <mat-spinner diameter="32" aria-label="Loading" i18n-aria-label="@@login_signin_lib.loading" />
        }
      </kiv-start-frame>
    }
  `,
})
export class ResendTicketValidationEmailViewComponent {
  private readonly tickets = inject(TicketAccessService);
  private readonly orgTicketId = injectScreen().params.orgTicketId!;
  /**
   * This and `orgTicketId` have to stay above `ticket`: its initialiser reads the id at once, and
   * `invitedEmail` needs the link as soon as a ticket arrives.
   */
  private readonly link = inject(SigninStore).currentUser.hyperlink?.action;

  /**
   * Starts as undefined, which shows the spinner, and `it &&` lets a ticket that is not there yet
   * pass through as such. A normal ticket becomes `{ email }` and another kind `{ error }`, so the
   * template can tell them apart by `email`.
   */
  protected readonly ticket = toSignal(
    inject(TicketService)
      .ticketModel(parseTicketId(this.orgTicketId), true)
      .pipe(map((it) => it && (it.isNormal() ? { email: this.invitedEmail(it.orgId) ?? it.email } : { error: refusalWords({}) }))),
  );
  /**
   * Called by the child component, so it is an arrow function that keeps `this`.
   */
  protected readonly send = () => this.tickets.sendTicketValidationEmail(this.orgTicketId);

  /** The ticket link that the user came with contains the full e-mail address. */
  private invitedEmail(orgId: string): string | undefined {
    // Both checks are needed: only an ORG_INVITE link is read for `ownerEmail`, and a link to
    // another event may belong to another address. With a link to `expo` and a ticket of `fair`
    // the result is undefined, and the caller falls back to the address in the ticket.
    return this.link?.actionType === 'ORG_INVITE' && this.link.orgId === orgId ? this.link.ownerEmail : undefined;
  }
}
