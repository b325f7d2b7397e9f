/*
 * Checks which first screen InitialRouteService chooses for different tokens, accounts and
 * devices. Each start builds a new injector, stores a token if there is one, and lets the real
 * service run; stubs of the route services write their name and arguments to `way` instead of
 * navigating. With somebody logged in, the route waits for BootLockService, so a test has to
 * finish the bootstrap before it awaits the result. Local storage is cleared before each test but
 * not between two starts in the same test.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { OrgVendorId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import type { TokenClaims } from '@core/session/claims.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { AccountService } from '@repositories/account/account.service';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { LogoutHomeRouteService } from '../guards/logout-home-route.service';
import { InitialNetworkMenuStateService } from '../menu/initial-network-menu-state.service';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { PhoneAppOfferService } from '../onboarding/phone-app-offer.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { FormHomeLibRouteService } from '../screens/form-home-lib-route.service';
import { VendorLibRouteService } from '../screens/vendor-lib-route.service';
import { EmptyNetworkMenuState, OrgNetworkMenuState } from '../states/network-menu-state';
import { BootLockService } from './boot-lock.service';
import { InitialRouteService } from './initial-route.service';

const ada = { accountId: 'ada', profileId: 'p', scope: ['LOGIN'] };
const appleStoreUrl = 'https://apple.test';
/**
 * Has no account, only an event in the token itself. The rows spread it to add a `vendorId`, which
 * changes the target from the event to the exhibitor.
 */
const anon = { sub: 'anon', orgId: 'expo', scope: ['ORG_ANON'] };

interface Start {
  readonly claims?: Partial<TokenClaims>;
  /**
   * Has three cases: true, false, and undefined for an account that cannot be read, which leads
   * home like a completed first run.
   */
  readonly isFirstRunComplete?: boolean;
  /**
   * The event in the network menu, not the one in the token.
   */
  readonly orgId?: string;
  readonly isPhone?: boolean;
  readonly isNativeShell?: boolean;
  /**
   * Empty unless given, which means there is no app to offer. The parameter hides the constant of
   * the same name inside `start`.
   */
  readonly appleStoreUrl?: string;
}

describe('InitialRouteService', () => {
  let way: unknown[];

  /** Loads the page anew. */
  function start({ claims, isFirstRunComplete, orgId, isPhone = false, isNativeShell = false, appleStoreUrl = '' }: Start): Promise<void> {
    // A second start in one test must not add to the way of the first.
    way = [];
    // Makes a stub that records its name followed by its arguments in one flat list: `go('form')`
    // called with "expo" and "ada" leaves ['form', 'expo', 'ada'].
    const go =
      (name: string) =>
      (...args: unknown[]) =>
        Promise.resolve(void way.push(name, ...args));
    const network = orgId ? new OrgNetworkMenuState(orgId, OrgMenuState.HOME) : new EmptyNetworkMenuState(false);
    const account = isFirstRunComplete === undefined ? undefined : { isFirstRunComplete };
    // The reset allows a second start in the same test, with new instances of all services, as
    // after a reload.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: APP_CONFIG, useValue: { isNativeShell, appleStoreUrl, googleStoreUrl: 'https://google.test' } },
        { provide: DeviceDetectService, useValue: { isIOS: isPhone, isAndroid: false } },
        { provide: AccountService, useValue: { accountSoon: () => Promise.resolve(account) } },
        { provide: InitialNetworkMenuStateService, useValue: { networkMenu: () => Promise.resolve(network) } },
        { provide: LoginDependentHomeRouteService, useValue: { goHome: go('home') } },
        { provide: LogoutHomeRouteService, useValue: { goLogoutHome: go('logged out') } },
        { provide: InitialOrgMenuRouteService, useValue: { goto: go('event') } },
        { provide: VendorLibRouteService, useValue: { gotoDetailWithGuessedRole: go('exhibitor') } },
        { provide: FormHomeLibRouteService, useValue: { formInitialRoute: go('form') } },
        {
          provide: OnboardLibRouteService,
          useValue: {
            goOn: async () => false,
            gotoStartOrganization: go('join'),
            gotoStartNoOrganization: go('first steps'),
            gotoPhoneApp: go('phone app'),
          },
        },
      ],
    });
    // The token has to be there before the route is chosen. Without claims nothing is set, and the
    // way leads to the logged-out home.
    if (claims) TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
    return TestBed.inject(InitialRouteService).go();
  }

  async function startAndBoot(options: Start): Promise<unknown[]> {
    // Not awaited yet: with somebody logged in it would not resolve before the bootstrap is
    // finished. The call has already configured the new injector by the time it returns, so the
    // next line gets the lock that this start uses.
    const done = start(options);
    TestBed.inject(BootLockService).finishBootstrap();
    await done;
    return way;
  }

  beforeEach(() => {
    localStorage.clear();
    for (const level of ['debug', 'error'] as const) vi.spyOn(log, level).mockReturnValue();
  });
  afterEach(() => vi.restoreAllMocks());

  // `to` is the whole expected way, so a second navigation would fail the test as well. The row
  // with the edit link has no LOGIN scope: it gets past the logged-out home by ORG_EDIT alone. The
  // phone app row differs from the offer test below only in `isNativeShell`, and leads home.
  it.each<{ who: string; to: unknown[] } & Start>([
    { who: 'nobody', to: ['logged out'] },
    { who: 'a visitor of an event', claims: anon, to: ['event', 'expo'] },
    { who: 'a visitor of an exhibitor', claims: { ...anon, vendorId: 'acme' }, to: ['exhibitor', OrgVendorId.make('expo', 'acme')] },
    {
      who: 'somebody with an edit link',
      claims: { ...ada, sub: 'edit', orgId: 'expo', scope: ['ORG_EDIT'] },
      to: ['form', 'expo', 'ada'],
    },
    { who: 'a user', claims: ada, isFirstRunComplete: true, to: ['home'] },
    { who: 'a user whose account cannot be read', claims: ada, to: ['home'] },
    { who: 'a new user with an event', claims: ada, isFirstRunComplete: false, orgId: 'expo', to: ['join', 'expo'] },
    { who: 'a new user', claims: ada, isFirstRunComplete: false, to: ['first steps'] },
    {
      who: 'a user of the phone app',
      claims: ada,
      isFirstRunComplete: true,
      isPhone: true,
      isNativeShell: true,
      appleStoreUrl,
      to: ['home'],
    },
    { who: 'a user of an iPhone without an app to offer', claims: ada, isFirstRunComplete: true, isPhone: true, to: ['home'] },
  ])('leads $who to $to', async ({ to, ...options }) => {
    expect(await startAndBoot(options)).toEqual(to);
  });

  it('offers the app once in the browser of a phone', async () => {
    const options = { claims: ada, isFirstRunComplete: true, isPhone: true, appleStoreUrl };
    expect(await startAndBoot(options)).toEqual(['phone app']);
    // Called on the injector of the first start, which the second one throws away: the mark has to
    // outlive it for the way to change from the offer to home.
    TestBed.inject(PhoneAppOfferService).markAsShown();
    expect(await startAndBoot(options)).toEqual(['home']);
  });

  it('waits for the bootstrap when somebody is logged in', async () => {
    const done = start({ claims: ada, isFirstRunComplete: true });
    // Gives pending promises a turn, so that a route that does not wait could show up in `way`.
    await new Promise((resolve) => setTimeout(resolve));
    expect(way).toEqual([]);
    TestBed.inject(BootLockService).finishBootstrap();
    await done;
    expect(way).toEqual(['home']);
  });
});
