/*
 * Runs the search among an event's participants against a backend made of plain functions, from
 * the query to the ids that a screen would show. The open helper logs somebody in, stores the
 * event, opens a list and subscribes to the results. From then on shown holds the latest result,
 * and asked holds the search requests in their order. The tests narrow the query, move the fake
 * clock on, and compare the two.
 */
import { TestBed } from '@angular/core/testing';
import { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import { anonConfigApi } from '@repositories/anon-config/anon-config.api';
import { blockApi } from '@repositories/block/block.api';
import { favoriteApi, noFavorites } from '@repositories/favorite/favorite.api';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { searchApi } from '@repositories/search/search.api';
import { NEVER, of, type Subscription } from 'rxjs';
import { type ParticipantQuery, type ParticipantSearch, ParticipantSearchService } from './participant-search.service';
import type { SearchHint } from './search-hints';

const { ALL, BEST_MATCHES, SPEAKERS_MODERATORS } = ParticipantListFilter;

/**
 * Anna and Ben mirror each other: what one has as a keyword the other seeks, so that a hint used
 * the wrong way round finds the wrong person. Cleo is the only one with an accountId, by which the
 * user can block her.
 */
const people = [
  { profileId: 'anna', mtime: 1, firstName: 'Anna', companyName: 'Quayline', keywords: ['kerb'], seeking: ['funds'] },
  { profileId: 'ben', mtime: 1, firstName: 'Ben', companyName: 'Norrvik', keywords: ['funds'], seeking: ['kerb'] },
  { profileId: 'cleo', mtime: 1, firstName: 'Cleo', accountId: 'cleo' },
];
const hint = (kind: SearchHint['kind'], key: string): SearchHint => ({ id: `${kind} ${key}`, kind, key, label: key });

describe('The search among the people of an event', () => {
  // Contains searches only; calls for favourites, profiles or blocked accounts are answered but
  // not recorded.
  let asked: { readonly path: string; readonly request: Record<string, unknown> }[];
  let blocked: readonly string[];
  let search: ParticipantSearch;
  let hasProfile: boolean;
  let shown: { readonly ids: readonly string[]; readonly status: string };
  let screen: Subscription;

  const lists: Partial<OrganizationJson> = { isParticipantsEnabled: true, isMatchesEnabled: true, menuConfig: { isSpeakersEnabled: true } };

  // The login and the event come before the search is opened, because the lists on offer depend on
  // both. The default claims are those of a user with an account and a profile.
  function open(filter: ParticipantListFilter, event = lists, claims: object = { accountId: 'me', profileId: 'me', scope: ['LOGIN'] }) {
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
    // The given event is spread last, so that a test can override what stands before it. The label
    // for 'kerb' is there for the test that searches by 'ladez'.
    TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, keywordLabels: { kerb: 'Ladezonen' }, ...event }], {});
    search = TestBed.inject(ParticipantSearchService).of('expo');
    search.open(filter);
    // Each emission overwrites the one before, so a test sees only the state at the time when it
    // looks.
    screen = search.searchResults.subscribe(({ array, status }) => {
      shown = { ids: array.map(({ profile }) => profile.profileId), status };
    });
  }

  beforeEach(() => {
    vi.useFakeTimers();
    [asked, blocked, shown] = [[], [], { ids: [], status: 'none' }];
    hasProfile = true;
    // Two pages: the first has Anna and Ben and a cursor, and any cursor leads to the second with
    // Cleo. Texts and hints are ignored, so for these lists the tests can check what was asked,
    // but not who was found by it.
    const page = ({ cursor }: Record<string, unknown>) =>
      cursor ? { profiles: people.slice(2), more: false } : { profiles: people.slice(0, 2), more: true, cursor: '2' };
    const searches: Record<string, (request: Record<string, unknown>) => object> = {
      [searchApi.participants.url]: page,
      [searchApi.profiles.url]: page,
      [searchApi.profilesV1.url]: page,
      // Sends all matches at once, with the falling scores 90, 89 and 88, or a refusal if the user
      // has no profile in the event.
      [searchApi.matches.url]: () =>
        hasProfile
          ? { profiles: people.map((it, i) => ({ ...it, score: 90 - i })) }
          : { success: false, reason: 'MatchOrgProfileReason.NOT_FOUND' },
    };
    const others: Record<string, () => object> = {
      // Evaluated at each call, so a test can still fill blocked before it opens the search.
      [blockApi.list.url]: () => ({ accounts: blocked.map((accountId) => ({ accountId, isBlocked: true })), profiles: [] }),
      // The profile of 'gone' cannot be read, as the next stub shows, and the tests expect it to
      // be left out without an error.
      [favoriteApi.read.url]: () => ({ ...noFavorites, profiles: ['cleo', 'gone', 'anna'] }),
      // Returns everybody, whichever ids were asked for.
      [orgProfileApi.read.url]: () => ({
        profileById: {
          ...Object.fromEntries(people.map((it) => [it.profileId, { success: true, model: it }])),
          gone: { success: false, reason: 'NOT_FOUND' },
        },
      }),
      // The id 'way' is the one that the visitor's claims name as configId in the last test.
      [anonConfigApi.read.url]: () => ({
        orgAnonConfigById: { way: { success: true, model: { anonConfigId: 'way', mtime: 1, registrationOption: 'MIVORA' } } },
      }),
    };
    const answer = ({ url }: { readonly url: string }, request: object) => {
      const query = request as Record<string, unknown>;
      if (searches[url]) asked.push({ path: url, request: query });
      const reply = searches[url]?.(query) ?? others[url]?.();
      // The reply is spread after the default, so that a refusal keeps its own success: false. An
      // unknown address has no reply and fails as well.
      return { success: !!reply, ...reply };
    };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  });

  afterEach(() => {
    // Ends the subscription before the next test sets up its own, so that no earlier search writes
    // to shown.
    screen.unsubscribe();
    vi.useRealTimers();
    localStorage.clear();
  });

  const { participants, profilesV1, matches } = searchApi;
  // A text of blanks counts as none and stays with the plain list, while a real one is trimmed and
  // goes to the profile search, as a hint does. An OFFERS hint is sent as seeking. Speakers use
  // the profile search even without a text, and the best matches have a call of their own.
  it.each<[ParticipantListFilter, Partial<ParticipantQuery>, { readonly url: string }, object]>([
    [ALL, {}, participants, {}],
    [ALL, { text: ' ' }, participants, {}],
    [ALL, { text: ' anna ' }, profilesV1, { text: 'anna', onlyParticipants: true, onlySpeakers: false }],
    [ALL, { hints: [hint('OFFERS', 'kerb')] }, profilesV1, { seeking: ['kerb'], skills: [], onlyParticipants: true }],
    [SPEAKERS_MODERATORS, {}, profilesV1, { text: '', onlyParticipants: false, onlySpeakers: true }],
    [BEST_MATCHES, { text: 'anna' }, matches, {}],
  ])('asks for %s with %j', async (filter, changes, { url }, request) => {
    open(filter);
    search.narrow(changes);
    await vi.advanceTimersByTimeAsync(1000);
    // Only the last request counts, since opening the list may have caused one before the query
    // was narrowed. Further fields in the request do not matter.
    expect(asked.at(-1)).toEqual({ path: url, request: expect.objectContaining({ orgId: 'expo', ...request }) });
  });

  it('keeps what is searched for in another list, and both for whoever comes back to the tab', () => {
    open(ALL);
    search.narrow({ text: 'anna' });
    search.narrow({ onlyFavorites: true });
    search.narrow({ filter: SPEAKERS_MODERATORS, onlyFavorites: false });
    expect(search.current).toMatchObject({ text: 'anna', filter: SPEAKERS_MODERATORS, onlyFavorites: false });
    // With true, opening the list that was opened last is a return, so the filter chosen in the
    // meantime stays.
    search.open(ALL, true);
    expect(search.current).toMatchObject({ text: 'anna', filter: SPEAKERS_MODERATORS });
    // This list is not the one opened last, so it replaces the filter in spite of the true.
    search.open(BEST_MATCHES, true);
    expect(search.current.filter).toBe(BEST_MATCHES);
    // Without the second argument the given list counts, whatever was chosen before.
    search.open(BEST_MATCHES);
    search.open(ALL);
    expect(search.current.filter).toBe(ALL);
  });

  it('loads the next page when it is wanted, as long as there is one', async () => {
    open(ALL);
    await vi.advanceTimersByTimeAsync(1000);
    expect(shown).toEqual({ ids: ['anna', 'ben'], status: 'PARTIAL' });
    search.loadMoreIfAvailable();
    // The clock does not move between the call and this check: the next page has to be there at
    // once.
    expect(shown).toEqual({ ids: ['anna', 'ben', 'cleo'], status: 'COMPLETE' });
    search.loadMoreIfAvailable();
    // The second call found a complete list, so the two pages remain the only requests.
    expect(asked).toHaveLength(2);
  });

  // The words of a text must all match, in any case: 'QUAY an' finds Anna by company and first
  // name. 'ladez' matches the label of 'kerb', which Anna has as a keyword and Ben seeks, so it
  // finds both. A hint looks at one direction only, and combines with a text.
  it.each<[Partial<ParticipantQuery>, readonly string[]]>([
    [{}, ['anna', 'ben', 'cleo']],
    [{ text: 'QUAY an' }, ['anna']],
    [{ text: 'ladez' }, ['anna', 'ben']],
    [{ hints: [hint('OFFERS', 'kerb')] }, ['anna']],
    [{ hints: [hint('SEEKS', 'kerb')], text: 'norrvik' }, ['ben']],
  ])('narrows the best matches by %j to %j', async (changes, ids) => {
    open(BEST_MATCHES);
    // The stub sends all three people regardless of the query, so the narrowing seen here happens
    // in the search itself.
    search.narrow(changes);
    await vi.advanceTimersByTimeAsync(1000);
    expect(shown).toEqual({ ids, status: 'COMPLETE' });
  });

  it('finds no matches for somebody without a profile in the event', async () => {
    // Set before opening, because the stub reads it when it is asked. The refusal must appear as
    // an empty, complete list and not as an error.
    hasProfile = false;
    open(BEST_MATCHES);
    await vi.advanceTimersByTimeAsync(1000);
    expect(shown).toEqual({ ids: [], status: 'COMPLETE' });
  });

  it('shows the favourites whatever is searched for, and goes on with the search after them', async () => {
    open(ALL);
    search.narrow({ text: 'ben', onlyFavorites: true });
    await vi.advanceTimersByTimeAsync(1000);
    // Ben matches the text but is no favourite, and Anna and Cleo are shown without matching it.
    expect(shown).toEqual({ ids: ['anna', 'cleo'], status: 'COMPLETE' });
    // The text is set aside and not lost: it reads as empty among the favourites and comes back
    // when they are switched off.
    expect(search.current.text).toBe('');
    search.narrow({ onlyFavorites: false });
    expect(search.current.text).toBe('ben');
  });

  it('tells when favourites could not be read, and reads them again', async () => {
    const http = TestBed.inject(HttpApiCallService);
    // Kept from before the spy, since the mock would otherwise call itself for the requests that
    // it lets through.
    const post = http.post;
    // Only the reading of profiles fails; the favourites themselves and the searches are still
    // answered.
    const outage = vi
      .spyOn(http, 'post')
      .mockImplementation((call, request) => (call.url === orgProfileApi.read.url ? of({ success: false }) : post(call, request)));
    open(ALL);
    search.narrow({ onlyFavorites: true });
    await vi.advanceTimersByTimeAsync(900);
    // The status is ERROR, but whoever is known is shown all the same. Cleo is missing: she is not
    // on the first page of the search stub, and her profile could not be read.
    expect(shown).toEqual({ ids: ['anna'], status: 'ERROR' });
    outage.mockRestore();
    search.retry();
    await vi.advanceTimersByTimeAsync(400);
    expect(shown).toEqual({ ids: ['anna', 'cleo'], status: 'COMPLETE' });
  });

  it('does not begin a search with what an earlier one has found', async () => {
    open(ALL);
    // Two searches finish first, the second again without a text, so that there are earlier
    // results which could wrongly show up.
    for (const text of ['ben', '']) {
      search.narrow({ text });
      await vi.advanceTimersByTimeAsync(1000);
    }
    // From here on no request is answered, which holds the next search in the state before its
    // first result.
    vi.spyOn(TestBed.inject(HttpApiCallService), 'post').mockReturnValue(NEVER);
    search.narrow({ text: 'cleo' });
    await vi.advanceTimersByTimeAsync(1000);
    expect(shown).toEqual({ ids: [], status: 'INITIAL' });
  });

  it('never shows people whom the user has blocked', async () => {
    blocked = ['cleo'];
    open(BEST_MATCHES);
    // Collects all emissions and not just the last, so that somebody who is shown for a moment and
    // then removed is noticed too.
    const ids: (readonly OrgProfileId[])[] = [];
    // Added to the screen's subscription, so that the cleanup after each test ends it as well.
    screen.add(search.participantProfileIds.subscribe((it) => ids.push(it)));
    await vi.advanceTimersByTimeAsync(1000);
    // Without an emission the next check would pass without having tested anything.
    expect(ids.length).toBeGreaterThan(0);
    expect(ids.flat()).not.toContain(OrgProfileId.make('expo', 'cleo'));
  });

  it('shows the first list that the event offers in place of one that it does not', async () => {
    // This event replaces the default one completely, so neither participants nor matches are
    // enabled.
    open(ALL, { menuConfig: { isSpeakersEnabled: true } });
    await vi.advanceTimersByTimeAsync(1000);
    // The single entry also shows that no request for the list that is not offered went out first.
    expect(asked.map(({ request }) => request.onlySpeakers)).toEqual([true]);
  });

  it('shows visitors without an account the speakers only', async () => {
    // These claims name an event and a config in place of an account and a profile, which makes
    // the user a visitor.
    open(ALL, lists, { sub: 'anon', orgId: 'expo', configId: 'way', scope: ['ORG_ANON'] });
    await vi.advanceTimersByTimeAsync(1000);
    // The list is not replaced here: it ends as empty and complete, and no search is sent for it
    // at all.
    expect([shown, asked]).toEqual([{ ids: [], status: 'COMPLETE' }, []]);
    search.open(SPEAKERS_MODERATORS);
    await vi.advanceTimersByTimeAsync(1000);
    expect(shown.ids).toEqual(['anna', 'ben']);
  });
});
