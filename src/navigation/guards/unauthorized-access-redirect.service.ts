import { DOCUMENT, inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { DEPLOYMENT } from '@core/config/deployment';
import { PageHistory } from '@core/leaving/page-history';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { AuthScope } from '@core/session/claims.api';
import { ReloadService } from '@core/session/reload.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { StorageService } from '@core/storage/storage.service';
import { MINUTE } from '@core/time/time-units';
import { FlagSet } from '@core/values/flag-set';
import { type StateDeclaration, type Transition, UIRouter } from '@uirouter/angular';
import { HistoryService } from '../history/history.service';
import { MivoraStateService } from '../states/mivora-state.service';
import { LoginDependentHomeRouteService } from './login-dependent-home-route.service';
import { LogoutHomeRouteService } from './logout-home-route.service';

/** Storage key: when the app last wanted to lead this tab from here to the frontend server. */
const LED_TO_FRONTEND = 'Mivora-led-to-frontend';

/** Blocks screens for which the session has no scope, and redirects away from origins that are not allowed. */
@Injectable({ providedIn: 'root' })
export class UnauthorizedAccessRedirectService {
  private readonly router = inject(UIRouter);
  private readonly states = inject(MivoraStateService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly config = inject(ConfigService);
  private readonly allowedOrigins = inject(DEPLOYMENT).allowedOrigins;
  private readonly reload = inject(ReloadService);
  private readonly storage = inject(StorageService);
  private readonly location = inject(DOCUMENT).location;
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly logoutHome = inject(LogoutHomeRouteService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly page = inject(PageHistory);
  private isGoingHome = false;

  constructor() {
    inject(HistoryService); // so that it records the first screen too
  }

  /** Called once, at the start of the app. */
  enableGuard(): void {
    if (!this.isAllowedLocation(this.location.href)) this.moveToFrontendServer();
    // Runs before any of the screen's code is loaded.
    this.router.transitionService.onBefore({}, (transition) => this.mayEnter(transition), { priority: 1 });
  }

  /** One of these scopes suffices to enter. */
  sufficientScope({ name = '', data }: StateDeclaration): FlagSet<AuthScope> {
    if (Array.isArray(data?.auth)) return FlagSet.fromArray(data.auth as AuthScope[]);
    return this.states.stateOrUndefined(name)?.sufficentScope ?? FlagSet.fromArray([AuthScope.LOGIN]);
  }

  isAllowedLocation(href: string): boolean {
    const { frontendServer, isNativeShell, isDebug } = this.config;
    if (!frontendServer || isNativeShell || isDebug) return true;
    const { origin } = new URL(href);
    // A server with HTTPS leads there from its address without it.
    if ([frontendServer, frontendServer.replace(/^http:/, 'https:')].includes(origin)) return true;
    const allowed = Object.entries(this.allowedOrigins).find(([, pattern]) => new RegExp(`^(?:${pattern})$`).test(origin));
    if (allowed) log.debug(`Allowing ${allowed[0]}:`, origin);
    return !!allowed;
  }

  private mayEnter(transition: Transition): boolean {
    const required = this.sufficientScope(transition.to());
    const held = [AuthScope.NONE, ...(this.auth.getAuth()?.scope ?? [])];
    if (required.containsSome(held)) return true;
    if (!this.isGoingHome && !held.includes(AuthScope.LOGIN)) this.remember(transition);
    log.error('no scope for', transition.to().name, 'have:', held, 'need one of:', required.toArray());
    void this.goHome();
    return false;
  }

  /**
   * The login leads there. An address that was opened is kept as it is: the code that can write it may not be loaded yet. What Back shows was
   * open before a logout, perhaps to somebody else. A page that is being left has already said where to.
   */
  private remember(transition: Transition): void {
    if (this.reload.isLeaving) return;
    const { stateService, urlService } = this.router;
    const isAddress = transition.originalTransition().options().source === 'url';
    if (isAddress && this.page.isReturning) return;
    const [, place = ''] = stateService.href(transition.to(), transition.params())?.split('#') ?? [];
    this.wanted.rememberScreen(isAddress ? urlService.url() : place);
  }

  /** If the home screen is refused too, opens the sign-in. */
  private async goHome(): Promise<void> {
    if (this.isGoingHome) return this.logoutHome.goLogoutHome();
    this.isGoingHome = true;
    await this.home.goHome().finally(() => (this.isGoingHome = false));
  }

  /** That server can lead straight back here, and then people stay. So they do where it cannot be remembered. */
  private moveToFrontendServer(): void {
    const { frontendServer } = this.config;
    log.error('not an allowed location:', this.reload.origin());
    const isBack = Date.now() - Number(this.storage.get(LED_TO_FRONTEND, 'TAB')) < MINUTE; // on a slow line, the way back takes a while
    this.storage.set(LED_TO_FRONTEND, String(Date.now()), 'TAB');
    if (isBack || !this.storage.get(LED_TO_FRONTEND, 'TAB')) return log.error('staying, instead of going to', frontendServer);
    this.reload.replace(frontendServer + this.location.href.slice(this.reload.origin().length));
  }
}
