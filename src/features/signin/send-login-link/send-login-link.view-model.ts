/*
 * Sends a login link or a password reset to the entered address and publishes the address, the
 * running request and its error as one view. An event first stores what was entered and pressed,
 * then runs the request, and the view combines both states.
 */
import { inject, Injectable } from '@angular/core';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { combineLatest, map, type Observable } from 'rxjs';
import { LoginLinkService } from '../login-link.service';
import { SigninStore } from '../signin-store';

export interface SendLoginLinkView {
  readonly email: string;
  /** What is being sent. */
  readonly inProgress?: SendLoginLinkEvent['type'];
  readonly error?: string;
}

export interface SendLoginLinkEvent {
  readonly type: 'SEND_LINK' | 'CHANGE_PASSWORD';
  readonly email: string;
}

@Injectable()
export class SendLoginLinkViewModel {
  private readonly links = inject(LoginLinkService);
  private readonly store = inject(SigninStore);

  /**
   * pressed is kept after the request has ended. The view shows it only while one runs, so a
   * finished SEND_LINK gives inProgress undefined.
   */
  private readonly state = new ViewState<{ readonly email: string; readonly pressed?: SendLoginLinkEvent['type'] }>({
    email: this.store.currentUser.email ?? '',
  });
  /** Shared by both buttons, so that neither can be pressed while the other sends. */
  private readonly sending = new UserAction();

  readonly view: Observable<SendLoginLinkView> = combineLatest([this.state, this.sending.state]).pipe(
    map(([{ email, pressed }, { inProgress, error }]) => ({ email, inProgress: inProgress ? pressed : undefined, error })),
  );

  handle({ type, email }: SendLoginLinkEvent): void {
    // Has to come before the update: a second press would otherwise mark the wrong button as the
    // one that is sending.
    if (this.sending.inProgress) return;
    this.state.update({ email, pressed: type });
    switch (type) {
      case 'SEND_LINK':
        return this.sending.run(() => this.links.send(email));
      case 'CHANGE_PASSWORD':
        return this.sending.run(() => this.links.send(email, 'PASSWORD_RESET'));
    }
  }
}
