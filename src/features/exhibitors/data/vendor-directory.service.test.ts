import { TestBed } from '@angular/core/testing';
import { OrgCraftId } from '@core/ids/org-ids';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { HistoryService } from '@navigation/history/history.service';
import { MenuFacade } from '@navigation/menu/menu.facade';
import { type NetworkMenuState, OrgNetworkMenuState } from '@navigation/states/network-menu-state';
import { favoriteApi, noFavorites } from '@repositories/favorite/favorite.api';
import { markConfigApi } from '@repositories/mark-config/mark-config.api';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrganizationService } from '@repositories/organization/organization.service';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { VendorRole } from '@repositories/organization/vendor-role';
import { searchApi } from '@repositories/search/search.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { BehaviorSubject, type Subscription } from 'rxjs';
import { VendorDirectoryService, type VendorQuery } from './vendor-directory.service';

const { EXHIBITOR, SPONSOR, NETWORKING_TABLE } = VendorRole;
const crafts = CraftSelection.makeEmpty().withUpdated(OrgCraftId.make('expo', EXHIBITOR, 'business'), ['maker']);
const vendors = [
  { vendorId: 'lanternway', name: 'Lanternway', vendor: 'standard' },
  { vendorId: 'quayline', name: 'Quayline', sponsor: 'gold' },
  { vendorId: 'halvoro', name: 'Halvoro', vendor: 'premium' },
  { vendorId: 'nightshift', name: 'Night shift table', hasVipSpot: true },
].map((it) => ({ ...it, mtime: 1, quota: {} }));

describe('The lists of exhibitors', () => {
  let asked: object[];
  let network: BehaviorSubject<NetworkMenuState>;
  let history: { hasReturned: boolean };
  let screen: Subscription | undefined;
  let shown: readonly string[];

  const tab = (orgMenu: OrgMenuState, orgId = 'expo') => new OrgNetworkMenuState(orgId, orgMenu);
  const list = (role: VendorRole) => TestBed.inject(VendorDirectoryService).of('expo', role);

  function open(role: VendorRole, event = {}): ReturnType<typeof list> {
    TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, ...event }], {});
    const directory = list(role);
    screen = directory.searchResults.subscribe(({ array }) => (shown = array.map(({ vendor }) => vendor.name)));
    return directory;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    [asked, network] = [[], new BehaviorSubject<NetworkMenuState>(tab(OrgMenuState.VENDORS))];
    history = { hasReturned: false };
    const replies: Record<string, (request: object) => object> = {
      [searchApi.vendors.url]: (request) => {
        asked.push(request);
        return { results: vendors.map((it) => ({ ...it, score: 1 })), more: false };
      },
      [vendorApi.read.url]: () => ({ vendorById: Object.fromEntries(vendors.map((it) => [it.vendorId, { success: true, model: it }])) }),
      [favoriteApi.read.url]: () => ({ ...noFavorites, vendors: vendors.map(({ vendorId }) => vendorId) }),
      [markConfigApi.read.url]: () => ({ markConfig: { orgId: 'expo', mtime: 1, labels: { bikes: 'Cargo bikes', lifts: 'Lifts' } } }),
    };
    const answer = ({ url }: { readonly url: string }, request: object) => {
      const reply = replies[url]?.(request);
      return { success: !!reply, ...reply };
    };
    TestBed.configureTestingModule({
      providers: [provideStoreWith(answer), { provide: HistoryService, useValue: history }, { provide: MenuFacade, useValue: { network } }],
    });
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'me', profileId: 'me', scope: ['LOGIN'] }));
  });

  afterEach(() => {
    screen?.unsubscribe();
    vi.useRealTimers();
    localStorage.clear();
  });

  it.each<[Partial<VendorQuery>, object]>([
    [{}, { text: '', marks: [], optionalMarks: [], countries: [], initial: 'ALL' }],
    [{ text: ' cargo ' }, { text: 'cargo', optionalMarks: ['bikes'] }],
    [
      { mark: 'lifts', countries: ['NO'], exhibitors: ['premium'], subjects: ['energy'] },
      { marks: ['lifts'], countries: ['NO'], exhibitors: ['premium'], subjects: ['energy'] },
    ],
    [{ crafts }, { crafts: [{ vendorRoleId: EXHIBITOR, craftConfigId: 'business', crafts: ['maker'] }] }],
  ])('ask for %j', async (changes, request) => {
    open(EXHIBITOR).narrow(changes);
    await vi.advanceTimersByTimeAsync(2000);
    expect(asked.at(-1)).toMatchObject({ orgId: 'expo', role: 'EXHIBITOR', ...request });
  });

  it.each([
    ['exhibitors', EXHIBITOR, {}, 'EXHIBITOR', ['Halvoro', 'Lanternway']],
    ['sponsors', SPONSOR, {}, 'SPONSOR', ['Quayline']],
    ['all partners where they share a list', EXHIBITOR, { isVendorSponsorCombined: true }, null, ['Halvoro', 'Lanternway', 'Quayline']],
  ])('show %s, also of the favourites', async (_, role, event, asksFor, favorites) => {
    const directory = open(role, event);
    await vi.advanceTimersByTimeAsync(2000);
    expect(asked.at(-1)).toMatchObject({ role: asksFor });
    if (!asksFor) expect([...shown].sort()).toEqual(favorites);
    directory.narrow({ onlyFavorites: true });
    await vi.advanceTimersByTimeAsync(2000);
    expect(shown).toEqual(favorites);
  });

  it.each([
    ['stays while the user is in the tab', tab(OrgMenuState.VENDORS), false, EXHIBITOR, 'NO'],
    ['does not apply to another list', tab(OrgMenuState.VIP_SPOT), false, NETWORKING_TABLE, undefined],
    ['is forgotten elsewhere in the event', tab(OrgMenuState.LECTURES), false, EXHIBITOR, undefined],
    ['is forgotten in another event', tab(OrgMenuState.VENDORS, 'summit'), false, EXHIBITOR, undefined],
    ['is there again when Back leads to the list', tab(OrgMenuState.MAP), true, EXHIBITOR, 'NO'],
  ])('have a filter that %s', (_, next, hasReturned, role, country) => {
    open(EXHIBITOR).narrow({ countries: ['NO'] });
    network.next(next);
    history.hasReturned = hasReturned;
    expect(list(role).current.countries[0]).toBe(country);
  });
});
