/*
 * Tests the import of spreadsheets for sessions, speakers, vendors and invites, from the upload to
 * the message that the organiser reads. The backend is a fake: an upload stays open until a test
 * calls `answer`, while reads take the next entry of `lists`. The services compare the list before
 * the import with the one after it, so a test fills `lists` first, then starts `addCsv`, answers
 * it and awaits its end. The outcome shows in one of three mocks: error popup, toast or dialog.
 */
import { TestBed } from '@angular/core/testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { PeriodCollection } from '@core/time/period.api';
import { Course } from '@repositories/organization/course';
import { MapAvailability } from '@repositories/organization/organization-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { RoomService } from '@repositories/room/room.service';
import { firstValueFrom, of, Subject } from 'rxjs';
import { DialogService } from '../dialogs/dialog.service';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { ToastService } from '../toasts/toast.service';
import { InviteCsvUploadService, LectureCsvUploadService, SpeakerCsvUploadService, VendorCsvUploadService } from './csv-uploads';

/** In Berlin, in June 2026. */
const at = (time: string) => Date.parse(`2026-06-${time}+02:00`);

/**
 * These three mocks live as long as the file, so `beforeEach` has to reset them; otherwise the
 * calls of one test would count in the next.
 */
const showErrorPopup = vi.fn();
const toast = vi.fn();
const openDialog = vi.fn();
/**
 * One open subject for each upload, in the order in which they were sent.
 */
let answers: Subject<object>[];
/** What the backend answers to the reads before and after the import. */
let lists: object[];

beforeEach(() => {
  for (const shown of [showErrorPopup, toast, openDialog]) shown.mockReset();
  // Replaced on the prototype, so that the rest of the error service stays real whenever it is
  // created.
  vi.spyOn(ErrorNotificationService.prototype, 'showErrorPopup').mockImplementation(showErrorPopup);
  [answers, lists] = [[], []];
  // Reads are told from uploads by the end of the URL. When `lists` has run out, a read fails,
  // which is what tests without lists get.
  const post = ({ url }: { readonly url: string }) =>
    url.endsWith('/add-csv') ? answers[answers.push(new Subject()) - 1] : of(lists.shift() ?? { success: false });
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      { provide: HttpApiCallService, useValue: { post } },
      { provide: RoomService, useValue: { latest: () => of([{ roomId: 'stage', video: {} }, { roomId: 'loft' }]) } },
      { provide: ToastService, useValue: { simple: toast } },
      { provide: DialogService, useValue: { open: openDialog } },
    ],
  });
});

/**
 * The upload is not sent at once when `addCsv` is called, as a read comes first. So this waits
 * until upload `i` exists, and then answers and completes it.
 */
async function answer(i: number, reply: object): Promise<void> {
  await vi.waitFor(() => expect(answers.length).toBeGreaterThan(i));
  answers[i]!.next(reply);
  answers[i]!.complete();
}

// The title depends on the service as well as on the reason: `INVALID_CSV` is "Invalid CSV" for
// sessions but "Invalid CSV labels" for speakers.
it.each([
  [LectureCsvUploadService, 'AddCsvLectureReason.INVALID_ROOM', 'Invalid room'],
  [LectureCsvUploadService, 'AddCsvLectureReason.INVALID_CSV', 'Invalid CSV'],
  [LectureCsvUploadService, 'AddCsvLectureReason.FORBIDDEN', 'Invalid CSV'],
  [SpeakerCsvUploadService, 'AddCsvOrgSpeakerReason.INVALID_CSV', 'Invalid CSV labels'],
  [SpeakerCsvUploadService, 'AddCsvOrgSpeakerReason.PHOTO_NOT_FOUND', 'Invalid CSV'],
  [VendorCsvUploadService, 'AddCsvVendorReason.INVALID_SPONSOR', 'Invalid sponsor'],
  [InviteCsvUploadService, 'AddCsvOrgInviteReason.INVALID_VALUE', 'Error in invite spreadsheet upload'],
])('%o names what is wrong: %s', async (service, reason, title) => {
  // The table mixes four classes. The type argument settles on one of them, which will do for
  // `addCsv`.
  const end = TestBed.inject<LectureCsvUploadService>(service).addCsv('expo', new Blob(['rows']));
  await answer(0, { success: false, reason, message: 'Line 3' });
  await end;
  // The message of the backend comes first, and the added sentence tells the organiser that no
  // part of the file was taken over.
  expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('Line 3\n\nNothing has been imported.', title);
});

it('an event is busy until all of its own imports have ended', async () => {
  const uploads = TestBed.inject(LectureCsvUploadService);
  // Takes the current value alone, so each call asks anew.
  const isBusy = (orgId: string) => firstValueFrom(uploads.isInProgress(orgId));
  const ends = ['a', 'b'].map((text) => uploads.addCsv('expo', new Blob([text])));
  expect([await isBusy('expo'), await isBusy('summit')]).toEqual([true, false]);
  await answer(0, { success: true });
  await ends[0];
  // The second import of the same event is still open, so the end of the first must not clear the
  // state.
  expect(await isBusy('expo')).toBe(true);
  // A refused import has ended too. If failures were not counted, the event would stay busy.
  await answer(1, { success: false });
  await ends[1];
  expect(await isBusy('expo')).toBe(false);
});

/**
 * Vendors that are there before the import. `held` is published and has a category, `draft` is
 * neither; as long as `draft` does not change, that is not reported.
 */
const held = { vendorId: 'held', mtime: 1, isPublished: true, vendor: 'gold' };
const draft = { vendorId: 'draft', mtime: 1 };
/**
 * A complete answer to a read of the list: `more: false` says that no further page follows.
 */
const counted = (vendors: readonly object[]) => ({ success: true, vendors, more: false });

// In the second row, `held` goes from `mtime` 1 to 2 and is changed, `draft` keeps 1 and is
// unchanged, and the third id was not there before. The new vendor copies `held`, so participants
// see it and a toast is enough. In the last row the second read fails, so there is nothing to
// compare and the text has no numbers.
it.each([
  ['nothing new', [held, draft], 'The file has been imported. Nothing has changed: everything in the file was there already.'],
  [
    'what participants see',
    [{ ...held, mtime: 2 }, draft, { ...held, vendorId: 'new' }],
    'The file has been imported. New: 1, changed: 1, unchanged: 1',
  ],
  ['a list that cannot be read', undefined, 'The file has been imported.'],
])('a short notice says what has come of an import: %s', async (_, after, text) => {
  lists = [counted([held, draft]), after ? counted(after) : { success: false }];
  const end = TestBed.inject(VendorCsvUploadService).addCsv('expo', new Blob(['rows']));
  await answer(0, { success: true });
  await end;
  expect(toast.mock.calls.map(([shown]) => shown)).toEqual([text]);
  expect(openDialog).not.toHaveBeenCalled();
});

// Vendors a and b are both new and unpublished, which gives 2 in each row; the old `draft` is left
// out. Only a lacks a category, which matters while the directories are separate. With the map
// enabled, a is at booth A11 but on the map at A10 and counts, whereas b is at B1 in both.
it.each([
  ['directories by category', { isVendorSponsorCombined: false, mapConfig: {} }, ['Not published: 2', 'Without a category: 1']],
  ['one directory with all', { isVendorSponsorCombined: true, mapConfig: {} }, ['Not published: 2']],
  [
    'a map that has another booth',
    { isVendorSponsorCombined: true, mapConfig: { availability: MapAvailability.ENABLED } },
    ['Not published: 2', 'On the map at another booth, or not yet: 1'],
  ],
])('what participants do not see yet stays on the screen, with the reason: %s', async (_, event, reasons) => {
  // Must come before the first `inject`, after which the test module no longer accepts other
  // providers.
  TestBed.overrideProvider(OrganizationService, { useValue: { now: () => event } });
  const [a, b] = [
    { vendorId: 'a', mtime: 2, booth: 'A11', mapRef: { featureName: 'A10' } },
    { vendorId: 'b', mtime: 2, booth: 'B1', mapRef: { featureName: 'B1' }, vendor: 'gold' },
  ];
  lists = [counted([held, draft]), counted([held, draft, a, b])];
  const end = TestBed.inject(VendorCsvUploadService).addCsv('expo', new Blob(['rows']));
  await answer(0, { success: true });
  await end;
  // The second argument of `open` holds the options, with the content of the dialog in `data`.
  const { text, hints } = openDialog.mock.lastCall![1].data;
  expect(text).toBe('New: 2, changed: 0, unchanged: 2');
  // Compares the first sentence of each hint, and leaves out the advice after it.
  expect(hints.map((it: { readonly text: string }) => it.text.split('.')[0])).toEqual(reasons);
  expect(toast).not.toHaveBeenCalled();
});

// Seven sessions around an event from 16 to 17 June. Days count, not hours: 00:00 on the 16th is
// before the opening and 23:59 on the 17th after the close, yet neither is reported, unlike the
// minute before and the minute after those two days.
it('what is wrong with sessions: their days are a warning, nothing to see online is a hint', async () => {
  const events = {
    now: () => ({
      course: Course.HYBRID,
      timezone: 'Europe/Berlin',
      occurs: PeriodCollection.fromJson([{ start: at('16T09:00'), end: at('17T18:00') }]),
    }),
  };
  TestBed.overrideProvider(OrganizationService, { useValue: events });
  // Keyed by the start of the session. Without a `course` of its own, a session is judged by that
  // of the event, which is hybrid. Two of those have nothing to see online: the one without a
  // video and the one streamed from the loft, a room that has no video. The stage has one, and the
  // cancelled session is passed over.
  const fields: Readonly<Record<string, object>> = {
    '16T00:00': { lectureVideo: 'LectureVideo.NONE' },
    '17T12:00': { course: 'ONLINE', eventState: 'EventState.CANCELED' },
    '17T13:00': { lectureVideo: 'LectureVideo.ROOM_STREAM', orgRoomId: 'stage' },
    '17T14:00': { lectureVideo: 'LectureVideo.ROOM_STREAM', orgRoomId: 'loft' },
    '17T23:59': { course: 'ONLINE' },
  };
  // Id and name are both the start time, so that the hints can be read as a list of times. Starts
  // without an entry in `fields` become sessions on site, which need no video.
  const session = (eventId: string, start: string) => ({
    eventId,
    name: eventId,
    mtime: 1,
    orgIsPublished: true,
    period: { start: at(start), end: at(start) + 1 },
    ...(fields[start] ?? { course: 'ON_PREMISE' }),
  });
  const lectures = ['15T23:59', ...Object.keys(fields), '18T00:00'].map((start) => session(start, start));
  // The list is empty before the import, so each session counts as new and is checked.
  lists = [
    { success: true, lectures: [], more: false },
    { success: true, lectures, more: false },
  ];
  const end = TestBed.inject(LectureCsvUploadService).addCsv('expo', new Blob(['rows']));
  await answer(0, { success: true });
  await end;
  const text = 'On days that the event does not have: 15T23:59, 18T00:00. Please check the dates in the file.';
  // The order matters here: the warning about the days comes before the two hints.
  expect(openDialog.mock.lastCall![1].data.hints).toEqual([
    { text, isWarning: true },
    { text: expect.stringMatching(/^Hybrid, but without a video or a call: 2\./), isWarning: false },
    { text: expect.stringMatching(/^Online, but without a video or a call: 17T23:59\./), isWarning: false },
  ]);
});

const sameRoom = 'At the same time as others in their room: ';
const samePeople = 'At the same time as others with the same speakers: ';

// The old session runs from 12:00 to 13:00 in the loft with ada, and the new one at the same time
// unless the row says otherwise. One speaker in common is enough, as ben and ada show. A start at
// 13:00 is no clash, as the old session ends at that moment. Breaks and cancelled sessions take
// nothing from others.
it.each([
  ['nothing', {}, []],
  ['a room', { orgRoomId: 'loft' }, [`${sameRoom}New`]],
  ['a speaker', { orgRoomId: 'hall', speakers: ['ben', 'ada'] }, [`${samePeople}New`]],
  ['a room and a speaker', { orgRoomId: 'loft', speakers: ['ada'] }, [`${sameRoom}New`, `${samePeople}New`]],
  ['a room for a break', { orgRoomId: 'loft', orgIsBlocker: true }, []],
  ['a room in which it begins afterwards', { orgRoomId: 'loft', period: { start: at('16T13:00'), end: at('16T14:00') } }, []],
  ['a room, though it is cancelled', { orgRoomId: 'loft', eventState: 'EventState.CANCELED' }, []],
])('organisers read which imported sessions take from another one: %s', async (_, fields, expected) => {
  // Without an event there are no days to compare with, so the hints are about clashes alone.
  TestBed.overrideProvider(OrganizationService, { useValue: { now: () => undefined } });
  const common = { mtime: 1, orgIsPublished: true, period: { start: at('16T12:00'), end: at('16T13:00') } };
  const old = { ...common, eventId: 'old', name: 'Old', orgRoomId: 'loft', speakers: ['ada'] };
  // `fields` comes last, so that a row can replace the common period.
  const added = { ...common, eventId: 'new', name: 'New', ...fields };
  // The old session is the same in both lists. It is part of the clash, but the hint names just
  // the imported one.
  lists = [[old], [old, added]].map((lectures) => ({ success: true, lectures, more: false }));
  const end = TestBed.inject(LectureCsvUploadService).addCsv('expo', new Blob(['rows']));
  await answer(0, { success: true });
  await end;
  // Without hints the dialog may not have opened at all, which counts as an empty list here.
  const hints: readonly { readonly text: string }[] = openDialog.mock.lastCall?.[1].data.hints ?? [];
  expect(hints.map(({ text }) => text.split('.')[0])).toEqual(expected);
});

// Both sessions get a new `mtime` and count as changed, but the hint names Lunch alone: it goes
// from the 16th to the 17th, while Coffee keeps its time.
it('organisers read which sessions a file has moved, as it may have meant further ones', async () => {
  TestBed.overrideProvider(OrganizationService, { useValue: { now: () => undefined } });
  const lunch = { eventId: 'lunch', name: 'Lunch', mtime: 1, orgIsPublished: true, period: { start: at('16T12:00'), end: at('16T13:00') } };
  const coffee = { ...lunch, eventId: 'coffee', name: 'Coffee' };
  const moved = { ...lunch, mtime: 2, period: { start: at('17T12:00'), end: at('17T13:00') } };
  // Coffee takes over the `mtime` of the lunch beside it: 1 in the list before the import and 2 in
  // the one after.
  lists = [lunch, moved].map((it) => ({ success: true, lectures: [it, { ...coffee, mtime: it.mtime }], more: false }));
  const end = TestBed.inject(LectureCsvUploadService).addCsv('expo', new Blob(['rows']));
  await answer(0, { success: true });
  await end;
  expect(openDialog.mock.lastCall![1].data).toMatchObject({
    text: 'New: 0, changed: 2, unchanged: 0',
    hints: [{ text: expect.stringMatching(/^Moved to another time: Lunch\./), isWarning: false }],
  });
});
