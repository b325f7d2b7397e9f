import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import type { Call } from '@core/requests/call';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { AuthScope, type TokenClaims } from '@core/session/claims.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Day } from '@core/time/day.api';
import { DAY, MINUTE, SECOND } from '@core/time/time-units';
import { anonConfigApi } from '@repositories/anon-config/anon-config.api';
import { organizationApi, type OrganizationJson } from '@repositories/organization/organization.api';
import { filofaxApi } from '@repositories/filofax/filofax.api';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { throwError } from 'rxjs';
import { visitTo } from '../states/visit-to.testing';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { MenuFacade } from '../menu/menu.facade';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import { programScreens } from '../screens/program-lib-route.service';
import { ScreenService } from '../screens/screen.service';
import { vendorScreens } from '../screens/vendor-lib-route.service';
import { OrgAnonRegistrationService } from '../signin/org-anon-registration.service';
import { OrgRouteState } from '../states/route-states';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { OrgRouteGuardService } from './org-route-guard.service';

const tomorrow = Date.now() + DAY;
const closedUntilTomorrow = { general: tomorrow, early: [] };
const early = (pass: object) => ({ openingDate: { general: tomorrow, early: [{ day: Day.fromDate(new Date()).toJson(), ...pass }] } });

const participant = { accountId: 'a', profileId: 'a', scope: ['LOGIN'] };
const model = { profileId: 'a', mtime: 1, tickets: ['visitor', 'vip'], category: 'speaker' };
const noAnswer = {};
const visitor = { sub: 'anon', orgId: 'o', scope: ['ORG_ANON'], tickets: ['press'] };

/** `profile` is the answer to the read of the user's own. */
function setUp(
  organization: Partial<OrganizationJson> | string,
  claims: Partial<TokenClaims> = participant,
  profile: object = { success: true, model },
) {
  const answer = ({ url }: Call<object, object>) => {
    if (url === orgProfileApi.read.url && profile !== noAnswer) return { success: true, profileById: { a: profile } };
    if (url === filofaxApi.read.url) return { success: true, organizations: [], agencies: ['own'] };
    if (url === anonConfigApi.read.url) {
      const link = (anonConfigId: string, registrationOption: string) => ({
        success: true,
        model: { anonConfigId, mtime: 1, registrationOption },
      });
      return { success: true, orgAnonConfigById: { c: link('c', 'MIVORA'), closed: link('closed', 'NONE') } };
    }
    if (url !== organizationApi.read.url) return { success: false };
    const found =
      typeof organization === 'string'
        ? { success: false, reason: organization }
        : { success: true, model: { orgId: 'o', mtime: 1, ...organization } };
    return { success: true, organizationById: { o: found } };
  };
  const went = vi.fn();
  const leave = (name: string | symbol, orgId: string) => {
    expect(TestBed.inject(FailedReadsService).isLeaving()).toBe(true);
    went(name, orgId);
  };
  const closedDown = new Proxy({}, { get: (_, name) => (name === 'ngOnDestroy' ? undefined : (orgId: string) => leave(name, orgId)) });
  TestBed.configureTestingModule({
    providers: [
      ...provideStoreWith(answer),
      { provide: ClosedDownLibRouteService, useValue: closedDown },
      { provide: Location, useValue: { path: () => (went.mock.calls.length ? '/first' : '/closed') } },
      { provide: InitialOrgMenuRouteService, useValue: { goto: async () => went('first tab') } },
      {
        provide: OrgAnonRegistrationService,
        useValue: { handleRegistrationOption: async (id: OrgAnonConfigId, place: string) => went(`register ${id} for ${place}`) },
      },
      { provide: ScreenService, useValue: {} },
    ],
  });
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
  TestBed.inject(OrgRouteGuardService).watchForChanges();
  return { went, menu: TestBed.inject(MenuFacade) };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it.each<[string, Partial<OrganizationJson> | string, Partial<TokenClaims>, string | undefined]>([
  ['event that is open', {}, participant, undefined],
  ['event that is closed', { isDisabled: true }, participant, 'gotoOrgDisabled'],
  ['event of their own that is closed', { isDisabled: true, iAmAdmin: true }, participant, undefined],
  ['event for members', 'FORBIDDEN', participant, 'gotoOrgMembershipRequired'],
  ['event that does not exist', 'NOT_FOUND', participant, 'gotoOrgDisabled'],
  ['event that cannot be read', 'INTERNAL', participant, undefined],
  ['event that opens tomorrow', { openingDate: closedUntilTomorrow }, participant, 'gotoBlockOpeningDate'],
  ['event that has opened for their ticket', early({ ticket: 'vip' }), participant, undefined],
  ['event that has opened for their category', early({ category: 'speaker' }), participant, undefined],
  ['event that has opened for others', early({ ticket: 'press' }), participant, 'gotoBlockOpeningDate'],
  ['event that has opened for their kind of visitor', early({ ticket: 'press' }), visitor, undefined],
  ['event that has opened for other visitors', early({ ticket: 'vip' }), visitor, 'gotoBlockOpeningDate'],
])('whether somebody may stay in an %s', async (_, organization, claims, expected) => {
  const { went, menu } = setUp(organization, claims);
  menu.routeStateUpdated(visitTo(new OrgRouteState('list'), 'o'));
  await vi.advanceTimersByTimeAsync(SECOND);
  expect(went.mock.calls).toEqual(expected ? [[expected, 'o']] : []);
  expect(TestBed.inject(FailedReadsService).isLeaving()).toBe(false);
});

it.each<[string, Partial<OrganizationJson>, Partial<TokenClaims>, object, string | undefined]>([
  [
    'somebody who does not take part',
    { agencies: ['other'] },
    participant,
    { success: false, reason: 'NOT_FOUND' },
    'gotoOrgMembershipRequired',
  ],
  ['somebody whose profile is not read yet', {}, participant, noAnswer, undefined],
  ['an organiser without a profile', { iAmAdmin: true }, participant, { success: false, reason: 'NOT_FOUND' }, undefined],
  [
    'an admin of its agency who does not take part',
    { agencies: ['own'] },
    participant,
    { success: false, reason: 'NOT_FOUND' },
    'gotoOrgMembershipRequired',
  ],
  ['a visitor without an account', {}, visitor, { success: false, reason: 'FORBIDDEN' }, undefined],
])('whether %s may stay in a public event', async (_, organization, claims, profile, expected) => {
  const { went, menu } = setUp(organization, claims, profile);
  menu.routeStateUpdated(visitTo(new OrgRouteState('list'), 'o'));
  await vi.advanceTimersByTimeAsync(SECOND);
  expect(went.mock.calls).toEqual(expected ? [[expected, 'o']] : []);
});

it.each([
  ['the tab', visitTo(programScreens.list.desktop, 'o'), {}, ['first tab', 'register o-c for /closed']],
  ['the tab, whose registration has ended since', visitTo(programScreens.list.phone, 'o'), { configId: 'closed' }, ['first tab']],
  ['a session, to which other tabs lead too', visitTo(programScreens.detail.desktop, 'o', 'e'), {}, []],
  ['another tab', visitTo(vendorScreens.exhibitors.desktop, 'o'), {}, []],
])('whether a visitor may see %s, when the programme is closed to visitors', async (_, route, claims, expected) => {
  const menuConfig = { items: [{ ref: { orgMenu: 'LECTURES' }, isOrgAnonBlocked: true }] } as const;
  const { went, menu } = setUp({ menuConfig }, { ...visitor, configId: 'c', registrationOption: 'MIVORA', ...claims });
  menu.routeStateUpdated(route);
  await vi.advanceTimersByTimeAsync(SECOND);
  await vi.waitFor(() => expect(went.mock.calls.flat()).toEqual(expected)); // the registration loads when it is needed
});

it('does not turn anybody away while their tickets cannot be read', async () => {
  const { went, menu } = setUp(early({ ticket: 'vip' }), participant, noAnswer);
  menu.routeStateUpdated(visitTo(new OrgRouteState('list'), 'o'));
  await vi.advanceTimersByTimeAsync(SECOND);
  expect(went).not.toHaveBeenCalled();
});

it('lets those stay who may edit before the event opens, and everybody where the reason is shown', async () => {
  const { went, menu } = setUp({ openingDate: closedUntilTomorrow });
  for (const scope of [AuthScope.ORG_EDIT, AuthScope.NONE]) {
    menu.routeStateUpdated(visitTo(new OrgRouteState('form', { sufficientScope: [scope] }), 'o'));
    await vi.advanceTimersByTimeAsync(SECOND);
  }
  expect(went).not.toHaveBeenCalled();
});

it('tells whoever stays at a half-filled form why, and leads them on once it is closed', async () => {
  const { went, menu } = setUp({ isDisabled: true });
  const told = vi.spyOn(TestBed.inject(ToastService), 'simple').mockResolvedValue({ dismissedByAction: false });
  const form = document.body.appendChild(document.createElement('form'));
  form.innerHTML = '<input class="ng-dirty">';
  menu.routeStateUpdated(visitTo(new OrgRouteState('form'), 'o'));
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect([went.mock.calls.length, told.mock.calls.length]).toEqual([1, 1]);
  form.remove();
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect([went.mock.calls.length, told.mock.calls.length]).toEqual([2, 1]);
});

it('guards the next screen after an error', async () => {
  const { went, menu } = setUp({ isDisabled: true });
  const list = new OrgRouteState('list');
  vi.spyOn(TestBed.inject(OrgAccessPermissionsService), 'permissions').mockReturnValueOnce(() => throwError(() => new Error('broken')));
  menu.routeStateUpdated(visitTo(list, 'o'));
  menu.routeStateUpdated(visitTo(list, 'o'));
  await vi.advanceTimersByTimeAsync(SECOND);
  expect(went).toHaveBeenCalledWith('gotoOrgDisabled', 'o');
});
