/*
 * Checks the sessions table at two levels: single rows built by `sessionRow` from hand-made
 * lookups, and the whole stream of `sessionRows` over stubbed services. The tests get their
 * lectures from `rowsOf`, which turns partial JSON into models; the last test keeps only those
 * models and then sets up a new test module. Where pages matter, `inMemory` runs with the real
 * `sessionsTable`, so those expectations depend on its columns and default order too.
 */
import { TestBed } from '@angular/core/testing';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { StatusArray } from '@core/store/status-array';
import { Clock } from '@core/time/clock';
import { DAY, MINUTE } from '@core/time/time-units';
import { FormatService } from '@repositories/format/format.service';
import { type LectureFormModel, LectureFormService } from '@repositories/lecture-form/lecture-form.service';
import type { LectureJson } from '@repositories/lecture/lecture.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { RoomService } from '@repositories/room/room.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { BehaviorSubject, firstValueFrom, of, skip } from 'rxjs';
import { firstPage, type GridOperator } from '@repositories/grid/grid-state.api';
import { inMemory } from '../../table/table-rows';
import { type SessionContext, type SessionRow, sessionRow, sessionRows } from './session-rows';
import { sessionsTable } from './sessions.table';

const event = {
  timezone: 'Asia/Tokyo',
  locales: [Locale.EN_US, Locale.DE_DE],
  topicLabels: new Map(),
  tagLabels: new Map(),
  formatLabels: new Map(),
  formatIsVendorSelfService: [],
};
/**
 * The lookups are empty here, as if no record had arrived yet. A test passes in only the records
 * it is about.
 */
const context = { event, formats: [], rooms: [], forms: new Map(), sources: new Map(), people: new Map(), vendors: new Map() };

/**
 * Each lecture gets its index as `eventId`, so the first one is '0' in expected ids and in the
 * keys of forms. Entries of `found` replace those of `context`. TestBed is configured and then
 * injected from, so a second call within one test needs `resetTestingModule()` in between.
 */
function rowsOf(lectures: readonly Partial<LectureJson>[], found: object = {}) {
  TestBed.configureTestingModule({ providers: provideStoreWith() });
  // `own` is spread last, so that a test can replace any default, the period included.
  const json = (own: Partial<LectureJson>, i: number): LectureJson => {
    return { orgId: 'expo', eventId: `${i}`, mtime: 1, eventType: 'EventType.GENERIC', period: { start: 0, end: 1 }, ...own };
  };
  const models = TestBed.inject(EventLectureService).put('expo', lectures.map(json), {});
  return models.map(sessionRow({ ...context, ...found } as unknown as SessionContext, new Clock('Asia/Tokyo', 'en-US'), Locale.EN_US));
}

it('sessions are found by their day and time in the time zone of the event', async () => {
  // Each session lasts one minute, which the checks on 'day:end' below rely on.
  const at = (time: string) => ({ period: { start: Date.parse(time), end: Date.parse(time) + 60_000 } });
  // Tokyo is nine hours ahead of UTC, so these start at 19:00 on 16 June, at 00:30 on 17 June and
  // at 10:00 on 17 June. The second is the telling one: in UTC it would still belong to the 16th.
  const rows = inMemory(of(rowsOf([at('2026-06-16T10:00Z'), at('2026-06-16T15:30Z'), at('2026-06-17T01:00Z')])), sessionsTable);
  const midnight = Date.parse('2026-06-17T00:00+09:00');
  const found = async (...compared: (readonly [field: string, operator: GridOperator, value: number])[]) => {
    const filters = compared.map(([field, operator, value]) => ({ field, operator, value }));
    // The first page emitted is skipped; the one after it must be READY, or the error below names
    // the status it had instead.
    const page = await firstValueFrom(rows({ skip: 0, take: 50, sort: [], filter: { logic: 'and', filters } }).pipe(skip(1)));
    if (page.status !== 'READY') throw new Error(page.status);
    return page;
  };
  const idsFor = async (...compared: Parameters<typeof found>) => (await found(...compared)).rows.map(sessionsTable.rowId);
  expect(await idsFor(['day', 'gte', midnight], ['day', 'lt', midnight + DAY])).toEqual(['1', '2']);
  // Session 1 is on the 17th as well, but starts 30 minutes after midnight. It stays out because
  // the filter compares the start itself, not the start rounded down to its day.
  expect(await idsFor(['day', 'lte', midnight])).toEqual(['0']);
  // Within a range lies only what also ends there.
  const half = 30 * MINUTE;
  // Session 1 runs from 00:30 to 00:31. A limit of 00:30 therefore leaves it out, and one of 00:31
  // lets it in, as `lte` includes the limit.
  expect(await idsFor(['day', 'gte', midnight], ['day:end', 'lte', midnight + half])).toEqual([]);
  expect(await idsFor(['day', 'gte', midnight], ['day:end', 'lte', midnight + half + MINUTE])).toEqual(['1']);
  const page = await found(['day', 'gte', midnight]);
  // The filter leaves out session 0, yet its day and its 7:00 PM are among the labels, so these
  // cover all rows and not just those found. Two sessions share the 17th, which is listed once.
  expect(page.labels!.get('day')).toEqual(['2026-06-16', '2026-06-17']);
  // Ordered by time of day: as text, '10:00 AM' would come before '12:30 AM', and by date, 7:00 PM
  // would come first.
  expect(page.labels!.get('start')).toEqual(['12:30 AM', '10:00 AM', '7:00 PM']);
});

it('a session says only what is known of it', () => {
  const room = { getId: () => OrgRoomId.make('expo', 'hall'), name: 'Hall' };
  // The form itself is unpublished, so `isPublished` of the first session can only come from
  // `orgIsPublished` of the lecture.
  const form = { isPublished: false, needsApproval: true } as LectureFormModel;
  const [known, unknown] = rowsOf(
    [
      { name: 'Trams', orgRoomId: 'hall', orgIsPublished: true },
      { orgRoomId: 'gone', orgIsPublished: true },
    ],
    {
      rooms: [room],
      forms: new Map([[OrgEventId.make('expo', '0'), form]]),
    },
  );
  expect(known).toMatchObject({ room: 'Hall', isPublished: true, needsApproval: true });
  // No source was passed in, so there is just the lecture's own name, under the user's language.
  expect(known!.names.toJson()).toEqual({ EN_US: 'Trams' });
  // The list of rooms is there but lacks 'gone', which gives an empty text and not undefined.
  // Without a form the session does not count as published, although the lecture says so.
  expect(unknown).toMatchObject({ room: '', isPublished: false, needsApproval: false });
});

it('a session says what is still missing, if it was asked for', () => {
  // One flag switches both questions, so slides and requirements are asked for together or not at
  // all.
  const formOf = (id: number, asked: boolean) =>
    [OrgEventId.make('expo', `${id}`), { isDeckEnabled: asked, isTechRequirementsEnabled: asked }] as const;
  const customData = [{ customId: 'sound', value: true }];
  const files = [{ fileId: 'slides', name: 'Slides', mimeType: 'PDF', size: 1, mtime: 1 }];
  const partCollection = { customData, files };
  // One session booked by a vendor, with files; one whose format is open for booking, with nothing
  // handed in; and one with files that nobody asked for, whose cells must stay empty.
  const lectures = [
    { partCollection, orgVendorId: 'quay' },
    { orgFormat: 'demo' },
    { partCollection, orgFormat: 'talk' },
  ] as unknown as readonly Partial<LectureJson>[];
  const rows = (hasTech: boolean) =>
    rowsOf(lectures, {
      event: { ...event, formatIsVendorSelfService: ['demo'], customFields: { groups: { hasTech } } },
      forms: new Map([formOf(0, true), formOf(1, true), formOf(2, false)]),
    });
  const cells = (row: SessionRow) =>
    ['isVendorBooking', 'isSlides', 'isRequirements'].map((id) => sessionsTable.columns.find((it) => it.id === id)!.value(row));
  expect(rows(true).map(cells)).toEqual([
    ['Yes', 'Yes', 'Yes'],
    ['Open', 'Missing', 'Missing'],
    ['', '', ''],
  ]);
  // `rowsOf` configures TestBed again, which throws once something has been injected from it.
  TestBed.resetTestingModule();
  // The forms still ask for requirements, but the event has them switched off, and both are
  // needed.
  expect(rows(false).map((row) => cells(row)[2])).toEqual(['', '', '']);
});

it('sessions show at once, and those that need approval come first, however late that is known', async () => {
  // Has to come before anything subscribes, so that the delays of the table run on the fake clock.
  vi.useFakeTimers();
  const lectures = rowsOf([{ name: 'Trams' }, { name: 'Lorries' }]).map(({ lecture }) => lecture);
  const forms = new BehaviorSubject<ReadonlyMap<OrgEventId, Partial<LectureFormModel>>>(new Map());
  const [none, noMap] = [() => of(new StatusArray([], 'COMPLETE')), () => of(new Map())];
  const services = [
    [EventLectureService, { list: () => of(new StatusArray(lectures, 'COMPLETE')), lectureSourceMap: noMap }],
    [LectureFormService, { lectureFormMap: () => forms }],
    [OrganizationService, { organizationSource: () => of({ ...event, isNormal: () => true }) }],
    [FormatService, { list: none }],
    [RoomService, { list: none }],
    [OrgProfileService, { orgProfileProjectionMap: noMap }],
    [VendorService, { vendorProjectionMap: noMap }],
  ] as const;
  // The lectures were made in the previous module and live on as plain values; from here on the
  // stubs answer instead.
  TestBed.resetTestingModule().configureTestingModule({ providers: services.map(([provide, useValue]) => ({ provide, useValue })) });
  // Holds the latest page only: what it still awaits, then the names in order, or just the status
  // if it failed.
  let shown: readonly unknown[] = [];
  const rows = TestBed.runInInjectionContext(() => inMemory(sessionRows('expo'), sessionsTable));
  rows(firstPage).subscribe((page) => {
    if (page.status === 'READY') shown = [page.awaits, ...page.rows.map((it) => it.lecture.name)];
    else if (page.status === 'FAILED') shown = [page.status];
  });

  const formOf = (i: number, needsApproval: boolean, isUnread = false) =>
    [lectures[i]!.orgEventId, { needsApproval, isSpecialNetwork: () => isUnread }] as const;
  // The second lecture has no form yet, so nothing is shown at first. After 300 ms the rows appear
  // in the order of the list, marked as still awaiting their order.
  forms.next(new Map([formOf(0, false)]));
  expect(shown).toEqual([]);
  vi.advanceTimersByTime(300);
  expect(shown).toEqual(['ORDER', 'Trams', 'Lorries']);
  // Now both forms are known: the mark goes, and 'Lorries' moves up because it needs approval.
  forms.next(new Map([formOf(0, false), formOf(1, true)]));
  vi.advanceTimersByTime(1000);
  expect(shown).toEqual([undefined, 'Lorries', 'Trams']);

  // A table opened later has the right order from its first READY page on, without any timer
  // having to run. The set ignores how many pages came, but fails if there were none.
  const again: unknown[] = [];
  TestBed.runInInjectionContext(() => inMemory(sessionRows('expo'), sessionsTable))(firstPage).subscribe((page) => {
    if (page.status === 'READY') again.push(page.rows[0]!.lecture.name);
  });
  expect(new Set(again)).toEqual(new Set(['Lorries']));
  // A single form that reports `isSpecialNetwork()` is enough to fail the whole table, although
  // both lectures are there.
  forms.next(new Map([formOf(0, false), formOf(1, false, true)]));
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect(shown).toEqual(['FAILED']);
});
