/*
 * Runs the finder's view model against a stubbed backend, from the choice of a time to the toast
 * that confirms the meeting. `open` builds it with fake timers and returns helpers that act as the
 * user does: they wait, pick one of the free times, and press the forward button with whatever
 * event it holds. The stub looks up its answer by URL when a request arrives, so a test changes
 * the backend by replacing an entry between two steps. The tests then compare the latest view, the
 * recorded requests and the toast. Much of it is about times that are taken, refusals, and answers
 * that get lost.
 */
import { TestBed } from '@angular/core/testing';
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { vendorBoothRosterApi } from '@repositories/booth-roster/vendor-booth-roster.api';
import { eventBoothApi } from '@repositories/event/event-booth.api';
import { eventApi } from '@repositories/event/event.api';
import { finderApi } from '@repositories/finder/finder.api';
import { PairFinderService } from '@repositories/finder/pair-finder.service';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { organizationApi } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { spotApi } from '@repositories/spot/spot.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { NEVER } from 'rxjs';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import type { FinderView, TimeContent } from './finder-view';
import { type FinderParams, FinderViewModel } from './finder.view-model';

/**
 * The text has no offset, so this is noon in the local time zone of the test run.
 */
const noon = new Date('2026-06-17T12:00').getTime();
/**
 * Half an hour that starts so many hours after noon: `slot(1)` is 1:00 to 1:30 PM, and `slot(-1)`
 * is 11:00 to 11:30 AM.
 */
const slot = (hours: number) => ({ start: noon + hours * 3_600_000, end: noon + hours * 3_600_000 + 1_800_000 });
const gone = { success: false, reason: 'NOT_FOUND' };
/**
 * One entry of a read answer, keyed by its id. `model` is spread last, so it could bring its own
 * `mtime`. Several entries are merged by spreading them into one object.
 */
const one = (id: string, model: object) => ({ [id]: { success: true, model: { mtime: 1, ...model } } });

/** What the two calls that book a meeting have in common, and their ways to name its time. */
interface Booking {
  /**
   * Repeated attempts at the same booking share this id, which is how a test tells them from a
   * booking of another time.
   */
  readonly progressId: string;
  readonly period?: object;
  readonly periodCollection?: { readonly periods: readonly object[] };
}

/** The event, with all kinds of meetings, or none. */
function expo(isEnabled: boolean): object {
  // The spots are switched by flat flags, the booths by a config object each. `expo(false)` has to
  // turn off all five, since the tests that use it book different kinds.
  const spots = { isSpotEnabled: isEnabled, isPhoneSpotEnabled: isEnabled, isVipSpotEnabled: isEnabled };
  const booths = { eventBoothConfig: { isEnabled }, eventPhoneBoothConfig: { isEnabled } };
  return { success: true, organizationById: one('expo', { orgId: 'expo', ...spots, ...booths }) };
}

/** What the backend answers, and can be changed by a test. */
function answers() {
  // What both searches answer alike. The entries below add their own free times to it.
  const found = {
    success: true,
    blocking: [],
    declined: [],
    duration: 30,
    emptyReason: 'NONE',
    timezone: { org: 'Europe/Berlin', own: '' },
  };
  // Built anew on each call, so that a change made by one test does not reach the next. The casts
  // to `object` let a test put an answer of another shape in the same place.
  return {
    [finderApi.pair.url]: { ...found, available: [slot(0), slot(1)], dedicated: [], durations: [30, 45] } as object,
    [finderApi.booth.url]: { ...found, available: [slot(0)] } as object,
    [spotApi.find.url]: { success: true, spotIds: ['lamp', 'quay'] } as object,
    [spotApi.read.url]: {
      success: true,
      spotById: {
        ...one('lamp', { spotId: 'lamp', name: 'Lamp', priority: 0 }),
        ...one('quay', { spotId: 'quay', name: 'Quay', priority: 1 }),
      },
    },
    [orgProfileApi.read.url]: {
      success: true,
      profileById: {
        ...one('ben', { profileId: 'ben', firstName: 'Ben', lastName: 'Adler', tickets: [] }),
        ...one('anna', { profileId: 'anna', firstName: 'Anna', lastName: 'Berg', tickets: [] }),
      },
    },
    [organizationApi.read.url]: expo(true),
    [vendorApi.read.url]: { success: true, vendorById: one('quayline', { vendorId: 'quayline', name: 'Quayline', quota: {} }) } as object,
    [vendorBoothRosterApi.read.url]: {
      success: true,
      roster: { mtime: 1, question: 'What do you ship?', isAnswerRequired: true },
    } as object,
    [eventApi.createSpot.url]: { success: true, eventId: 'new' } as object,
    [eventBoothApi.create.url]: { success: true, eventId: 'new' } as object,
    [eventApi.read.url]: {} as object,
    [eventApi.counterProposal.url]: {} as object,
    [eventApi.remove.url]: {} as object,
  };
}

/**
 * The timers are faked before the view model exists, so that whatever it schedules from its
 * constructor on waits for `settle`. The parameters are set last, after both subscriptions, and so
 * `view` already holds a value when a test looks at it without waiting.
 */
function open(params: FinderParams) {
  vi.useFakeTimers();
  const [backend, sent, simple, booked] = [answers(), [] as { url: string; request: object }[], vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      FinderViewModel,
      provideStoreWith(({ url }, request) => {
        // Recorded before it is answered, so requests that fail count too.
        sent.push({ url, request });
        // Looked up at the time of the request, which is why a test may replace entries after
        // `open`. A URL without an entry is refused without a reason.
        return backend[url] ?? { success: false };
      }),
      { provide: LoginService, useValue: { jwt: {}, accountId: () => 'anna', profileId: () => 'anna' } },
      { provide: ToastService, useValue: { simple } },
      { provide: UpcomingCalendarEventsService, useValue: { eventsAndEnrollments: NEVER } },
    ],
  });
  const viewModel = TestBed.inject(FinderViewModel);
  let view!: FinderView;
  viewModel.view.subscribe((it) => (view = it));
  viewModel.booked.subscribe(booked);
  viewModel.params.set({ orgId: 'expo', ...params });
  // Moves the fake clock on by a second and lets promises resolve in between. Without it, a
  // changed answer would not have reached the view yet.
  const settle = () => vi.advanceTimersByTimeAsync(1000);
  // Picks by position among the times that are free now, not by hour. When `slot(0)` is gone and
  // `slot(1)` is left, index 0 means `slot(1)`. It settles first, so that the list is the current
  // one.
  const chooseTime = async (index: number) => {
    await settle();
    // Flattens all days into one list and skips the parts that are not free, so they do not shift
    // the index.
    const times = (view.content as TimeContent).days?.days.flatMap(({ parts }) =>
      parts.flatMap((it) => (it.type === 'FREE' ? it.options : [])),
    );
    viewModel.handle({ type: 'SELECT_TIME', selectedTime: times![index]!.period });
  };
  // Sends the event that the button itself carries, so it moves on a step or submits, whichever
  // the view offers. If the button has no event, the call throws and the test fails.
  const forward = async () => {
    viewModel.handle(view.forward!.event!);
    await settle();
  };
  // `view` is a function because the variable is assigned again with each emission; a plain
  // property would keep the first value.
  return { viewModel, backend, sent, toast: simple, booked, view: () => view, settle, chooseTime, forward };
}

// The timers are faked globally by `open`, so they are put back even after a test that failed.
afterEach(() => vi.useRealTimers());

it('books a time and a spot, and says with whom and when', async () => {
  const { viewModel, sent, toast, booked, view, chooseTime, forward } = open({ profileId: 'ben', eventType: 'SPOT' });
  // The second free time, `slot(1)`, from 1:00 to 1:30 PM. The booking and the toast below have to
  // name the same one.
  await chooseTime(1);
  // A meeting at a spot has one more step, and the field for a message is not offered before it.
  expect(view().message).toBeUndefined();
  await forward();
  const { content } = view();
  // Narrows the type for the lines below, and names the step that was reached instead if it is
  // another one.
  if (content.type !== 'SPOT') throw new Error(content.type);
  expect(content.time).toMatch(/^With Ben Adler: Wednesday/);
  // Without a chosen spot there is nothing to submit yet.
  expect(view().forward?.event).toBeUndefined();
  // The second spot in the list is 'quay', as its priority 1 comes after the 0 of 'lamp'.
  viewModel.handle({ type: 'SELECT_SPOT', selectedSpot: content.spots![1]!.getId() });
  // The spaces around the name are there to be trimmed: the booking below has 'Kerbs'.
  viewModel.handle({ type: 'UPDATE_NAME', name: ' Kerbs ' });
  viewModel.handle({ type: 'UPDATE_MESSAGE', message: 'Coffee?' });
  await forward();
  const booking = sent.find(({ url }) => url === eventApi.createSpot.url)?.request;
  expect(booking).toMatchObject({
    ...{ profileId: 'ben', eventType: 'EventType.SPOT', period: slot(1), spotId: 'quay' },
    ...{ name: 'Kerbs', message: 'Coffee?' },
  });
  // The toast speaks of a request, not of a booked meeting, because nothing tells that Ben has
  // confirmed. `\s` also matches the special spaces that date formatting may put around the dash
  // and before PM.
  expect(toast.mock.calls[0]?.[0]).toMatch(/^Meeting request sent to Ben Adler: Wednesday, 17 Jun 2026, 1:00\s–\s1:30\sPM$/);
  expect(booked).toHaveBeenCalledOnce();
});

it('offers the rest when somebody else has taken the time, and keeps the message', async () => {
  const { viewModel, backend, booked, view, chooseTime, forward } = open({ profileId: 'ben', eventType: 'PHONE_SPOT' });
  // A phone meeting needs no spot, so the forward button submits right from the list of times.
  await chooseTime(0);
  viewModel.handle({ type: 'UPDATE_MESSAGE', message: 'Coffee?' });
  // A refusal with a reason makes the view model search again. The new list therefore has to be in
  // place before `forward`, just as the conflict is.
  backend[eventApi.createSpot.url] = { success: false, reason: 'CreateSpotEventReason.CONFLICT' };
  backend[finderApi.pair.url] = { ...backend[finderApi.pair.url], available: [slot(1)] };
  await forward();
  expect(booked).not.toHaveBeenCalled();
  expect(view().booking.error).toBe('This is no longer free.');
  // The refused time is no longer selected, and the list holds just the one at 1:00.
  expect(view().content).toMatchObject({
    selected: undefined,
    days: { days: [{ parts: [{ options: [{ times: expect.stringMatching(/^1:00/) }] }] }] },
  });
  // Index 0 is `slot(1)` by now. Choosing it clears the error, but leaves the typed message alone.
  await chooseTime(0);
  expect(view()).toMatchObject({ message: 'Coffee?', booking: { error: undefined } });
});

// A person and an exhibitor are booked through different calls, and each row names the one that
// has to be refused.
it.each<[string, FinderParams, { readonly url: string }]>([
  ['a person', { profileId: 'ben', eventType: 'PHONE_SPOT' }, eventApi.createSpot],
  ['an exhibitor', { vendorId: 'quayline', eventType: 'PHONE_BOOTH' }, eventBoothApi.create],
])('says that meetings with %s were switched off, and no longer that the time is taken', async (_, params, create) => {
  const { backend, view, settle, chooseTime, forward } = open(params);
  // A roster without a question, so that the exhibitor's row submits from the list of times as the
  // person's row does.
  backend[vendorBoothRosterApi.read.url] = { success: true, roster: { mtime: 1 } };
  await chooseTime(0);
  // Only the ending `.CONFLICT` decides about the text, so one made-up reason serves both calls.
  backend[create.url] = { success: false, reason: 'CreateReason.CONFLICT' };
  await forward();
  expect(view()).toMatchObject({ content: { type: 'TIME' }, booking: { error: 'This is no longer free.' } });
  // The meetings are switched off while the error still shows. The absence has to replace it,
  // since another time would not help any more.
  backend[organizationApi.read.url] = expo(false);
  TestBed.inject(OrganizationService).reload(['expo']);
  await settle();
  expect(view()).toMatchObject({ content: { type: 'ABSENT', absence: 'OFF' }, booking: { error: undefined } });
});

// Each row pairs the call that books with the search that lists its free times, because both are
// changed during the test.
it.each<[string, FinderParams, { readonly url: string }, { readonly url: string }]>([
  ['a person', { profileId: 'ben', eventType: 'PHONE_SPOT' }, eventApi.createSpot, finderApi.pair],
  ['an exhibitor', { vendorId: 'quayline', eventType: 'BOOTH' }, eventBoothApi.create, finderApi.booth],
])('books one meeting with %s when answers are lost, at the time that the user has chosen last', async (_, params, create, find) => {
  const { backend, sent, toast, view, settle, chooseTime, forward } = open(params);
  backend[vendorBoothRosterApi.read.url] = { success: true, roster: { mtime: 1 } };
  backend[find.url] = { ...backend[find.url], available: [slot(0), slot(1)] };
  // The backend may have booked the meeting or not; the client cannot tell.
  backend[create.url] = { success: false, isUncertain: true };
  await chooseTime(0);
  await forward();
  // The lost booking has taken the time.
  backend[find.url] = { ...backend[find.url], available: [slot(1)] };
  // Drops the times found so far, so that the view learns that `slot(0)` is gone.
  TestBed.inject(PairFinderService).initialize();
  await settle();
  // The chosen time is missing from the list, yet it can still be submitted: it may be the user's
  // own lost booking that occupies it.
  expect(view().forward?.event?.type).toBe('SUBMIT');

  const event = { eventId: 'new', mtime: 1, eventType: params.eventType, orgId: 'expo', period: slot(1) };
  backend[create.url] = { success: true, eventId: 'new', event };
  backend[eventApi.remove.url] = { success: true };
  // Only `slot(1)` is left, so index 0 now chooses another time than the one that was lost.
  await chooseTime(0);
  await forward();
  // Keeps the requests that book, in the order they were sent, and drops searches, reads and
  // removals.
  const bookings = sent.flatMap(({ url, request }) => (url === create.url ? (request as Booking) : []));
  // A booking with a person has `period`, one with an exhibitor a collection of one. `slot(0)` is
  // sent three times before `slot(1)` follows: the lost booking is settled first, and only then is
  // the other time booked.
  expect(bookings.map(({ period, periodCollection }) => period ?? periodCollection?.periods[0])).toEqual([
    slot(0),
    slot(0),
    slot(0),
    slot(1),
  ]);
  const [first, ...others] = bookings.map(({ progressId }) => progressId);
  // The first three requests are attempts at one booking and share its id. The fourth is for
  // another time and must have a new one, or it would pass for a repetition.
  expect(others.map((it) => it === first)).toEqual([true, true, false]);
  // The meeting at the time that was given up is removed once its id is known, so that one meeting
  // remains.
  expect(sent.filter(({ url }) => url === eventApi.remove.url)).toEqual([{ url: eventApi.remove.url, request: { eventId: 'new' } }]);
  expect(toast.mock.calls[0]?.[0]).toMatch(/1:00\s–\s1:30\sPM$/);
});

it('proposes another time once, and finds it when the answer is lost', async () => {
  const { backend, sent, toast, chooseTime, forward } = open({ eventId: 'old' });
  // The meeting is at 11:00 so far. Ben becomes the partner, as the other member is the logged-in
  // profile, 'anna'.
  const meeting = { eventId: 'old', mtime: 1, eventType: 'PHONE_SPOT', orgId: 'expo', memberProfiles: ['anna', 'ben'], period: slot(-1) };
  // Replaces what reading the meeting answers, with the same data but for the period.
  const hold = (period: object) => (backend[eventApi.read.url] = { success: true, eventById: one('old', { ...meeting, period }) });
  hold(meeting.period);
  backend[eventApi.counterProposal.url] = { success: false, isUncertain: true };
  await chooseTime(1);
  // The proposal has arrived although its answer gets lost: the backend already holds the meeting
  // at its new time.
  hold(slot(1));
  await forward();
  expect(toast.mock.calls[0]?.[0]).toMatch(/^New time proposed to Ben Adler: .* 1:00/);
  // One request is enough. The new period of the meeting shows that the proposal went through, so
  // it is not sent again.
  expect(sent.filter(({ url }) => url === eventApi.counterProposal.url)).toHaveLength(1);
});

// Both rows have a second step after the time, where the user can be while somebody else takes it.
it.each<[string, FinderParams, { readonly url: string }, string]>([
  ['a meeting spot', { profileId: 'ben', eventType: 'SPOT' }, finderApi.pair, 'SPOT'],
  ["an exhibitor's question", { vendorId: 'quayline', eventType: 'BOOTH' }, finderApi.booth, 'QUESTION'],
])('says that the time was taken while the user was at %s, until they choose another', async (_, params, find, step) => {
  const { backend, view, settle, chooseTime, forward } = open(params);
  await chooseTime(0);
  await forward();
  expect(view()).toMatchObject({ content: { type: step }, booking: { error: undefined } });
  // Nothing was submitted here. The time disappears from a search that runs again, and the view
  // has to notice it by itself.
  backend[find.url] = { ...backend[find.url], available: [slot(1)] };
  TestBed.inject(PairFinderService).initialize();
  await settle();
  // The user is taken back to the times with the same text as after a refused booking.
  expect(view()).toMatchObject({ content: { type: 'TIME', selected: undefined }, booking: { error: 'This is no longer free.' } });
  await chooseTime(0);
  expect(view().booking.error).toBeUndefined();
});

it.each<[string, FinderParams, { readonly url: string }, object]>([
  ['Ben Adler', { profileId: 'ben', eventType: 'PHONE_SPOT' }, orgProfileApi.read, { profileById: { ben: gone, anna: gone } }],
  ['Quayline', { vendorId: 'quayline', eventType: 'BOOTH' }, vendorApi.read, { vendorById: { quayline: gone } }],
])('names %s, who is gone meanwhile, and keeps what was typed', async (name, params, read, answer) => {
  const { viewModel, backend, view, settle, chooseTime, forward } = open(params);
  await chooseTime(0);
  // The exhibitor's question is a step of its own, while the message to a person is written next
  // to the times.
  if (params.vendorId) await forward();
  // The line break shows that the text is handed back as it was typed.
  const typed = 'Two\npallets';
  viewModel.handle(params.vendorId ? { type: 'ANSWER_QUESTION', answer: typed } : { type: 'UPDATE_MESSAGE', message: typed });
  backend[read.url] = { success: true, ...answer };
  // Both are reloaded in either row, but only the answer of the row's own call has changed.
  TestBed.inject(OrgProfileService).reload([OrgProfileId.make('expo', 'ben')]);
  TestBed.inject(VendorService).reload([OrgVendorId.make('expo', 'quayline')]);
  await settle();
  // The name was read before the partner was gone, and `unsent` gives the user a chance to copy
  // the text.
  expect(view().content).toEqual({ type: 'ABSENT', absence: 'MISSING', partnerName: name, unsent: typed });
  expect([view().back, view().forward]).toEqual([undefined, undefined]);
});

it('forgets the time when its length changes', async () => {
  const { viewModel, view, settle, chooseTime } = open({ profileId: 'ben', eventType: 'PHONE_SPOT' });
  await chooseTime(0);
  expect(view().forward?.event?.type).toBe('SUBMIT');
  // A time of 30 minutes does not fit a meeting of 45, so the button stays but has nothing to
  // submit.
  viewModel.handle({ type: 'DURATION', duration: 45 });
  await settle();
  expect(view()).toMatchObject({ forward: { event: undefined }, content: { duration: { selected: 45 }, selected: undefined } });
});

// Two spaces count as no answer. The empty text is accepted only where the question may stay open.
it.each([
  ['has to be answered', true, '  ', false],
  ['is answered', true, 'Pears', true],
  ['may stay open', false, '', true],
])("an exhibitor's question that %s", async (_, isAnswerRequired, answer, canBook) => {
  const { viewModel, backend, sent, view, chooseTime, forward } = open({ vendorId: 'quayline', eventType: 'BOOTH' });
  backend[vendorBoothRosterApi.read.url] = { success: true, roster: { mtime: 1, question: 'What do you ship?', isAnswerRequired } };
  await chooseTime(0);
  await forward();
  viewModel.handle({ type: 'ANSWER_QUESTION', answer });
  // The forward button and the one in the header have to agree: one has an event exactly when the
  // other is not disabled.
  expect([view().content.type, !!view().forward?.event, view().header.rightButtons?.[0]?.disabled]).toEqual([
    'QUESTION',
    canBook,
    !canBook,
  ]);
  if (!canBook) return;
  await forward();
  const booking = sent.find(({ url }) => url === eventBoothApi.create.url)?.request;
  // The answer travels as `note`, also when it is empty, and the period inside a collection.
  expect(booking).toMatchObject({
    vendorId: 'quayline',
    eventType: 'EventType.BOOTH',
    note: answer,
    periodCollection: { periods: [slot(0)] },
  });
});

it("asks an exhibitor's question before a meeting at its networking table", async () => {
  // With a person and an exhibitor, the meeting is still with the person; the exhibitor only
  // provides the table and the question.
  const { viewModel, backend, sent, view, chooseTime, forward } = open({ profileId: 'ben', vendorId: 'quayline', eventType: 'VIP_SPOT' });
  const quayline = {
    vendorId: 'quayline',
    name: 'Quayline',
    quota: {},
    vipQuestion: 'Which street is too narrow?',
    vipAnswerRequired: true,
  };
  // Here the question comes from the exhibitor's own record, not from the roster that a booth
  // meeting uses.
  backend[vendorApi.read.url] = { success: true, vendorById: one('quayline', quayline) };
  await chooseTime(0);
  await forward();
  // The answer takes the place of the message, so no field for a message is offered beside it.
  expect(view()).toMatchObject({ name: '', message: undefined });
  expect(view().content).toMatchObject({ question: 'Which street is too narrow?', from: { fullName: 'Quayline' } });
  viewModel.handle({ type: 'ANSWER_QUESTION', answer: 'Mine' });
  await forward();
  const booking = sent.find(({ url }) => url === eventApi.createSpot.url)?.request;
  // The answer is sent in the field that otherwise holds the typed message.
  expect(booking).toMatchObject({ profileId: 'ben', vipVendorId: 'quayline', message: 'Mine' });
});

// The first two rows mix a partner with a kind of the other sort, and the third has a kind that
// cannot be parsed. None of them makes a meeting.
it.each<[string, FinderParams]>([
  ['a person at a booth', { profileId: 'ben', eventType: 'BOOTH' }],
  ['an exhibitor at a spot', { vendorId: 'quayline', eventType: 'SPOT' }],
  ['a kind that this version does not know', { profileId: 'ben', eventType: 'DANCE' }],
])('does not look for times to meet %s', (_, params) => {
  const { sent, view } = open(params);
  // Nothing is awaited: the parameters alone decide this, so the view is there at once and no
  // request is sent.
  expect(view().content).toEqual({ type: 'ABSENT', absence: 'MISSING' });
  expect(sent).toEqual([]);
});
