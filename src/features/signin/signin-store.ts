import { inject, Injectable } from '@angular/core';
import { GuardsCheckEnd, Router, RouterStateSnapshot } from '@angular/router';
import { decodeHyperlink, Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { log } from '@core/log/logger';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi, AuthInfo } from '@core/session/auth.api';
import { ViewState } from '@core/view-model/view-state';
import { BehaviorSubject, distinctUntilChanged, filter, map, Observable, shareReplay, startWith, switchMap, throttleTime } from 'rxjs';

export interface SigninUser {
  readonly email?: string;
  /** What the user came with, and what every step hands on, to be opened in the end. */
  readonly hyperlink?: Hyperlink;
}

/** What the screens of the sign-in hand on to each other. */
@Injectable({ providedIn: 'root' })
export class SigninStore {
  private readonly api = inject(HttpApiCallService);
  private readonly router = inject(Router);
  private readonly userState = new ViewState<SigninUser>({});
  private readonly infoEmail = new BehaviorSubject<string | undefined>(undefined);

  /** Emits at once. The e-mail address and the link of the current address, else those of the screens before. */
  readonly user: Observable<SigninUser> = this.userState;

  /** What the backend knows of the e-mail address that is being typed; nothing until it has answered. */
  readonly authInfo: Observable<AuthInfo | undefined> = this.infoEmail.pipe(
    filter((email) => email !== undefined),
    distinctUntilChanged(),
    throttleTime(300, undefined, { leading: true, trailing: true }),
    switchMap((email) => this.readInfo(email)),
    startWith(undefined),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  constructor() {
    this.takeFrom(this.router.routerState.snapshot);
    // Before the screen is made, so that it begins with its own address.
    this.router.events
      .pipe(filter((event) => event instanceof GuardsCheckEnd && event.shouldActivate))
      .subscribe((event) => this.takeFrom((event as GuardsCheckEnd).state));
  }

  get currentUser(): SigninUser {
    return this.userState.value;
  }

  updateUser(changes: SigninUser): void {
    this.userState.update(changes);
    if (changes.email) this.authInfoEmail(changes.email);
  }

  removeInvalidHyperlink(): void {
    this.updateUser({ hyperlink: undefined });
  }

  /** After a call that was sent with the link: without one that was refused, the next try can succeed. */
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

  private takeFrom({ root }: RouterStateSnapshot): void {
    let route = root;
    while (route.firstChild) route = route.firstChild;
    const { email, hyperlink } = { ...route.queryParams, ...route.params } as Readonly<Record<string, string | undefined>>;
    const link = hyperlink ? decode(hyperlink) : undefined;
    if (email || link) this.updateUser({ ...(email && { email }), ...(link && { hyperlink: link }) });
  }
}

function decode(token: string): Hyperlink | undefined {
  try {
    return decodeHyperlink(token);
  } catch {
    log.error('ignoring invalid hyperlink');
    return undefined;
  }
}
