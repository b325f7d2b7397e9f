/*
 * Checks the view model without its component: which dates it shows for a closed event, and that
 * it enters the event once access is granted. `setUp` puts stubs in place of the services around
 * it and returns the view model with the subject that controls the access.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { CurrentNetworkService } from '@navigation/menu/current-network.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import { closedDownScreens } from '@navigation/screens/closed-down-lib-route.service';
import { LoginCodeLibRouteService } from '@navigation/screens/login-code-lib-route.service';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { OrgSelectLibRouteService } from '@navigation/screens/org-select-lib-route.service';
import { type OrgAccessPermissions, OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { BehaviorSubject, firstValueFrom, of, switchMap } from 'rxjs';
import { ClosedDownViewModel } from './closed-down.view-model';
import { OwnExhibitorService } from './own-exhibitor.service';

/**
 * Shared by all tests and therefore cleared before each one, as the last test counts the calls.
 */
const goto = vi.fn();
const simple = vi.fn();

beforeEach(() => void vi.clearAllMocks());

function setUp(reason: OrgAccessPermissions['reason'], event?: Partial<OrganizationJson>) {
  // Starts closed for the given reason. A test opens the event by sending a further value.
  const access = new BehaviorSubject<Partial<OrgAccessPermissions>>({ isVisible: false, reason });
  // `openOnce` completes without a value, so no exhibitor's page is opened here.
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      ClosedDownViewModel,
      provideScreen(closedDownScreens.disabled, { orgId: 'expo' }),
      { provide: OrgAccessPermissionsService, useValue: { permissions: () => switchMap(() => access) } },
      { provide: OwnExhibitorService, useValue: { openOnce: () => of() } },
      { provide: LoginDependentHomeRouteService, useValue: {} },
      { provide: CurrentNetworkService, useValue: { network: of(undefined) } },
      { provide: InitialOrgMenuRouteService, useValue: { goto } },
      { provide: OrgSelectLibRouteService, useValue: {} },
      { provide: OnboardLibRouteService, useValue: {} },
      { provide: LoginCodeLibRouteService, useValue: {} },
      { provide: ToastService, useValue: { simple } },
    ],
  });
  // Has to follow the configuration, which can no longer be changed once something has been
  // injected.
  if (event) TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, ...event }], {});
  return { viewModel: TestBed.inject(ClosedDownViewModel), access };
}

// Months count from 0, so 2 is March and 6 is July. The first event ends at midnight as 13 March
// begins, which makes 12 March its last day. In the second, the 12th and 13th join to a range and
// the 20th stands alone.
it.each([
  ['is over', [{ start: Date.UTC(2026, 2, 10, 9), end: Date.UTC(2026, 2, 13) }], 'Ended on 12 Mar 2026'],
  [
    'is still to come, with a gap',
    [12, 13, 20].map((day) => ({ start: Date.UTC(2026, 6, day, 9), end: Date.UTC(2026, 6, day, 18) })),
    '12–13 Jul 2026, 20 Jul 2026',
  ],
  ['has no dates yet', [], 'Please check back later'],
])('says when a closed event %s', async (_, occurs, dates) => {
  const { viewModel } = setUp('DISABLED', { timezone: 'UTC', occurs });
  expect(await firstValueFrom(viewModel.view)).toMatchObject({ title: 'This network has been disabled', event: { dates } });
});

it('does not ask those to come back later who do not take part', async () => {
  const { viewModel } = setUp('MEMBERSHIP_REQUIRED', { occurs: [] });
  expect((await firstValueFrom(viewModel.view)).event).toMatchObject({ dates: undefined });
});

// The number is that of the expected toasts: those who were not among the participants get none.
it.each([
  ['DISABLED', 1],
  ['MEMBERSHIP_REQUIRED', 0],
] as const)('lets the user in once the event is no longer closed for the reason %s', (reason, toasts) => {
  const { access } = setUp(reason);
  // The first value is a closed access and must not lead anywhere.
  expect(goto).not.toHaveBeenCalled();
  access.next({ isVisible: true });
  // A repeated value must not enter the event a second time.
  access.next({ isVisible: true });
  expect(goto).toHaveBeenCalledExactlyOnceWith('expo');
  expect(simple).toHaveBeenCalledTimes(toasts);
});
