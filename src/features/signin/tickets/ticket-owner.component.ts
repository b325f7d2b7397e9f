/*
 * Warns a logged-in user when an unused ticket names an address outside the account. The account
 * is loaded once, the computed `user` compares its addresses with that of the ticket, and the
 * template shows the text only when `user` returns an address.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LoginService } from '@core/session/login.service';
import { AccountService } from '@repositories/account/account.service';
import type { TicketJson } from '@repositories/ticket/ticket.api';
import { from, of } from 'rxjs';

/** Says that a ticket is for somebody else than who is logged in, and would use it: `<kiv-ticket-owner [ticket]="ticket" />`. */
@Component({
  selector: 'kiv-ticket-owner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (user(); as user) {
      <p i18n="@@login_ticket_lib.ticket.for_other">
        This ticket is for <strong>{{ ticket().email }}</strong>, and you are logged in as <strong>{{ user }}</strong>.
      </p>
    }
  `,
  styles: `
    strong {
      overflow-wrap: anywhere;
    }
  `,
})
export class TicketOwnerComponent {
  readonly ticket = input.required<Pick<TicketJson, 'email' | 'isMasked' | 'isUsed'>>();

  /**
   * Whether somebody is logged in is read once, when the component is created. Without a login the
   * account stays `undefined`, and no text appears.
   */
  private readonly account = toSignal(inject(LoginService).isLoggedIn() ? from(inject(AccountService).accountSoon()) : of(undefined));

  protected readonly user = computed(() => {
    const { email, isMasked, isUsed } = this.ticket();
    const account = this.account();
    if (!email || isMasked || isUsed || !account) return undefined;
    const isOwn = [account.email, ...account.alias].some((it) => it.toLowerCase() === email.toLowerCase());
    return isOwn ? undefined : account.email;
  });
}
