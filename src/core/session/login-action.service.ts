import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FirebaseAuthService } from '../firebase/firebase-auth.service';
import { ExpiredLinkError, linkError, RepeatableLinkError } from '../hyperlinks/hyperlink-error';
import { entranceTo, type Hyperlink } from '../hyperlinks/hyperlink.api';
import { readHyperlink } from '../hyperlinks/read-hyperlink';
import { LocaleSwitchService } from '../locale/locale-switch.service';
import { Locale } from '../locale/locale.api';
import { LocaleService } from '../locale/locale.service';
import { log } from '../log/logger';
import type { Reply } from '../requests/call';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { refusalWords } from '../requests/refusal';
import { storageRefused } from '../storage/storage.service';
import { SECOND } from '../time/time-units';
import { TimezoneService } from '../time/timezone.service';
import { AuthPersistenceService } from './auth-persistence.service';
import { authApi, type LoginData, UseHyperlinkReason } from './auth.api';
import { AccountJwt, EventJwt, makeJwt } from './jwt';
import { LastLoginPersistenceService } from './last-login-persistence.service';
import { LoginActionRedirectService } from './login-action-redirect.service';
import { LoginVia } from './login-via.api';
import { WantedPlaceService } from './wanted-place.service';
import { WhitelabelStoreService } from './whitelabel-store.service';

/** The user does not wait longer than this for the login at Firebase. */
const LONGEST_WAIT = 10 * SECOND;

/** The steps after any kind of login, and the links that log the user in. */
@Injectable({ providedIn: 'root' })
export class LoginActionService {
  private readonly api = inject(HttpApiCallService);
  private readonly session = inject(AuthPersistenceService);
  private readonly lastLogin = inject(LastLoginPersistenceService);
  private readonly whitelabel = inject(WhitelabelStoreService);
  private readonly locale = inject(LocaleService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly timezone = inject(TimezoneService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly firebase = inject(FirebaseAuthService);

  /** Stores a login for the next page load. Returns the link to open then: pass it to `redirectAfterLogin`. */
  useLoginData(data: LoginData, linkEmail?: string): Promise<Hyperlink | undefined> {
    this.lastLogin.setLogin(data.email, LoginVia.fromJson(data.loginVia), data.whitelabel?.agencyId);
    this.localeSwitch.saveForNextLoad(Locale.fromJson(data.locale));
    return this.useAuthenticationData(data, linkEmail);
  }

  /** Like `useLoginData`, for a session that is not a full login: the stored language and last login stay unchanged. */
  async useAuthenticationData(
    { jwt, whitelabel, hyperlink, firebaseToken }: Omit<LoginData, 'email'>,
    linkEmail?: string,
  ): Promise<Hyperlink | undefined> {
    this.store(jwt, linkEmail);
    const next = hyperlink ? readHyperlink(hyperlink) : undefined;
    const orgId = next && entranceTo(next.action);
    // Another tab may load anew, and need the link, before this one has shown the questions.
    if (orgId && this.wanted.isIn(orgId)) this.wanted.keepQuestions({ ...this.wanted.questions(orgId), orgId, link: next.token });
    this.whitelabel.setWhitelabel(whitelabel);
    await this.useFirebaseToken(firebaseToken);
    return next;
  }

  /** Throws a `UserError` if the browser does not store the session: the next page load would lead back to the login. */
  store(jwt: string, linkEmail?: string): void {
    const next = makeJwt(jwt);
    if (next instanceof AccountJwt || next instanceof EventJwt) this.wanted.arrive(next, linkEmail);
    this.session.setAuthStr(jwt);
    if (this.session.getAuth()?.encoded !== jwt) throw new RepeatableLinkError(storageRefused());
  }

  /** Throws the same beforehand. To be called before what works only once, such as a link or a registration: the user will try again. */
  checkStorage(): void {
    if (!this.session.canStore()) throw new RepeatableLinkError(storageRefused());
  }

  /** Logs in with a link. Like `orgAccessLink`, it ends in a page load, or rejects with a `UserError`. */
  async magicLink({ token, to }: Hyperlink): Promise<void> {
    this.checkStorage();
    const reply = await firstValueFrom(this.api.post(authApi.useMagicLink, { hyperlink: token, ...this.client() }));
    this.redirect.redirectAfterLogin(await this.useLoginData(successOf(reply), to));
  }

  /** Verifies an e-mail address. Returns what then logs in. */
  async emailValidationLink({ token, to }: Hyperlink): Promise<() => Promise<void>> {
    this.checkStorage();
    const login = successOf(await firstValueFrom(this.api.post(authApi.validateEmail, { hyperlink: token, ...this.client() })));
    return async () => this.redirect.redirectAfterLogin(await this.useAuthenticationData(login, to));
  }

  /** Lets a visitor without account look around in an event. */
  async orgAccessLink({ token }: Hyperlink): Promise<void> {
    const jwt = this.session.getAuth();
    const account = jwt instanceof AccountJwt ? { jwt: jwt.encoded } : {};
    const reply = await firstValueFrom(this.api.post(authApi.useOrgAnonLink, { hyperlink: token, sessionId: jwt?.sessionId, ...account }));
    this.redirect.redirectAfterLogin(await this.useAuthenticationData(successOf(reply)));
  }

  /** Gives whoever uses the device after another visitor a session of their own. Loads no page. */
  async startVisit({ token }: Hyperlink): Promise<void> {
    const { jwt, firebaseToken } = successOf(await firstValueFrom(this.api.post(authApi.useOrgAnonLink, { hyperlink: token })));
    this.store(jwt);
    await this.useFirebaseToken(firebaseToken);
  }

  /** Never rejects: without the login at Firebase, only uploads fail. */
  async useFirebaseToken(token: string | undefined): Promise<void> {
    if (!token) return;
    const login = this.firebase.login(token).catch((failure) => log.error('log in to firebase failed:', failure));
    await Promise.race([login, new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT))]);
  }

  /** The device data that the login and registration calls send. */
  client() {
    return { locale: Locale.toJson(this.locale.locale), timezone: this.timezone.local().olsonName };
  }
}

function successOf(reply: Reply<LoginData, UseHyperlinkReason>): LoginData {
  if (reply.success) return reply;
  throw reply.reason === UseHyperlinkReason.HYPERLINK_EXPIRED ? new ExpiredLinkError(refusalWords(reply)) : linkError(reply);
}
