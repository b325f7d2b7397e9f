import { Location } from '@angular/common';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { typedFields } from '@core/leaving/typed-text';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { log } from '@core/log/logger';
import { ServiceWorkerService } from '@core/push/service-worker.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { OnlineFacade } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { authApi, RefreshAuthReason, type RefreshReply } from '@core/session/auth.api';
import { type Jwt, OrgAnonJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { ReloadService } from '@core/session/reload.service';
import type { DeviceKeys } from '@core/storage/storage-keys';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { MINUTE, SECOND } from '@core/time/time-units';
import { TimezoneService } from '@core/time/timezone.service';
import type { AccountJson } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { anonConfigApi } from '@repositories/anon-config/anon-config.api';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { organizationApi } from '@repositories/organization/organization.api';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import {
  distinctUntilChanged,
  exhaustMap,
  filter,
  first,
  firstValueFrom,
  fromEvent,
  interval,
  map,
  merge,
  skip,
  switchMap,
  throttleTime,
  timer,
} from 'rxjs';
import { MenuFacade } from '../menu/menu.facade';
import { ChannelService } from '../notifications/channel.service';
import { AccountDisabledService } from './account-disabled.service';
import { BootLockService } from './boot-lock.service';
import { ClosedVisitService } from './closed-visit.service';

/** Session storage key: this tab has already reloaded to switch to the account's language. */
const RELOADED_FOR_LOCALE: DeviceKeys['TAB'] = 'Mivora-reloaded-for-locale';

/** Makes the session usable and loads what every screen needs. Then refreshes the session with the backend, and starts push. */
@Injectable({ providedIn: 'root' })
export class BootstrapService {
  private readonly api = inject(HttpApiCallService);
  private readonly session = inject(AuthPersistenceService);
  private readonly login = inject(LoginService);
  private readonly bootLock = inject(BootLockService);
  private readonly filofax = inject(FilofaxService);
  private readonly account = inject(AccountService);
  private readonly accountDisabled = inject(AccountDisabledService);
  private readonly logout = inject(LogoutActionService);
  private readonly reload = inject(ReloadService);
  private readonly locale = inject(LocaleService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly timezone = inject(TimezoneService);
  private readonly menu = inject(MenuFacade);
  private readonly channel = inject(ChannelService);
  private readonly worker = inject(ServiceWorkerService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly location = inject(Location);
  private readonly closedVisit = inject(ClosedVisitService);
  private readonly online = inject(OnlineFacade);
  private readonly calls = inject(CallGuardService);
  private isAwaiting = false;
  /** The backend has confirmed the session once: from now on, the page does not load anew by itself. */
  private isConfirmed = false;
  /** Delays push, so that the first screen loads first. */
  private readonly pause = timer(5 * SECOND).pipe(takeUntilDestroyed());
  /** Push starts only after a refresh, so a refresh without a response is retried after this pause. */
  private readonly refreshPause = timer(30 * SECOND).pipe(takeUntilDestroyed());

  /** To be called once, at the start. */
  async start(): Promise<void> {
    try {
      if (!this.login.jwt) await this.preAuthenticate();
      if (this.login.canSeeAnyEvent()) await completeOrLatest(this.filofax.organizations, (it) => !it.isStatusInitial);
    } catch (error) {
      log.error('Bootstrap failed:', error);
    }
    this.bootLock.finishBootstrap();
    this.session.ended.pipe(switchMap((jwt) => this.session.renewed(jwt))).subscribe(() => void this.refresh());
    if (this.login.isLoggedIn()) await this.refresh();
    this.session.doubted.pipe(throttleTime(MINUTE)).subscribe(() => void this.checkAccount());
    if (this.accountDisabled.isLocked()) this.awaitAccount();
  }

  /** Opens the app as soon as a disabled account is enabled again. */
  private awaitAccount(): void {
    if (this.isAwaiting) return;
    this.isAwaiting = true;
    const isBack = fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden));
    merge(interval(30 * SECOND), isBack)
      .pipe(
        exhaustMap(async () => this.login.jwt && this.askBackend(this.login.jwt)),
        first((reply) => !!reply?.success && reply.isEnabled),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => {
        this.isAwaiting = false;
        if (!this.accountDisabled.isLocked()) return; // a new login has told, and the user may be typing
        if (!this.letIn()) this.reload.load(location.href);
      });
  }

  /** Whether the page was kept: there, what was refused meanwhile is read again. */
  private letIn(): boolean {
    const isPageKept = this.accountDisabled.isPageKept();
    this.accountDisabled.unlock();
    if (isPageKept) this.online.backendIsBack(new Date());
    return isPageKept;
  }

  /** A user who has only given an e-mail address gets a session with few rights. */
  private async preAuthenticate(): Promise<void> {
    const email = this.login.email();
    if (!email) return;
    const reply = await firstValueFrom(this.api.post(authApi.pre, { email }));
    if (reply.success) this.session.setAuthStr(reply.jwt);
    else this.session.clearAuth();
  }

  private async refresh(): Promise<void> {
    const { jwt } = this.login;
    if (!jwt) return;
    const reply = await this.askBackend(jwt);
    if (reply.success) this.follow(reply);
    else if (!reply.reason) this.refreshPause.subscribe(() => void this.refresh());
  }

  /** The account may have been deleted or disabled while the app is open. Whatever else has changed can wait for the next start. */
  private async checkAccount(): Promise<void> {
    const { jwt } = this.login;
    if (jwt instanceof OrgAnonJwt) return this.checkVisit(jwt);
    if (!jwt || !this.login.isLoggedIn() || this.accountDisabled.isLocked()) return;
    const reply = await this.askBackend(jwt);
    if (!reply.success || reply.isEnabled) return;
    this.accountDisabled.lock(true);
    this.awaitAccount();
  }

  /** The organisers may have deleted the link by which the visitor has come, or let no more visitors in. */
  private async checkVisit(jwt: OrgAnonJwt): Promise<void> {
    const place = this.location.path();
    if (place.startsWith('/ngx-signin') || (await this.isOpenToVisitors(jwt))) return; // who logs in goes on with that
    if (this.login.jwt?.encoded === jwt.encoded) this.closedVisit.leave(place); // not if somebody has come in meanwhile
  }

  private async isOpenToVisitors({ orgId, configId }: OrgAnonJwt): Promise<boolean> {
    const [events, links] = await Promise.all([
      firstValueFrom(this.api.post(organizationApi.read, { orgIdList: [orgId], source: false, locale: Locale.toJson(this.locale.locale) })),
      configId ? firstValueFrom(this.api.post(anonConfigApi.read, { orgId, configIdList: [configId], source: false })) : undefined,
    ]);
    const event = events.success ? events.organizationById[orgId] : undefined;
    const link = configId && links?.success ? links.orgAnonConfigById[configId] : undefined;
    return !(event?.success && !event.model.isAnonymousAccessEnabled) && link?.success !== false;
  }

  /** Ends the session if the backend says that it has ended. */
  private async askBackend(jwt: Jwt) {
    const reply = await firstValueFrom(
      this.api.post(authApi.refresh, {
        jwt: jwt.encoded,
        timezone: this.timezone.local().olsonName,
        clientTime: Date.now(),
        bootDuration: Math.round(performance.now()),
      }),
    );
    if (reply.success || !reply.reason) return reply;
    log.error('the session cannot be refreshed:', reply.reason);
    if (reply.reason === RefreshAuthReason.ACCOUNT_DOES_NOT_EXIST) this.logout.logout();
    else if (reply.reason === RefreshAuthReason.BAD_REQUEST) this.session.refuse(jwt);
    return reply;
  }

  private follow({ time, locale, changed, jwt, account, isEnabled }: RefreshReply): void {
    const isFirst = !this.isConfirmed;
    this.isConfirmed = true;
    // In a bad network, the first answer may come while the user is typing, or in a call.
    const isInUse = !isFirst || typedFields().length > 0 || this.calls.isInCall;
    this.time.server(time);
    const next = changed ? jwt : undefined;
    const isLeaving = !isInUse && (this.takesLocale(Locale.fromJson(locale)) || (next && this.takesToken(next)));
    if (isLeaving) void this.loadAgain();
    else if (isInUse && next) this.session.setAuthStr(next);
    if (account) this.account.initBootstrap(account as AccountJson);
    if (account && isFirst) this.followEmail();
    if (isEnabled) this.letIn();
    else {
      this.accountDisabled.lock(isInUse);
      this.awaitAccount();
    }
    if (!isEnabled || isLeaving) return;
    this.session.confirmed.next();
    this.pause.subscribe(() => void this.startPush());
  }

  /** On another device, the user may choose a new address, with which they have to log in again here one day. */
  private followEmail(): void {
    this.account.account
      .pipe(
        map((account) => account?.email),
        distinctUntilChanged(),
        skip(1),
        filter((email) => !!email && email !== this.login.email()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => void this.refresh());
  }

  private async startPush(): Promise<void> {
    const { jwt } = this.login;
    if (!jwt) return;
    await this.channel.open(jwt);
    await this.worker.register();
    log.debug('Bootstrap finished (later)');
  }

  /** Waits for the first screen: before that, the URL does not yet hold the target of a link that is being opened. */
  private async loadAgain(): Promise<void> {
    await firstValueFrom(this.menu.routeInstance.pipe(filter((it) => !!it)));
    this.reload.load(location.href);
  }

  /** Only once per tab: if the device failed to store the locale, the page would reload endlessly. */
  private takesLocale(locale: Locale): boolean {
    if (this.locale.isForced || this.locale.isLocale(locale)) return false;
    if (!this.localeSwitch.saveForNextLoad(locale) || sessionStorage.getItem(RELOADED_FOR_LOCALE)) return false;
    sessionStorage.setItem(RELOADED_FOR_LOCALE, 'true');
    log.warn('loading the page again in the language of the account:', locale);
    return true;
  }

  private takesToken(jwt: string): boolean {
    this.session.setAuthStr(jwt);
    log.warn('loading the page again with a new token');
    return this.login.jwt?.encoded === jwt; // saving fails if the storage is full
  }
}
