/*
 * Drives the screen that follows a sent e-mail. New parameters make the store look up the account
 * of their address and start the first rest; RESEND calls the send function from the parameters,
 * and its reply starts the next rest. The view merges three sources: the rest, the running action
 * and the account information. The parameters must be set before an event is handled, since the
 * handlers read their current value.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Reply } from '@core/requests/call';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { combineLatest, map, type Observable, tap, timer } from 'rxjs';
import { sendLinkErrorText } from '../login-link.service';
import { SigninStore } from '../signin-store';

export interface EmailSentView extends ActionState {
  /** The account of this e-mail address can also log in with a password. */
  readonly isPasswordEnabled: boolean;
}

export interface EmailSentParams {
  readonly email: string;
  readonly send: () => Observable<Reply<object, string>>;
  /** How long the button is disabled when the screen opens, and after each e-mail, in milliseconds. */
  readonly rest: { readonly first: number; readonly then: number };
}

export interface EmailSentEvent {
  readonly type: 'RESEND' | 'USE_PASSWORD';
}

@Injectable()
export class EmailSentViewModel {
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  readonly params = new WidgetParams<EmailSentParams>();
  private readonly state = new ViewState({ isResting: false });
  private readonly sending = new UserAction();

  /**
   * To the button, a rest looks the same as a running request: either one makes inProgress true.
   * Until account information is there, or if it reports no registered account, isPasswordEnabled
   * is false. The component reads this stream with requireSync, so the three sources must each
   * have a value on subscription.
   */
  readonly view: Observable<EmailSentView> = combineLatest([this.state, this.sending.state, this.store.authInfo]).pipe(
    map(([{ isResting }, { inProgress, error }, info]) => ({
      inProgress: inProgress || isResting,
      error,
      isPasswordEnabled: !!info?.isRegistered && info.isPasswordEnabled,
    })),
  );

  constructor() {
    // Runs again whenever the parameters change, so a new address gets its own lookup and its own
    // first rest.
    this.params.changes.pipe(takeUntilDestroyed()).subscribe(({ email, rest }) => {
      this.store.authInfoEmail(email);
      this.rest(rest.first);
    });
  }

  handle({ type }: EmailSentEvent): void {
    switch (type) {
      case 'RESEND':
        return this.resend();
      case 'USE_PASSWORD':
        return void this.routes.gotoLoginPassword(this.params.value.email, this.store.currentUser.hyperlink);
    }
  }

  private resend(): void {
    // Guards the event itself, so a RESEND that arrives during a rest sends nothing even if the
    // button let it through.
    if (this.state.value.isResting) return;
    const { send, rest } = this.params.value;
    // The tap runs for each reply, refused ones included, but not if the observable fails; in that
    // case no rest follows.
    this.sending.run(() => send().pipe(tap(() => this.rest(rest.then))), { refused: sendLinkErrorText });
  }

  /** Disables the button for a while, as an e-mail needs a moment to arrive. */
  private rest(duration: number): void {
    // With a duration of 0 the state is left alone; a timer of 0 would still disable the button
    // for a moment.
    if (!duration) return;
    this.state.update({ isResting: true });
    timer(duration).subscribe(() => this.state.update({ isResting: false }));
  }
}
