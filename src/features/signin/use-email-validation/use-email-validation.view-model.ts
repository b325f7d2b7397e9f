import { inject, Injectable } from '@angular/core';
import { errorTextOf, HyperlinkError, invalidLink } from '@core/hyperlinks/hyperlink-error';
import { log } from '@core/log/logger';
import { LoginActionService } from '@core/session/login-action.service';
import { BehaviorSubject, Observable } from 'rxjs';
import { SigninStore } from '../signin-store';

export interface UseEmailValidationView {
  readonly error?: string;
}

@Injectable()
export class UseEmailValidationViewModel {
  private readonly loginAction = inject(LoginActionService);
  private readonly store = inject(SigninStore);

  private readonly state = new BehaviorSubject<UseEmailValidationView>({});
  readonly view: Observable<UseEmailValidationView> = this.state;

  constructor() {
    void this.validate();
  }

  /** Ends in a page load, or an error. */
  private async validate(): Promise<void> {
    const { hyperlink } = this.store.currentUser;
    this.store.removeInvalidHyperlink(); // it is for this screen alone, and a login that is handed a used link fails
    try {
      if (hyperlink?.action.actionType !== 'EMAIL_VALIDATION') throw new HyperlinkError(invalidLink);
      await this.loginAction.emailValidationLink(hyperlink);
    } catch (error) {
      log.error('cannot validate the e-mail address:', error);
      this.state.next({ error: errorTextOf(error) });
    }
  }
}
