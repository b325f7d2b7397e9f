import { inject, Injectable } from '@angular/core';
import { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { LoginActionService } from '@core/session/login-action.service';

@Injectable({ providedIn: 'root' })
export class HyperlinkService {
  private readonly loginAction = inject(LoginActionService);

  /** Does what the link is for. Resolves when that has begun; rejects with a `HyperlinkError` when it cannot be done. */
  async openLink(hyperlink: Hyperlink): Promise<void> {
    const { action } = hyperlink;
    switch (action.actionType) {
      case 'LOGIN':
        return this.loginAction.magicLink(hyperlink);
      case 'EMAIL_VALIDATION':
        return this.loginAction.emailValidationLink(hyperlink);
      case 'ORG_ANON':
        return this.loginAction.orgAccessLink(hyperlink);
      case 'EMAIL_ALIAS':
      case 'PASSWORD_RESET':
      case 'TICKET_SEARCH':
      case 'ORG_INVITE':
      case 'ORG':
        throw new Error(`not yet: ${action.actionType}`);
    }
  }
}
