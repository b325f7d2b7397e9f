import { inject, Injectable } from '@angular/core';
import { Reply } from '@core/requests/call';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { BehaviorSubject, combineLatest, map, Observable, timer } from 'rxjs';
import { sendLinkErrorText } from '../login-link.service';
import { SigninStore } from '../signin-store';

export interface EmailSentView {
  /** The account of the address can also log in with a password. */
  readonly isPasswordEnabled: boolean;
  readonly inProgress: boolean;
  readonly error?: string;
}

export type EmailSentEvent =
  | { readonly type: 'OPEN'; readonly email: string; readonly rest: number }
  | { readonly type: 'RESEND'; readonly send: () => Observable<Reply<object, string>>; readonly rest: number }
  | { readonly type: 'USE_PASSWORD'; readonly email: string };

@Injectable()
export class EmailSentViewModel {
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  private readonly state = new BehaviorSubject<Omit<EmailSentView, 'isPasswordEnabled'>>({ inProgress: false });
  readonly view: Observable<EmailSentView> = combineLatest([this.state, this.store.authInfo]).pipe(
    map(([state, info]) => ({ ...state, isPasswordEnabled: !!info?.isRegistered && info.isPasswordEnabled })),
  );

  handle(event: EmailSentEvent): void {
    switch (event.type) {
      case 'OPEN':
        this.store.authInfoEmail(event.email);
        this.rest(event.rest);
        return;
      case 'RESEND':
        this.state.next({ inProgress: true });
        event.send().subscribe((reply) => this.rest(event.rest, reply.success ? undefined : sendLinkErrorText(reply)));
        return;
      case 'USE_PASSWORD':
        void this.routes.gotoLoginPassword(event.email, this.store.currentUser.hyperlink);
        return;
    }
  }

  /** An e-mail needs a moment to arrive. */
  private rest(duration: number, error?: string): void {
    this.state.next({ inProgress: duration > 0, error });
    if (duration) timer(duration).subscribe(() => this.state.next({ inProgress: false, error }));
  }
}
