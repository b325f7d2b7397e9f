/*
 * Uses a link that validates an e-mail address as soon as the view model is created, so the link
 * must be in the store by then. `validate` takes it out, checks its type and hands it to
 * `LoginActionService`. The outcome goes to the `UserAction`, from whose state `view` keeps only
 * the error.
 */
import { inject, Injectable } from '@angular/core';
import { ExpiredLinkError } from '@core/hyperlinks/hyperlink-error';
import { log } from '@core/log/logger';
import { errorTextOf, invalidLink } from '@core/requests/refusal';
import { LoginActionService } from '@core/session/login-action.service';
import { type Outcome, UserAction } from '@core/view-model/user-action';
import { MivoraInternalUrlToHyperlinkService } from '@navigation/hyperlinks/mivora-internal-url-to-hyperlink.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { map, type Observable } from 'rxjs';
import { SigninStore } from '../signin-store';

export interface UseEmailValidationView {
  readonly error?: string;
}

@Injectable()
export class UseEmailValidationViewModel {
  private readonly links = inject(MivoraInternalUrlToHyperlinkService);
  private readonly loginAction = inject(LoginActionService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  private readonly validating = new UserAction();

  readonly view: Observable<UseEmailValidationView> = this.validating.state.pipe(map(({ error }) => ({ error })));

  constructor() {
    this.validating.run(() => this.validate());
  }

  /** Returns what loads the page or leads to another screen, or an error text. */
  private async validate(): Promise<Outcome> {
    // This reference outlives the removal below; the request and the handling of an expired link
    // still need it.
    const { hyperlink } = this.store.currentUser;
    this.store.removeInvalidHyperlink(); // the link is only for this screen, and a login with a used link fails
    const { action } = hyperlink ?? {};
    if (!hyperlink || action?.actionType !== 'EMAIL_VALIDATION') return invalidLink;
    try {
      // The `await` keeps the rejection inside the `try`. If the promise were returned as it is,
      // the `catch` would not see it.
      return await this.loginAction.emailValidationLink(hyperlink);
    } catch (error) {
      // An expired link leads to a screen of its own and is not logged; other errors are logged
      // and stay here as a text.
      if (error instanceof ExpiredLinkError) {
        const next = await this.links.next(hyperlink);
        return () => this.routes.gotoExpiredLink(action, next);
      }
      log.error('cannot validate the e-mail address:', error);
      return errorTextOf(error);
    }
  }
}
