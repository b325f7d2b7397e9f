/*
 * Puts a heading and a note into the screen that asks for an e-mail address, chosen by what the
 * backend replies about the user's link. A reply with a ticket changes the heading, and one with
 * an invited address changes the note, independently of each other. Without a link, after a failed
 * reply and until the reply is there, the general texts show.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { map, of } from 'rxjs';
import { RegisterEmailViewComponent } from '../register-email/register-email.component';
import { SigninStore } from '../signin-store';

/** Asks for the e-mail address of somebody whose ticket or invitation has none. */
@Component({
  selector: 'kiv-login-signin-lib-ticket-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [RegisterEmailViewComponent],
  template: `
    <kiv-login-signin-lib-register-email-view>
      @if (way()?.ticket) {
        <h1 i18n="@@login_signin_lib.ticket_email.title">Who is the ticket for?</h1>
      } @else {
        <h1 i18n="@@login_signin_lib.search_ticket_email.title">Join event or community</h1>
      }
      @if (way()?.invite?.email; as email) {
        <p i18n="@@login_signin_lib.ticket_email.for_invited">
          This code is an invitation for <strong>{{ email }}</strong>. It works only for an account with this address.
        </p>
      } @else {
        <p i18n="@@login_signin_lib.ticket_email.text">Log in or sign up with your email address to enter the event.</p>
      }
    </kiv-login-signin-lib-register-email-view>
  `,
})
export class TicketEmailViewComponent {
  /**
   * Read once, when the screen is created; the store has taken the link from the URL by then. If
   * the link is removed later, the texts stay.
   */
  private readonly hyperlink = inject(SigninStore).currentUser.hyperlink;

  /** An invitation's address is partly masked: who has found a personal code must not learn it. */
  protected readonly way = toSignal(
    this.hyperlink
      ? inject(TicketAccessService)
          .ofHyperlink(this.hyperlink.token)
          .pipe(map((reply) => (reply.success ? reply : undefined)))
      : of(undefined),
  );
}
