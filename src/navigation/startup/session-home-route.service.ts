/*
 * Decides by the kind of token which screen comes first. Visitors and holders of an edit token go
 * straight to their vendor, organisation menu or form. Everyone else waits for the boot lock, may
 * continue an onboarding, and otherwise passes through the first-run check, which leads to the
 * questions, the phone app offer or the normal home.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { AccountStorageService } from '@core/session/account-storage.service';
import { OrgAnonJwt, OrgEditJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { AccountService } from '@repositories/account/account.service';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { InitialNetworkMenuStateService } from '../menu/initial-network-menu-state.service';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { PhoneAppOfferService } from '../onboarding/phone-app-offer.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { VendorLibRouteService } from '../screens/vendor-lib-route.service';
import { OrgBaseNetworkMenuState } from '../states/network-menu-state';
import { BootLockService } from './boot-lock.service';

/** The account is known to have completed its first run. */
const FIRST_RUN_KEY = 'Mivora-first-run';

/** Opens the first screen for a user with a session. */
@Injectable({ providedIn: 'root' })
export class SessionHomeRouteService {
  private readonly bootLock = inject(BootLockService);
  private readonly login = inject(LoginService);
  private readonly storage = inject(AccountStorageService);
  private readonly accounts = inject(AccountService);
  private readonly networks = inject(InitialNetworkMenuStateService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly phoneApp = inject(PhoneAppOfferService);
  private readonly injector = inject(Injector);

  async goHome(): Promise<void> {
    const { jwt } = this.login;
    // This token and the next are handled before the boot lock, so they do not wait for it.
    if (jwt instanceof OrgAnonJwt)
      return jwt.orgVendorId ? this.vendors.gotoDetailWithGuessedRole(jwt.orgVendorId) : this.orgMenu.goto(jwt.orgId);
    if (jwt instanceof OrgEditJwt) {
      const { FormHomeLibRouteService } = await importWhenConnected(() => import('../screens/form-home-lib-route.service'));
      return this.injector.get(FormHomeLibRouteService).formInitialRoute(jwt.orgId, jwt.accountId);
    }
    await this.bootLock.lock;
    // When this is true, the onboarding goes on, and home must not be opened over it.
    if (await this.onboarding.goOn()) return;
    // A failed first-run check must not leave the user without a screen, so it falls back to home.
    await this.goHomeFirstRun().catch((error) => {
      log.error('first run:', error);
      return this.home.goHome();
    });
  }

  /** New users are asked their questions first. Others read of the phone app, at their first start in a phone's browser. */
  private async goHomeFirstRun(): Promise<void> {
    // Once the key is stored, later starts skip the wait for the account.
    if (!this.storage.get<boolean>(FIRST_RUN_KEY)) {
      const account = await this.accounts.accountSoon();
      if (!account) return this.home.goHome(); // checked again at the next start
      // The key stays unset here, so the account is looked up again at the next start, until its
      // first run is complete.
      if (!account.isFirstRunComplete) return this.gotoCurrentOrganization();
      this.storage.set(FIRST_RUN_KEY, true);
    }
    return this.phoneApp.isDue() ? this.onboarding.gotoPhoneApp() : this.home.goHome();
  }

  private async gotoCurrentOrganization(): Promise<void> {
    const network = await this.networks.networkMenu();
    // Covers the product, page, map and unconference menus too, as they extend this class. An
    // agency network does not, so it counts as no organisation even if its `orgId` is set.
    if (network instanceof OrgBaseNetworkMenuState) return this.onboarding.gotoStartOrganization(network.orgId);
    return this.onboarding.gotoStartNoOrganization();
  }
}
