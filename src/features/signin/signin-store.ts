import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { type Hyperlink, orgRequired } from '@core/hyperlinks/hyperlink.api';
import { readHyperlink } from '@core/hyperlinks/read-hyperlink';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi, type AuthInfo } from '@core/session/auth.api';
import { ViewState } from '@core/view-model/view-state';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { type RawParams, type StateDeclaration, UIRouter } from '@uirouter/angular';
import {
  BehaviorSubject,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  of,
  shareReplay,
  startWith,
  switchMap,
  throttleTime,
} from 'rxjs';

export interface SigninUser {
  readonly email?: string;
  /** The join code of the last search, to correct it. */
  readonly joinCode?: string;
  /** The link that the user came with. Every step passes it on, and it is opened at the end. */
  readonly hyperlink?: Hyperlink;
}

/** The state that the sign-in screens share. */
@Injectable({ providedIn: 'root' })
export class SigninStore {
  private readonly api = inject(HttpApiCallService);
  private readonly tickets = inject(TicketAccessService);
  private readonly location = inject(Location);
  private readonly router = inject(UIRouter);
  private readonly userState = new ViewState<SigninUser>({});
  private readonly infoEmail = new BehaviorSubject<string | undefined>(undefined);

  /** Emits at once. The e-mail address and link from the current URL, or else those from earlier screens. */
  readonly user: Observable<SigninUser> = this.userState;
  /** The event that the link leads into. */
  readonly orgId: Observable<string | undefined> = this.user.pipe(
    map(({ hyperlink }) => hyperlink && orgRequired(hyperlink.action)),
    distinctUntilChanged(),
  );

  /** The invitation lets in only an account that has the address. */
  readonly isOnlyForInvited: Observable<boolean> = this.user.pipe(
    map(({ hyperlink }) => hyperlink),
    distinctUntilChanged(),
    switchMap((link) => {
      const isPersonal = link?.action.actionType === 'ORG_INVITE' && !!link.action.ownerEmail;
      return isPersonal ? this.tickets.hasFreeTicket(link.token).pipe(map((isFree) => !isFree)) : of(false);
    }),
  );

  /** What the backend knows of the e-mail address that is being typed; undefined until it has responded. */
  readonly authInfo: Observable<AuthInfo | undefined> = this.infoEmail.pipe(
    filter((email) => email !== undefined),
    distinctUntilChanged(),
    throttleTime(300, undefined, { leading: true, trailing: true }),
    switchMap((email) => this.readInfo(email)),
    startWith(undefined),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  constructor() {
    const { transitionService, globals } = this.router;
    this.takeFrom(globals.current, globals.params);
    // Runs before the screen is created, so that the screen starts with the values from its own URL.
    transitionService.onSuccess({}, (transition) => this.takeFrom(transition.to(), transition.params()), { priority: 1 });
  }

  get currentUser(): SigninUser {
    return this.userState.value;
  }

  /** The address that the user was invited with. What the link leads to may not open with another one. */
  get invitedEmail(): string | undefined {
    const { action, to } = this.currentUser.hyperlink ?? {};
    if (this.addedEmail) return undefined;
    return (action?.actionType === 'ORG_INVITE' ? action.ownerEmail : undefined) ?? to;
  }

  /** The address that the link adds to an account, once its owner has logged in. */
  get addedEmail(): string | undefined {
    const { action } = this.currentUser.hyperlink ?? {};
    return action?.actionType === 'EMAIL_ALIAS' ? action.email : undefined;
  }

  /** Keeps an address that was typed, for the other screens and, in the URL, for a page load. */
  keepEmail(email: string): void {
    this.userState.update({ email });
    const { globals, stateService } = this.router;
    if (!globals.current.name?.startsWith('ngx-signin')) return;
    this.location.replaceState(stateService.href(globals.current, { ...globals.params, email }).slice(1));
  }

  updateUser(changes: SigninUser): void {
    this.userState.update(changes);
    if (changes.email) this.authInfoEmail(changes.email);
  }

  removeInvalidHyperlink(): void {
    this.updateUser({ hyperlink: undefined });
  }

  /** Call after a request that included the link: removes the link if it was refused, so that the next try can succeed. */
  forgetRefusedLink(reason?: string): void {
    if (reason?.endsWith('.HYPERLINK_EXPIRED') || reason?.endsWith('.HYPERLINK_INVALID')) this.removeInvalidHyperlink();
  }

  /** Asks what the backend knows of an e-mail address. */
  authInfoEmail(email: string): void {
    this.infoEmail.next(email);
  }

  private readInfo(email: string): Observable<AuthInfo | undefined> {
    return this.api.post(authApi.info, { email, accountId: null }).pipe(
      map((reply) => (reply.success ? reply : undefined)),
      startWith(undefined),
    );
  }

  private takeFrom({ name }: StateDeclaration, { email, hyperlink }: RawParams): void {
    if (!name?.startsWith('ngx-signin')) return;
    const link = hyperlink ? readHyperlink(hyperlink) : undefined;
    if (email || link) this.updateUser({ ...(email && { email }), ...(link && { hyperlink: link }) });
  }
}
