/*
 * Checks the programme's filter controls, mostly by calling the functions that build their views
 * with small hand-made events. Events, rooms and formats go through the real services' `put`, so
 * the cases work on the same models as the app. Two parts go further and drive state over time:
 * the ticked tags through the filter state of the programme "expo", and the search field through
 * its view model on a fake clock.
 */
import { TestBed } from '@angular/core/testing';
import { OrgRoomId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Day } from '@core/time/day.api';
import { Clock } from '@core/time/clock';
import { ReferenceDate } from '@core/time/reference-date';
import { OrgAdminMenuLibRouteService } from '@navigation/screens/org-admin-menu-lib-route.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import type { FormatJson } from '@repositories/format/format.api';
import { FormatService } from '@repositories/format/format.service';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { RoomService } from '@repositories/room/room.service';
import { FilteredLectureProgramDataService } from '../shared/data/filtered-lecture-program-data.service';
import type { ProgramFilterTagState } from '../shared/data/program-filter.facade';
import { calendarDaysView } from '../shared/days/calendar-days-view';
import { type ProgramFiltersView, ProgramFiltersViewModel } from './program-filters.view-model';
import { quickFilterButtonsView } from './quick-filter-buttons-view';
import { timezoneSwitcherView } from './timezone-switcher-view';
import { filterGroups, pickedFilters } from './tree-filters-view';

// The route services are empty objects, so a case that called one of their methods would fail.
beforeEach(() =>
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(() => ({ success: false })),
      ...[OrgAdminMenuLibRouteService, ProgramLibRouteService].map((it) => ({ provide: it, useValue: {} })),
    ],
  }),
);

/**
 * Stores the event as "expo" and returns its model. Cases that look the programme up by that id
 * rely on this having run first.
 */
const event = (json: Partial<OrganizationJson>) =>
  TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, ...json }], {})[0]!;

describe('The groups of filters', () => {
  // The programme's one session is in the attic, so the cellar is a room without sessions.
  const groups = (json: Partial<OrganizationJson>, ticked?: Partial<ProgramFilterTagState>, formats: readonly FormatJson[] = []) => {
    const rooms = ['attic', 'cellar'].map((roomId, order) => ({ roomId, mtime: 1, order, name: roomId }));
    return filterGroups(
      { org: event(json), program: { array: [{ lecture: { orgRoomId: OrgRoomId.make('expo', 'attic') } }] } } as unknown as ProgramData,
      TestBed.inject(RoomService).put('expo', rooms, {}),
      TestBed.inject(FormatService).put('expo', formats, {}),
      { tags: [], formats: [], topics: [], rooms: [], ...ticked },
      { tags: true, formats: true, topics: true, rooms: true },
    );
  };
  const titles = (shown: ReturnType<typeof groups>) => shown.map(({ title, nodes }) => [title, ...nodes.map((node) => node.title)]);
  const select = (title: string) => ({ type: 'MULTI', title, tags: [] }) as const;
  const tagLabels = { z: 'Zoo', a: 'Art', hidden: 'Hidden', internal: 'Internal' };
  // Of the four labels, "internal" is not selectable and "hidden" is taken out by `hiddenTags`.
  // Art and Zoo remain, expected by title and not in the order of `selectable`.
  const filterable = {
    tagLabels,
    lectures: { hiddenTags: ['hidden'] },
    filterConfig: { lecture: { tag: { selectable: ['z', 'a', 'hidden'] } } },
  };

  // The group takes its title from the tag selection only if there is exactly one and its title is
  // not blank.
  it.each([
    ['Tags', []],
    ['Audience', [select('Audience')]],
    ['Tags', [select('')]],
    ['Tags', [select('Audience'), select('Level')]],
  ])('offer the tags that may be chosen once, as "%s"', (title, tagSelect) => {
    expect(titles(groups({ ...filterable, tagSelect }))[0]).toEqual([title, 'Art', 'Zoo']);
  });

  // The event names "talk" itself, so its label and colour win over those of the stored format;
  // "tour" is known only from the store and keeps its own.
  it('offer formats that the event does not name yet, and only rooms with a session', () => {
    const made = ['talk', 'tour'].map((extId) => ({ formatId: extId, extId, mtime: 1, name: `New ${extId}`, color: '#123456' }));
    const shown = groups({ formatLabels: { talk: 'Talk' }, formatColors: { talk: '#ffffff' } }, {}, made);
    expect(titles(shown)).toEqual([
      ['Format', 'New tour', 'Talk'],
      ['Room', 'attic'],
    ]);
    expect(shown[0]?.nodes.map(({ color }) => color)).toEqual(['#123456', '#ffffff']);
  });

  it('keep a ticked room that its last session has left, so that it can be unticked', () => {
    expect(titles(groups({}, { rooms: ['cellar'] }))).toEqual([['Room', 'attic', 'cellar']]);
  });

  // `without` is the change that takes away just this one pick: with z and a ticked, removing Art
  // leaves z, and removing Zoo leaves a.
  it('tell what narrows the programme: topics, tags, formats, rooms', () => {
    // Hides the outer `event` function within this case; `groups` still calls that one.
    const event = { ...filterable, topicLabels: { rail: 'Rail' }, formatLabels: { talk: 'Talk' } };
    const picked = pickedFilters(groups(event, { rooms: ['attic'], tags: ['z', 'a'], topics: ['rail'] }));
    expect(picked.map(({ label, without }) => [label, without])).toEqual([
      ['Rail', { topics: [] }],
      ['Art', { tags: ['z'] }],
      ['Zoo', { tags: ['a'] }],
      ['attic', { rooms: [] }],
    ]);
  });

  // Nothing ticked means the same as everything ticked. The last row has as many ticks as there
  // are formats, but one belongs to no format, so comparing counts would not do.
  it.each([
    [[], true],
    [['talk'], false],
    [['talk', 'panel'], true],
    [['talk', 'deleted'], false],
  ])('with %j ticked have "Show all" at %s', (formats, showsAll) => {
    expect(groups({ formatLabels: { talk: 'Talk', panel: 'Panel' } }, { formats })[0]?.showsAll).toBe(showsAll);
  });
});

// "gone" has no label and drops out of the initial tags. A change to the formats leaves the
// initial tags in force, one to the tags replaces them, and a reset empties them instead of
// bringing them back.
it('The tags of the organisers are ticked until the user changes the tags', () => {
  const config = { initial: ['a', 'gone'], selectable: [] };
  event({ tagLabels: { a: 'Art', z: 'Zoo' }, filterConfig: { lecture: { tag: config } } });
  const { filters } = TestBed.inject(FilteredLectureProgramDataService).of('expo');
  let ticked!: ProgramFilterTagState;
  filters.filterTagState.subscribe((it) => (ticked = it));
  filters.setFilterTagState({ formats: ['talk'] });
  expect(ticked).toMatchObject({ tags: ['a'], formats: ['talk'] });
  filters.setFilterTagState({ tags: ['z'] });
  expect(ticked).toMatchObject({ tags: ['z'], formats: ['talk'] });
  filters.resetFilterTagState();
  expect(ticked).toMatchObject({ tags: [], formats: [] });
});

// The order of the tags does not matter, but one too many or too few does: a, b and c together
// switch on neither button.
it.each([
  [['b', 'a'], ['Both']],
  [['a'], ['One']],
  [['a', 'b', 'c'], []],
])('A quick filter is on while exactly its tags are chosen: %j', (tags, labels) => {
  const buttons = [
    { label: 'One', tags: ['a'] },
    { label: 'Both', tags: ['a', 'b'] },
  ];
  const view = quickFilterButtonsView(event({ filterConfig: { lecture: { quick: { buttons } } } }), tags);
  expect(view?.buttons.filter(({ isSelected }) => isSelected).map(({ label }) => label)).toEqual(labels);
});

// What counts is the offset on the event's days, not on the reference date in January. Lagos stays
// at UTC+1 while Berlin is at +2 in June and +1 in December. Between 28 and 30 March Berlin
// changes its clocks, and one differing day is enough.
it.each([
  ['Europe/Vienna', ['2026-06-01'], false],
  ['Europe/London', ['2026-06-01'], true],
  ['Africa/Lagos', ['2026-06-01'], true],
  ['Africa/Lagos', ['2026-12-01'], false],
  ['Africa/Lagos', ['2026-03-28', '2026-03-30'], true],
])('An event in Berlin offers the time in %s, where it takes place on %j: %s', (device, days, isOffered) => {
  const occurs = days.map((day) => ({ start: Date.parse(`${day}T09:00Z`), end: Date.parse(`${day}T17:00Z`) }));
  const org = event({ timezone: 'Europe/Berlin', occurs });
  const referenceDate = new ReferenceDate(new Date('2026-01-01'));
  expect(timezoneSwitcherView({ org, clock: new Clock(org.timezone, 'en-US'), referenceDate }, device)?.other).toBe(
    isOffered ? device : undefined,
  );
});

describe('The strip of days', () => {
  // The year is compared before the month: March 2026 and March 2027 share a month but not a year.
  it.each([
    ['2026-03-01', '2026-03-31', 'SAME_MONTH'],
    ['2026-03-31', '2026-04-01', 'SAME_YEAR'],
    ['2026-03-01', '2027-03-01', 'NOT_SAME_YEAR'],
  ])('labels the days from %s to %s as %s', (first, last, format) => {
    const days = [first, last].map(Day.fromString);
    expect(calendarDaysView({ days, daysAhead: days }, undefined)?.format).toBe(format);
  });

  it.each([undefined, 'UPCOMING'] as const)('shows all of an event that is over, when the choice is %s', (choice) => {
    expect(calendarDaysView({ days: [new Day(2020, 0, 1)], daysAhead: [] }, choice)).toMatchObject({
      ranges: ['ALL'],
      selected: 'ALL',
    });
  });

  // The last two days lie ahead. Up to seven days get a button each even with `UPCOMING`; from
  // eight on that choice shortens the strip to the days ahead. A chosen day that is already past
  // brings back the full strip.
  it.each([
    ['the days to come', 8, 'UPCOMING', 2],
    ['all of a short programme', 7, 'UPCOMING', 7],
    ['all days', 8, 'ALL', 8],
    ['all days', 8, new Day(2026, 5, 1), 8],
  ] as const)('has buttons for %s: of %i, with %s, %i', (_, count, choice, shown) => {
    const days = Array.from({ length: count }, (_, i) => new Day(2026, 5, i + 1));
    const view = calendarDaysView({ days, daysAhead: days.slice(-2) }, choice);
    // `days` stays complete even when fewer buttons are shown.
    expect([view?.buttons, view?.days]).toEqual([days.slice(-shown), days]);
  });
});

describe('The search field', () => {
  let controls: ProgramFiltersViewModel;
  let passedOn: string[];
  let view: ProgramFiltersView;
  // Types without letting time pass, so the texts of one call fall into the same pause.
  const type = (...queries: string[]) => queries.forEach((query) => controls.handle({ type: 'SEARCH_TEXT', query }));

  // The clock is faked before the view model exists, so that its timers are fake too.
  beforeEach(() => {
    vi.useFakeTimers();
    passedOn = [];
    const programme = TestBed.inject(FilteredLectureProgramDataService).of('expo');
    controls = TestBed.runInInjectionContext(() => new ProgramFiltersViewModel(programme));
    programme.filters.searchQuery.subscribe((query) => passedOn.push(query));
    controls.view.subscribe((it) => (view = it));
  });
  afterEach(() => vi.useRealTimers());

  // The blank is cut from what is passed on but kept in the field; otherwise it would vanish while
  // somebody types the next word.
  it('passes the first text on at once and the last after a pause, and keeps a blank that is typed meanwhile', () => {
    type('c', 'ca', 'car', 'car ');
    expect(passedOn).toEqual(['', 'c']);
    vi.advanceTimersByTime(700);
    expect([passedOn, view.searchText]).toEqual([['', 'c', 'car'], 'car ']);
  });

  // Clearing also drops the waiting "car", which would otherwise arrive after the pause and bring
  // the search back. The "car" typed later passes at once, like a first text.
  it('is cleared at once and for good, and then takes the same text again', () => {
    type('c', 'car', '');
    expect(passedOn).toEqual(['', 'c', '']);
    vi.advanceTimersByTime(1400);
    type('car');
    expect(passedOn).toEqual(['', 'c', '', 'car']);
  });
});
