/*
 * Checks which network a user starts in, with the services running on a fake backend. `setUp`
 * turns a case into the backend's answers, a login and a stored event, and `name` reduces the
 * resulting state to one id to compare. The table covers the order of preference; the tests after
 * it change the login, the answers or a spy once `setUp` has run. That works because answers are
 * computed at each request, from sets that a test can still alter.
 */
import { TestBed } from '@angular/core/testing';
import type { Call } from '@core/requests/call';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { DAY, MINUTE } from '@core/time/time-units';
import { accountApi } from '@repositories/account/account.api';
import { filofaxApi } from '@repositories/filofax/filofax.api';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { organizationApi } from '@repositories/organization/organization.api';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrganizationService } from '@repositories/organization/organization.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { filter, firstValueFrom, map } from 'rxjs';
import type { NetworkMenuState } from '../states/network-menu-state';
import { CurrentOrgStorageService } from './current-org-storage.service';
import { InitialNetworkMenuStateService } from './initial-network-menu-state.service';

/**
 * Negative numbers lie in the future: `daysAgo(-1)` is this time tomorrow.
 */
const daysAgo = (days: number) => Date.now() - days * DAY;
/**
 * Each event takes two days. `lasting(1)` began yesterday and ends tomorrow, so it is under way;
 * `lasting(30)` ended 28 days ago.
 */
const lasting = (start: number) => ({ occurs: [{ start: daysAgo(start), end: daysAgo(start - 2) }] });
/** When the events take place that have dates. */
const dates: Readonly<Record<string, object>> = {
  lastYear: lasting(365),
  lastMonth: lasting(30),
  running: lasting(1),
  nextMonth: lasting(-30),
  nextYear: lasting(-365),
};
/** Events that let nobody in. */
const shut: Readonly<Record<string, object>> = { disabled: { isDisabled: true }, unopened: { openingDate: { general: daysAgo(-1) } } };

interface Case {
  /** The event stored on this device, and when it was last used. */
  readonly stored?: readonly [orgId: string, mtime: number];
  /**
   * Merged into the account's answer. The default `orgTime` of 0 is far more than 180 days ago, so
   * the account's last events don't count unless a case sets a newer time.
   */
  readonly account?: object;
  readonly organizations?: readonly string[];
  readonly agencies?: readonly string[];
  /**
   * Used by the table's test as the argument of `networkMenu`; `setUp` ignores it.
   */
  readonly given?: string;
  /**
   * URLs whose requests fail for as long as they are in the set, so a test can end the outage by
   * clearing it.
   */
  readonly unanswered?: ReadonlySet<string>;
  /** Events that do not exist. */
  readonly gone?: ReadonlySet<string>;
}

function setUp({ stored, account = { orgTime: 0 }, organizations = [], agencies = [], unanswered, gone = new Set(['deleted']) }: Case) {
  const answer = ({ url }: Call<object, object>, request: object) => {
    if (unanswered?.has(url)) return { success: false };
    if (url === accountApi.read.url) return { success: true, accountId: 'a', ...account };
    if (url === filofaxApi.read.url) return { success: true, organizations, agencies };
    if (url === orgProfileApi.read.url) {
      const { orgId, profileIdList } = request as { orgId: string; profileIdList: [string] };
      const [profileId] = profileIdList;
      const profile = { success: true, model: { profileId, mtime: 1, tickets: [] } };
      // Only the profile of 'foreign' is refused while the event itself stays readable, so it can
      // be ruled out by the lack of membership alone.
      return { success: true, profileById: { [profileId]: orgId === 'foreign' ? { success: false, reason: 'FORBIDDEN' } : profile } };
    }
    if (url !== organizationApi.read.url) return { success: false };
    const { orgIdList } = request as { orgIdList: string[] };
    const read = (orgId: string) => {
      if (gone.has(orgId)) return { success: false, reason: 'NOT_FOUND' };
      if (orgId === 'malformed') return { success: false, reason: 'BAD_REQUEST' };
      if (orgId === 'refused') return { success: false, reason: 'FORBIDDEN' };
      // Each event belongs to an agency with its own id, which lets a test admit a single event by
      // choosing the edition's agency. Ids without an entry in `dates` or `shut` spread undefined,
      // which adds nothing.
      return { success: true, model: { orgId, mtime: 1, isLecturesEnabled: true, agencies: [orgId], ...dates[orgId], ...shut[orgId] } };
    };
    return { success: true, organizationById: Object.fromEntries(orgIdList.map((orgId) => [orgId, read(orgId)])) };
  };
  TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  localStorage.clear();
  // Has to come before `saveOrgId`, because the stored event is kept per account: saved under
  // another login, it would not be found for account 'a'.
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'a', profileId: 'a', scope: ['LOGIN'] }));
  if (stored) {
    // Applies to one call only, the one with which `saveOrgId` stamps the entry. Afterwards the
    // clock is real again, so an entry of 8 days ago is really outside the limit of 7.
    vi.spyOn(Date, 'now').mockReturnValueOnce(stored[1]);
    TestBed.inject(CurrentOrgStorageService).saveOrgId(stored[0]);
  }
  return TestBed.inject(InitialNetworkMenuStateService);
}

const name = (menu: NetworkMenuState) => ('orgId' in menu && menu.orgId) || ('agencyId' in menu && menu.agencyId) || 'none';

const account = { orgTime: daysAgo(1), lastSwitchedOrgId: 'switched', lastJoinedOrgId: 'joined' };
// Ages lie on either side of the limits: 6 and 8 days around the 7 for this device, 1 and 200
// around the 180 for the account. Where dates decide, 'own' has none and is listed first, so the
// expected event wins by sorting and not by its position.
it.each<[string, Case, string]>([
  ['the given one', { given: 'given', stored: ['stored', daysAgo(1)] }, 'given'],
  ['that of this device', { stored: ['stored', daysAgo(6)], account }, 'stored'],
  ['that of the account, when this device has not been used for a week', { stored: ['stored', daysAgo(8)], account }, 'switched'],
  ['the one joined last', { account: { ...account, lastSwitchedOrgId: null } }, 'joined'],
  ['another one, when the last is half a year old', { account: { ...account, orgTime: daysAgo(200) }, organizations: ['own'] }, 'own'],
  [
    'the first that still exists and can be read',
    {
      stored: ['deleted', daysAgo(1)],
      account: { ...account, lastSwitchedOrgId: 'refused', lastJoinedOrgId: 'deleted' },
      organizations: ['refused', 'malformed', 'own'],
    },
    'own',
  ],
  ['one that the user takes part in', { stored: ['foreign', daysAgo(1)], organizations: ['own'] }, 'own'],
  ['the given one, also if it is shut', { given: 'unopened', organizations: ['own'] }, 'unopened'],
  [
    'one that is open',
    {
      stored: ['unopened', daysAgo(1)],
      account: { ...account, lastSwitchedOrgId: 'disabled', lastJoinedOrgId: null },
      organizations: ['own'],
    },
    'own',
  ],
  ['the last one, when all are shut', { stored: ['unopened', daysAgo(1)], organizations: ['disabled', 'unopened'] }, 'unopened'],
  ['the running one', { organizations: ['own', 'lastMonth', 'nextMonth', 'running'] }, 'running'],
  ['the next one', { organizations: ['own', 'lastMonth', 'nextYear', 'nextMonth'] }, 'nextMonth'],
  ['the latest one', { organizations: ['own', 'lastYear', 'lastMonth'] }, 'lastMonth'],
  ['an agency, when there is no event', { stored: ['deleted', daysAgo(1)], agencies: ['agency'] }, 'agency'],
  ['none', {}, 'none'],
])('starts in %s', async (_, given, expected) => {
  expect(name(await setUp(given).networkMenu(given.given))).toBe(expected);
});

it('leaves out an event that the device remembers, when the backend says only later that it is gone', async () => {
  const gone = new Set<string>();
  const initial = setUp({ stored: ['closing', daysAgo(1)], organizations: ['own'], gone });
  const event = TestBed.inject(OrganizationService).organizationModel('closing', true);
  // The event must be in the store before it disappears; otherwise the first read would already
  // report it as gone.
  await firstValueFrom(event.pipe(filter((it) => !!it)));
  gone.add('closing');
  TestBed.inject(OrganizationService).reload(['closing']);
  // Holds the profile back until the event is no longer normal. By then the remembered event has
  // been picked up as readable, so what rejects it is the later check of the access reason.
  const profileAfterwards = event.pipe(
    filter((it) => !it?.isNormal()),
    map(() => ({}) as OrgProfileModel),
  );
  vi.spyOn(TestBed.inject(OrgProfileService), 'ownProfileModelIf').mockReturnValue(profileAfterwards);
  expect(name(await initial.networkMenu())).toBe('own');
});

it('starts only in events of this edition of the app', async () => {
  const initial = setUp({ stored: ['stored', daysAgo(1)], account, organizations: ['running', 'own'] });
  // Only 'own' has this agency. The stored event, the account's events and even the running one
  // are passed over.
  vi.spyOn(TestBed.inject(WhitelabelConfigService), 'agencyId', 'get').mockReturnValue('own');
  expect(name(await initial.networkMenu())).toBe('own');
});

// Both open the same event, whose chosen first tab is blocked for visitors. The participant gets
// that tab, while the visitor's search skips it and ends at the next open one, the sponsors.
it.each([
  ['a participant', { accountId: 'a', profileId: 'a', scope: ['LOGIN'] }, 'LECTURES'],
  ['a visitor', { sub: 'anon', orgId: 'expo', scope: ['ORG_ANON'], registrationOption: 'MIVORA' }, 'SPONSORS'],
] as const)('opens an event for %s with a tab that is not closed to them', async (_, claims, tab) => {
  const initial = setUp({});
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
  const menuConfig = { initial: { orgMenu: 'LECTURES' }, items: [{ ref: { orgMenu: 'LECTURES' }, isOrgAnonBlocked: true }] } as const;
  const event = { orgId: 'expo', mtime: 1, isLecturesEnabled: true, isSponsorEnabled: true, menuConfig };
  // Goes straight into the store, since the events of the fake backend have no `menuConfig`.
  TestBed.inject(OrganizationService).put('', [event], {});
  expect((await initial.orgNetworkMenu('expo'))?.orgMenu).toBe(OrgMenuState.fromJson(tab));
});

it('forgets the event of another account that has used this device', async () => {
  const initial = setUp({ stored: ['stored', daysAgo(1)], organizations: ['own'] });
  // The backend would still deliver 'stored', so 'own' can only win if the entry of account 'a' is
  // not read for account 'b'.
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'b', profileId: 'b', scope: ['LOGIN'] }));
  expect(name(await initial.networkMenu())).toBe('own');
});

// In the first two cases 'old' is what a service that gave up waiting would fall back to.
it.each<[string, Case, string, string]>([
  ['the event', { stored: ['stored', daysAgo(1)], organizations: ['old'] }, organizationApi.read.url, 'stored'],
  ['the account', { account, organizations: ['old'] }, accountApi.read.url, 'switched'],
  ['the address book', { organizations: ['own'] }, filofaxApi.read.url, 'own'],
])('waits while %s gets no answer, and then starts where it would have', async (_, given, url, expected) => {
  // Set before the services are created, so that the timers of their retries are fake too.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const unanswered = new Set([url]);
  const chosen = vi.fn();
  // Not awaited: the promise stays pending until the clock is moved on below.
  void setUp({ ...given, unanswered })
    .networkMenu()
    .then((menu) => chosen(name(menu)));
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect(chosen).not.toHaveBeenCalled();
  unanswered.clear();
  // Retries run on timers, so clearing the set is not enough; time has to pass before the next
  // request gets its answer.
  await vi.advanceTimersByTimeAsync(2 * MINUTE);
  expect(chosen).toHaveBeenCalledWith(expected);
});
