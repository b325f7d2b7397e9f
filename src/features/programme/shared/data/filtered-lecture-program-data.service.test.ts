import { TestBed } from '@angular/core/testing';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Day } from '@core/time/day.api';
import { HOUR } from '@core/time/time-units';
import { favoriteApi, noFavorites } from '@repositories/favorite/favorite.api';
import { formatApi } from '@repositories/format/format.api';
import { lectureInviteApi } from '@repositories/lecture-invite/lecture-invite.api';
import { lectureApi, type LectureJson } from '@repositories/lecture/lecture.api';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { roomApi } from '@repositories/room/room.api';
import { searchApi } from '@repositories/search/search.api';
import { firstValueFrom, skip, type Subscription } from 'rxjs';
import { FilteredLectureProgramDataService } from './filtered-lecture-program-data.service';
import type { ProgramFilters, ProgramFilterTagState } from './program-filter.facade';

interface Query {
  readonly text?: string;
  readonly onlySpeakers?: boolean;
}

const now = Date.UTC(2026, 5, 1, 12);
const inHours = (hours: number) => ({ start: now + hours * HOUR, end: now + (hours + 1) * HOUR });

/** In Tokyo, the first is on 1 June, until half past one at night, and the others on the 2nd. */
const lectures: readonly Partial<LectureJson>[] = [
  {
    eventId: 'bikes',
    name: 'Cargo bikes',
    period: { start: now + HOUR, end: now + 4.5 * HOUR },
    orgTags: ['a'],
    orgTopics: ['t'],
    orgFormat: 'talk',
    speakers: ['zoe'],
  },
  {
    eventId: 'cold',
    name: 'Kühlketten',
    period: inHours(4),
    description: '<p>A <strong>start</strong> with cargo</p>',
    orgTags: ['b'],
    orgRoomId: 'attic',
  },
  {
    eventId: 'ports',
    name: 'Ports',
    period: inHours(5),
    description: '<p>Caf&eacute; talk</p>',
    vendors: ['quayline'],
    partCollection: { parts: [{ partId: 'p', name: 'Night lights' }] },
  },
];

describe('The filtered programme', () => {
  const programme = (orgId = 'expo') => TestBed.inject(FilteredLectureProgramDataService).of(orgId);
  let filters: ProgramFilters;
  let shown: { readonly ids: readonly string[]; readonly isLoading: boolean };
  let lookUps: string[];
  let screen: Subscription | undefined;

  /** Subscribes as a programme screen does, replacing the previous screen. */
  function open(): void {
    screen?.unsubscribe();
    screen = programme().filteredProgramData.subscribe(({ program }) => {
      shown = { ids: program.array.map(({ lecture }) => lecture.orgEventId.eventId), isLoading: program.isLoading };
    });
  }

  beforeEach(async () => {
    vi.useFakeTimers({ now });
    lookUps = [];
    // More people are called Meier than fit in an answer.
    const people = ({ text = '', onlySpeakers }: Query) => {
      lookUps.push(text);
      const isFound = 'feldkamp'.startsWith(text) || (text === 'meier' && onlySpeakers);
      return { profiles: isFound ? [{ profileId: 'zoe', mtime: 1 }] : [], cursor: text === 'meier' ? 'next' : null };
    };
    const answers: Record<string, (query: Query) => object> = {
      [lectureApi.list.url]: () => ({
        lectures: lectures.map((it) => ({ orgId: 'expo', mtime: 1, orgIsPublished: true, ...it })),
        enrollments: [],
        more: false,
      }),
      [lectureInviteApi.list.url]: () => ({ lectureInvites: [] }),
      [roomApi.list.url]: () => ({ orgRooms: [{ roomId: 'attic', mtime: 1, name: 'Attic' }] }),
      [formatApi.list.url]: () => ({ formats: [{ formatId: 'f', mtime: 1, extId: 'talk', name: 'Keynote' }] }),
      [favoriteApi.read.url]: () => ({ ...noFavorites, lectures: ['cold'] }),
      [searchApi.profiles.url]: people,
      [searchApi.profilesV1.url]: people,
      [searchApi.vendors.url]: ({ text }) => ({
        results: text === 'quay' ? [{ vendorId: 'quayline', mtime: 1, name: 'Quayline' }] : [],
        subMarkConfig: [],
        craftConfig: [],
      }),
    };
    TestBed.configureTestingModule({
      providers: provideStoreWith(({ url }, query: Query) => ({ success: url in answers, ...answers[url]?.(query) })),
    });
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'anna', profileId: 'anna', scope: ['LOGIN'] }));
    TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, timezone: 'Asia/Tokyo' }], {});
    TestBed.inject(OrgProfileService).put('expo', [{ profileId: 'anna', mtime: 1, tickets: [] }], {});
    filters = programme().filters;
    open();
    await vi.waitFor(() => expect(shown.isLoading).toBe(false));
  });

  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
  });

  it.each<[Partial<ProgramFilterTagState>, readonly string[]]>([
    [{ tags: ['a', 'b'] }, ['bikes', 'cold']],
    [{ tags: ['a', 'b'], topics: ['t'] }, ['bikes']],
    [{ formats: ['talk'] }, ['bikes']],
    [{ rooms: ['attic'] }, ['cold']],
    [{ rooms: ['attic'], formats: ['talk'] }, []],
  ])('admits by %j', (ticked, ids) => {
    filters.setFilterTagState(ticked);
    expect(shown.ids).toEqual(ids);
  });

  it.each([
    ['cargo', ['bikes', 'cold']],
    ['ketten', ['cold']],
    ['kuhl', ['cold']],
    ['keynote', ['bikes']],
    ['attic', ['cold']],
    ['lights', ['ports']],
    ['cafe', ['ports']],
    ['feld', ['bikes']],
    ['quay', ['ports']],
    ['meier', ['bikes']],
    ['strong', []],
    ['art', []],
    ['  ', ['bikes', 'cold', 'ports']],
  ])('finds by "%s"', (query, ids) => {
    filters.setSearchQuery(query);
    expect(shown).toEqual({ ids, isLoading: false });
  });

  it.each([
    ['forgets the present day', new Day(2026, 5, 1), ['bikes'], ['bikes', 'cold', 'ports']],
    ['keeps another day, and adds to it what still runs', new Day(2026, 5, 2), ['cold', 'ports'], ['bikes', 'cold', 'ports']],
  ])('%s at midnight', (_, day, ids, later) => {
    filters.setFilterDay(day);
    expect(shown.ids).toEqual(ids);
    vi.advanceTimersByTime(4 * HOUR);
    expect(shown.ids).toEqual(later);
  });

  it('keeps the sessions of a speaker while the name is typed, and asks the backend sparingly', () => {
    for (const query of ['fe', 'fel', 'feld', 'feldk']) filters.setSearchQuery(query);
    expect(shown).toEqual({ ids: ['bikes'], isLoading: true });
    filters.setSearchQuery('ports');
    expect(shown).toEqual({ ids: ['ports'], isLoading: true });
    vi.advanceTimersByTime(500);
    expect([shown.isLoading, lookUps]).toEqual([false, ['fel', 'ports']]);
  });

  it.each([
    [' bikes CAR', ['bikes']],
    ['cargo attic', ['cold']],
    ['keynote cargo feld', ['bikes']],
    ['lights quay', ['ports']],
    ['feld attic', []],
  ])('finds each word of "%s" somewhere in a session', (query, ids) => {
    filters.setSearchQuery(query);
    vi.advanceTimersByTime(800);
    expect(shown).toEqual({ ids, isLoading: false });
  });

  it('looks the words of a query up by themselves once the user pauses', () => {
    for (const query of ['cargo', 'cargo fe', 'cargo feld']) {
      filters.setSearchQuery(query);
      vi.advanceTimersByTime(700);
    }
    expect([shown.isLoading, lookUps]).toEqual([true, ['cargo', 'cargo fe', 'cargo feld']]);
    vi.advanceTimersByTime(100);
    expect([shown, lookUps.slice(3)]).toEqual([{ ids: ['bikes'], isLoading: false }, ['cargo', 'feld']]);
  });

  it('is not computed again while the user does nothing', () => {
    open();
    const computed = vi.fn();
    screen?.add(programme().filteredProgramData.pipe(skip(1)).subscribe(computed));
    vi.advanceTimersByTime(1000);
    expect(computed).not.toHaveBeenCalled();
  });

  it("knows the days by the event's clock", async () => {
    const { days } = await firstValueFrom(programme().allDays);
    expect(days).toEqual([new Day(2026, 5, 1), new Day(2026, 5, 2)]);
    filters.setFilterDay(days[1]);
    expect(shown.ids).toEqual(['cold', 'ports']);
  });

  it('keeps the choices within an event, and forgets them in another', async () => {
    filters.setOnlyFavorites(true);
    open();
    await vi.waitFor(() => expect(shown.isLoading).toBe(false));
    expect(shown.ids).toEqual(['cold']);
    programme('summit');
    open();
    expect(shown.ids).toHaveLength(3);
  });
});
