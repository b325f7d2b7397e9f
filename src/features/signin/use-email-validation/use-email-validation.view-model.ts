import { inject, Injectable } from '@angular/core';
import { errorTextOf, HyperlinkError, invalidLink } from '@core/hyperlinks/hyperlink-error';
import { log } from '@core/log/logger';
import { LoginActionService } from '@core/session/login-action.service';
import { UserAction } from '@core/view-model/user-action';
import { map, Observable } from 'rxjs';
import { SigninStore } from '../signin-store';

export interface UseEmailValidationView {
  readonly error?: string;
}

@Injectable()
export class UseEmailValidationViewModel {
  private readonly loginAction = inject(LoginActionService);
  private readonly store = inject(SigninStore);

  private readonly validating = new UserAction();

  readonly view: Observable<UseEmailValidationView> = this.validating.state.pipe(map(({ error }) => ({ error })));

  constructor() {
    this.validating.run(() => this.validate());
  }

  /** Ends in a page load, or returns an error text. */
  private async validate(): Promise<string | void> {
    const { hyperlink } = this.store.currentUser;
    this.store.removeInvalidHyperlink(); // the link is only for this screen, and a login with a used link fails
    try {
      if (hyperlink?.action.actionType !== 'EMAIL_VALIDATION') throw new HyperlinkError(invalidLink);
      await this.loginAction.emailValidationLink(hyperlink);
    } catch (error) {
      log.error('cannot validate the e-mail address:', error);
      return errorTextOf(error);
    }
  }
}
