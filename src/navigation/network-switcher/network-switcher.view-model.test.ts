/*
 * Runs the view model against a store with canned answers, while the menu, the dialog and the
 * switching are stubs. `start` builds a fresh setup for each test, subscribes to the view and
 * returns helpers that read its latest value. The tests wait for the lists to load, send events
 * through `handle`, and check the groups or the calls to the stubs.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { HOUR } from '@core/time/time-units';
import { agencyApi } from '@repositories/agency/agency.api';
import { type FilofaxChange, filofaxApi } from '@repositories/filofax/filofax.api';
import { organizationApi, type OrganizationJson } from '@repositories/organization/organization.api';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import { MenuService } from '../menu/menu.service';
import { NetworkSwitchService } from '../menu/network-switch.service';
import { ACCESS_DIALOG } from '../signin/access-dialog';
import { type Network, type NetworkKind, type NetworkSwitcherView, NetworkSwitcherViewModel } from './network-switcher.view-model';

/** Periods of two hours, each starting the given number of hours from now. */
const at = (...hours: number[]) => hours.map((it) => ({ start: Date.now() + it * HOUR, end: Date.now() + (it + 2) * HOUR }));
/**
 * Listed in a mixed order, so that the expected groups can only come from sorting. `pause` has
 * periods from -20 to -18 and from 20 to 22 hours: now lies between them, and it still counts as
 * ongoing.
 */
const events: Readonly<Record<string, Partial<OrganizationJson>>> = {
  later: { occurs: at(40) },
  community: {},
  closed: { isDisabled: true, occurs: at(-1) },
  soon: { occurs: at(20, 50) },
  closedCommunity: { isDisabled: true },
  pause: { occurs: at(-20, 20) }, // between its days
  longAgo: { occurs: at(-80) },
  now: { occurs: at(-1), name: 'Zoë Straße' },
  recent: { occurs: at(-30) },
};
const agencies = ['townway', 'quayside'];

/**
 * Answers false unless a test overrides it, so requests succeed by default.
 */
const isRefused = vi.fn(() => false);
const switcher = { switchToOrg: vi.fn(), switchToAgency: vi.fn() };
/**
 * Shared by the tests, but only the switching test closes the dialog, so its count of two needs no
 * reset.
 */
const close = vi.fn();

function start(...kinds: NetworkKind[]) {
  // The name defaults to the id. What `model` returns is spread last and wins, which is how `now`
  // gets the name 'Zoë Straße'.
  const byId = (ids: readonly string[], model: (id: string) => object) =>
    Object.fromEntries(ids.map((id) => [id, { success: true, model: { mtime: 1, name: id, ...model(id) } }]));
  // Lives inside `start`, so pins changed by one test do not reach the next.
  let pinnedOrganizations: readonly string[] = ['now'];
  const answers: Readonly<Record<string, (request: never) => object>> = {
    [filofaxApi.read.url]: () => ({ organizations: Object.keys(events), agencies, events: [], groups: [], pinnedOrganizations }),
    [filofaxApi.update.url]: ({ organizations }: FilofaxChange) => {
      // The tests pin events and no agencies, so `organizations` is present here. After the
      // change, the answer is the whole address book again, as for a read.
      const { add = [], remove = [] } = organizations!;
      pinnedOrganizations = [...pinnedOrganizations, ...add].filter((id) => !remove.includes(id));
      return answers[filofaxApi.read.url]!({} as never);
    },
    [organizationApi.read.url]: ({ orgIdList }: { orgIdList: string[] }) => ({
      organizationById: byId(orgIdList, (orgId) => ({ orgId, ...events[orgId] })),
    }),
    [agencyApi.read.url]: ({ agencyIdList }: { agencyIdList: string[] }) => ({
      agencyById: byId(agencyIdList, (agencyId) => ({ agencyId })),
    }),
  };
  TestBed.configureTestingModule({
    providers: [
      NetworkSwitcherViewModel,
      provideStoreWith(({ url }, request) => (isRefused() ? { success: false } : { success: true, ...answers[url]!(request as never) })),
      { provide: DialogRef, useValue: { close } },
      { provide: MenuService, useValue: { orgId: of('soon'), agencyId: of(undefined) } },
      { provide: NetworkSwitchService, useValue: switcher },
      { provide: ACCESS_DIALOG, useValue: {} },
    ],
  });
  const viewModel = TestBed.inject(NetworkSwitcherViewModel);
  viewModel.params.set({ kinds });
  let view!: NetworkSwitcherView;
  viewModel.view.subscribe((it) => (view = it));
  return {
    viewModel,
    // The view starts out as loading, so a test that skips this wait would see no groups.
    loaded: () => vi.waitFor(() => expect(view.isLoading).toBe(false)),
    groups: () => view.groups.map(({ title, networks }) => [title, ...networks.map(({ id }) => id)]),
    // Looks in the latest view, so `isPinned` is current at each call. That matters for toggling,
    // where it decides between adding and removing. An id that is not listed gives undefined,
    // despite the cast.
    network: (id: string) => view.groups.flatMap(({ networks }) => networks).find((it) => it.id === id) as Network,
  };
}

it('lists agencies, and events by when they happen, with pinned ones first', async () => {
  const { loaded, groups, network } = start('AGENCY', 'ORG');
  await loaded();
  // By start alone `pause` (-20) would precede `now` (-1); the pin reverses them. Past and closed
  // events run backwards: `recent` (-30) before `longAgo` (-80), and `closedCommunity` last,
  // because without dates it sorts as 0.
  expect(groups()).toEqual([
    ['Agencies', 'townway', 'quayside'],
    ['Ongoing events', 'now', 'pause'],
    ['Communities', 'community'],
    ['Upcoming events', 'soon', 'later'],
    ['Past events', 'recent', 'longAgo'],
    ['Closed events', 'closed', 'closedCommunity'],
  ]);
  expect([network('soon').isSelected, network('now').isSelected]).toEqual([true, false]);
});

it('finds networks by their name', async () => {
  const { loaded, groups, viewModel } = start('ORG');
  await loaded();
  // The leading space, the missing diaeresis and "ss" for "ß" must not prevent the match. Groups
  // left without a network disappear.
  viewModel.handle({ type: 'SEARCH', query: ' zoe strasse' });
  expect(groups()).toEqual([['Ongoing events', 'now']]);
});

it('pins, takes pins away, and says when that fails', async () => {
  const { loaded, network, viewModel } = start('ORG');
  await loaded();
  const toggle = (id: string) => viewModel.handle({ type: 'TOGGLE_PIN', network: network(id) });
  toggle('soon');
  toggle('now');
  // Read without waiting, so the view has to follow both changes right away.
  expect([network('soon').isPinned, network('now').isPinned]).toEqual([true, false]);

  const showErrorPopup = vi.spyOn(TestBed.inject(ErrorNotificationService), 'showErrorPopup').mockReturnValue(Promise.resolve());
  // Refuses just the next request, which is the removal of the pin from 'soon'; the event
  // therefore stays pinned.
  isRefused.mockReturnValueOnce(true);
  toggle('soon');
  expect(network('soon').isPinned).toBe(true);
  await vi.waitFor(() => expect(showErrorPopup).toHaveBeenCalledOnce());
});

it('switches, to an agency beside the event that the user comes from', async () => {
  const { loaded, network, viewModel } = start('AGENCY', 'ORG');
  await loaded();
  viewModel.handle({ type: 'SWITCH', network: network('now') });
  viewModel.handle({ type: 'SWITCH', network: network('townway') });
  // The stubbed menu stays at 'soon' even after the switch to 'now', so 'soon' goes along with the
  // agency. This call needs a wait because the current event is first read from a stream.
  await vi.waitFor(() => expect(switcher.switchToAgency).toHaveBeenCalledWith('townway', 'soon'));
  expect(switcher.switchToOrg).toHaveBeenCalledWith('now');
  expect(close).toHaveBeenCalledTimes(2);
});
