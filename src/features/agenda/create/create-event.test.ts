import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { MINUTE } from '@core/time/time-units';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { AgendaLibRouteService } from '@navigation/screens/agenda-lib-route.service';
import { CreateEventLibRouteService } from '@navigation/screens/create-event-lib-route.service';
import { DirectoryLibRouteService } from '@navigation/screens/directory-lib-route.service';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { BlockService } from '@repositories/block/block.service';
import { ChatService } from '@repositories/chat/chat.service';
import { emailEntry } from '@repositories/contact/address-book-entry';
import { contactApi } from '@repositories/contact/contact.api';
import { ContactService } from '@repositories/contact/contact.service';
import { eventApi } from '@repositories/event/event.api';
import { EventService } from '@repositories/event/event.service';
import { EventType } from '@repositories/organization/event-type';
import type { GenericDialogOptions } from '@ui-kit/dialogs/generic-dialog.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { addMinutes } from 'date-fns';
import { type Observable, of } from 'rxjs';
import { type CreateEventView, CreateEventViewModel } from './create-event.view-model';
import { EventDraftService } from './event-draft.service';

const chatId = ChatId.fromGroupId('crew');
const tomorrow = (hour: number) => periodOn(Day.today().nextDay(), hour, 0, 30);

const notes = ChatId.fromPairId('me', 'me');
const people = (count: number, name = 'guest') => Array.from({ length: count }, (_, i) => `${name}${i}`);

/** `refusals` are the answers to the first attempts to send. */
function open({ isPhone = false, refusals = [] as readonly object[], members = ['ada', 'ben'], chat = chatId } = {}) {
  const sent: object[] = [];
  const answers = [...refusals];
  const gotoDetail = vi.fn(() => Promise.resolve());
  const ask = vi.fn((_: GenericDialogOptions): Observable<unknown> => of(undefined));
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(({ url }, request) => {
        if (url === contactApi.manage.url) return { success: true, add: ['dora'], remove: [] };
        if (url !== eventApi.createGeneric.url) return { success: false };
        sent.push(request);
        return answers.shift() ?? { success: true, eventId: 'lunch' };
      }),
      CreateEventViewModel,
      { provide: LoginService, useValue: { accountId: () => 'me', isLoggedIn: () => true } },
      { provide: BlockService, useValue: { isAnyBlocked: () => of(false) } },
      { provide: DeviceDetectService, useValue: { isPhone } },
      {
        provide: ChatService,
        useValue: { chatModel: () => of({ members: ['me', ...members], isNormal: () => true, isSpecialNetwork: () => false }) },
      },
      { provide: AgendaLibRouteService, useValue: { gotoDetail } },
      { provide: CreateEventLibRouteService, useValue: { gotoSuggestions: () => Promise.resolve() } },
      { provide: DirectoryLibRouteService, useValue: { gotoCreateContact: () => Promise.resolve() } },
      { provide: ChatNameService, useValue: { name: () => of('The crew') } },
      { provide: GenericDialogService, useValue: { open: ask } },
      { provide: SettingsLibRouteService, useValue: { gotoPermissions: () => Promise.resolve() } },
      { provide: HistoryRouteService, useValue: { finish: (next: () => Promise<void>) => next() } },
      { provide: ToastService, useValue: { simple: () => Promise.resolve() } },
    ],
  });
  const draft = TestBed.inject(EventDraftService);
  const viewModel = TestBed.inject(CreateEventViewModel);
  const ended = vi.fn();
  viewModel.ended.subscribe(ended);
  let view!: CreateEventView;
  const page = viewModel.view.subscribe((it) => (view = it));
  viewModel.params.set({ chatId: chat });
  const send = async () => {
    viewModel.handle({ type: 'SEND' });
    await vi.advanceTimersByTimeAsync(1_000);
  };
  return { draft, form: draft.form, viewModel, view: () => view, send, sent, ended, gotoDetail, ask, page };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('makes one meeting, however often it is tried, and keeps what was entered after a refusal', async () => {
  const { form, view, send, sent, ended } = open({
    refusals: [
      { success: false, isUncertain: true },
      { success: false, message: 'Not now' },
    ],
  });
  expect(view().canSend).toBe(false);
  form.patchValue({ name: ' Lunch ', place: 'Pier 2', guests: new Set(['cleo', 'ada']), photo: { id: 'photo1' }, message: 'My treat' });
  expect(view().canSend).toBe(true);

  await send();
  expect([view().error, form.value.name, ended.mock.calls.length]).toEqual(['Not now', ' Lunch ', 0]);
  await send();
  expect(ended).toHaveBeenCalledOnce();
  expect(sent).toEqual([sent[0], sent[0], sent[0]]);
  expect(sent[0]).toEqual({
    ...{ progressId: expect.any(String), address: '', permission: 'CLOSED', newGroupName: null },
    ...{ eventType: 'EventType.GENERIC', originChatId: 'GROUP-crew', name: 'Lunch', place: 'Pier 2', note: 'My treat' },
    ...{ dueDate: +new Date('2026-06-17T11:30'), photo: 'photo1', admins: ['me'] },
    periodCollection: { periods: [{ start: +new Date('2026-06-17T11:30'), end: +new Date('2026-06-17T12:00') }] },
    participant: ['me', 'ada', 'ben', 'cleo'].map((accountId) => expect.objectContaining({ accountId })),
  });
});

it('renames and moves the same meeting when that was corrected after a lost answer', async () => {
  const lost = { success: false, isUncertain: true };
  const { form, send, sent, ended } = open({ refusals: [lost, lost] });
  const events = TestBed.inject(EventService);
  const done = of({ status: 'SUCCESS' }) as never;
  const [update, location] = [vi.spyOn(events, 'update').mockReturnValue(done), vi.spyOn(events, 'location').mockReturnValue(done)];
  form.patchValue({ name: 'Lunch', place: 'Pier 2' });
  await send();
  form.patchValue({ name: 'Dinner', place: 'Pier 3' });
  await send();
  expect(ended).toHaveBeenCalledOnce();
  expect(sent).toEqual([sent[0], sent[0], sent[0]]);
  expect([update.mock.calls, location.mock.calls]).toEqual([[['lunch', { name: { EN_US: 'Dinner' } }]], [['lunch', 'Pier 3', '']]]);
});

it('sends the invitation beside the chat, after a question, if some of its members are left out', async () => {
  const { form, viewModel, view, send, sent, ask } = open();
  form.patchValue({ name: 'Lunch', isOpen: true });
  viewModel.handle({ type: 'INVITE', accountId: 'cleo' });
  viewModel.handle({ type: 'LEAVE_OUT', accountIds: ['ada', 'ben'] });
  expect([view().invitees.invited, view().messageLabel]).toEqual([['cleo'], 'Message']);
  viewModel.handle({ type: 'INVITE', accountId: 'ben' });
  await send();
  expect(ask.mock.calls[0]![0].text).toMatch(/^You have removed members of The crew from the event/);
  expect(sent).toEqual([]);

  ask.mockReturnValue(of('SEND'));
  await send();
  expect(sent).toMatchObject([
    { originChatId: null, permission: 'OPEN', participant: [{ accountId: 'me' }, { accountId: 'ben' }, { accountId: 'cleo' }] },
  ]);
  viewModel.handle({ type: 'INVITE_ALL' });
  await send();
  expect([view().messageLabel, ask.mock.calls.length]).toEqual(['Message to all participants', 2]);
  expect(sent[1]).toMatchObject({ originChatId: 'GROUP-crew', participant: { length: 4 } });
});

it('takes place alone only at a fixed time, and without a call', async () => {
  const { form, viewModel, view, send, sent } = open({ chat: notes });
  form.patchValue({ name: 'Lunch', isOpen: true });
  const state = () => [view().canSend, view().invitees.hint];
  const tooFew = [false, 'You must select at least two participants'];
  expect(state()).toEqual([true, 'You have not added any participants but yourself.']);
  await send();
  expect(sent).toMatchObject([{ originChatId: null, permission: 'CLOSED', participant: { length: 1 } }]);

  viewModel.handle({ type: 'SHOW_VIDEO_CALL' });
  expect(state()).toEqual(tooFew);
  viewModel.handle({ type: 'SHOW_MEETING' });
  form.patchValue({ isTimePoll: true, options: [tomorrow(12)] });
  expect(state()).toEqual(tooFew);
  viewModel.handle({ type: 'INVITE', accountId: 'cleo' });
  expect(state()).toEqual([true, '']);
});

it.each([
  { what: 'up to 25 people', members: ['ada'], isCall: true, count: 25 },
  { what: 'a larger group, but nobody else', members: people(30, 'member'), isCall: true, count: 31 },
  { what: 'any number without a call', members: ['ada'], isCall: false, count: 32 },
])('has room for $what', ({ members, isCall, count }) => {
  const { viewModel, view } = open({ members });
  const total = () => view().invitees.invited.length + 1;
  if (isCall) viewModel.handle({ type: 'SHOW_VIDEO_CALL' });
  viewModel.handle({ type: 'LEAVE_OUT', accountIds: [members[0]!] });
  viewModel.handle({ type: 'INVITE', accountId: members[0]! });
  for (const accountId of people(30)) viewModel.handle({ type: 'INVITE', accountId });
  expect([total(), view().invitees.isFull]).toEqual([count, isCall]);
  viewModel.handle({ type: 'LEAVE_OUT', accountIds: [members[0]!] });
  expect([total(), view().invitees.isFull]).toEqual([count - 1, false]);
});

it('waits until a video call has room for everybody who was chosen for a meeting', () => {
  const { form, viewModel, view } = open({ members: ['ada'] });
  form.patchValue({ name: 'Lunch' });
  for (const accountId of people(24)) viewModel.handle({ type: 'INVITE', accountId });
  const state = () => [view().canSend, view().invitees.isFull];
  expect(state()).toEqual([true, false]);
  viewModel.handle({ type: 'SHOW_VIDEO_CALL' });
  expect(state()).toEqual([false, true]);
  viewModel.handle({ type: 'LEAVE_OUT', accountIds: ['guest0'] });
  expect(state()).toEqual([true, false]);
});

it('is not sent while somebody is typed, until they are invited or the text is gone', async () => {
  const { form, viewModel, view } = open();
  form.patchValue({ name: 'Lunch' });
  viewModel.handle({ type: 'SEARCH', text: 'dora@sample.test' });
  const state = () => [view().canSend, view().invitees.searched, view().invitees.hint];
  expect(state()).toEqual([false, 'dora@sample.test', expect.stringMatching(/^Choose somebody from the list/)]);
  viewModel.handle({ type: 'INVITE_NEW', entry: emailEntry({ email: 'dora@sample.test' }) });
  await vi.advanceTimersByTimeAsync(1_000);
  expect([...state(), view().invitees.invited]).toEqual([true, '', '', ['ada', 'ben', 'dora']]);
  viewModel.handle({ type: 'SEARCH', text: 'cleo' });
  viewModel.handle({ type: 'SEARCH', text: ' ' });
  expect(view().canSend).toBe(true);
});

it('invites whom the user adds to the address book on another page', () => {
  const { form, viewModel, view, page } = open({ isPhone: true });
  form.patchValue({ name: 'Lunch' });
  viewModel.handle({ type: 'ADD_CONTACT' });
  page.unsubscribe();
  TestBed.inject(ContactService).manage([]);
  viewModel.view.subscribe();
  expect([form.value.name, form.value.guests]).toEqual(['Lunch', new Set(['dora'])]);
  expect(view().canSend).toBe(true);
});

it('needs a time to vote on, and a deadline only for several', async () => {
  const { draft, form, view, send, sent } = open();
  form.patchValue({ name: 'Lunch', isTimePoll: true });
  expect(view().canSend).toBe(false);
  draft.setOptions([tomorrow(12)]);
  expect([view().canSend, view().options]).toEqual([true, [expect.stringMatching(/^Thu, 18 Jun, 12:00/)]]);
  await send();
  draft.setOptions([tomorrow(13), tomorrow(12)]);
  await send();
  expect(sent).toMatchObject([
    { periodCollection: { periods: [tomorrow(12).toJson()] }, dueDate: +tomorrow(12).start },
    { periodCollection: { periods: [tomorrow(12).toJson(), tomorrow(13).toJson()] }, dueDate: +form.value.dueDate! },
  ]);
  expect(form.value.dueDate! < tomorrow(12).start).toBe(true);
});

it('keeps the deadline that the user has chosen while the times allow it', () => {
  const { draft, form } = open();
  const { dueDate } = form.controls;
  draft.setOptions([tomorrow(12), tomorrow(13)]);
  const chosen = tomorrow(11).start;
  dueDate.setValue(chosen);
  dueDate.markAsDirty();
  draft.setOptions([tomorrow(12), tomorrow(14)]);
  expect(dueDate.value).toEqual(chosen);
  draft.setOptions([tomorrow(9), tomorrow(10)]);
  expect(dueDate.value < tomorrow(10).start).toBe(true);
});

it('has neither a place nor whole days for a video call', async () => {
  const { draft, form, viewModel, view, send, sent } = open();
  form.patchValue({ name: 'Lunch', place: 'Pier 2' });
  viewModel.handle({ type: 'SET_FULL_DAY', isFullDay: true });
  draft.setOptions([AllDayPeriod.fromDays(Day.today().nextDay())]);
  viewModel.handle({ type: 'SHOW_VIDEO_CALL' });
  expect([view().title, view().isFullDay, view().options]).toEqual([
    'Set up video call',
    false,
    [expect.stringMatching(/^Thu, 18 Jun, 9:00/)],
  ]);
  await send();
  expect(sent).toMatchObject([
    { eventType: 'EventType.VIDEOCALL', place: '', periodCollection: { periods: [{ start: expect.any(Number) }] } },
  ]);
});

it('proposes a later time when the first one is too near, unless the user has chosen it', async () => {
  const { form, viewModel, view } = open();
  form.patchValue({ name: 'Lunch' });
  await vi.advanceTimersByTimeAsync(16 * MINUTE);
  expect(form.value.period?.startTime).toEqual({ hour: 12, minute: 0 });
  viewModel.handle({ type: 'SET_FULL_DAY', isFullDay: true });
  await vi.advanceTimersByTimeAsync(31 * MINUTE);
  expect([view().isFullDay, view().canSend]).toEqual([true, true]);
  viewModel.handle({ type: 'SET_FULL_DAY', isFullDay: false });
  expect([form.value.period?.startTime, view().canSend]).toEqual([{ hour: 12, minute: 0 }, false]);
});

it('suggests a later deadline while the user has not chosen one', async () => {
  const { draft, form, view } = open();
  const { dueDate } = form.controls;
  form.patchValue({ name: 'Lunch', isTimePoll: true });
  draft.setOptions([40, 60].map((minutes) => TimedPeriod.fromStartDate(addMinutes(new Date(), minutes), 30)));
  const first = dueDate.value;
  await vi.advanceTimersByTimeAsync(15 * MINUTE);
  expect(dueDate.value > addMinutes(first, 4)).toBe(true);
  dueDate.markAsDirty();
  const chosen = dueDate.value;
  await vi.advanceTimersByTimeAsync(10 * MINUTE);
  expect([dueDate.value, view().optionsError]).toEqual([chosen, undefined]);
});

it('says that times are too long when a meeting becomes a video call', () => {
  const { draft, form, viewModel, view } = open();
  form.patchValue({ name: 'Lunch', isTimePoll: true });
  draft.setOptions([7, 6].map((hours, i) => periodOn(Day.today().nextDay(), 9 + i, 0, hours * 60)));
  const state = () => [view().canSend, view().optionsError];
  expect(state()).toEqual([true, undefined]);
  viewModel.handle({ type: 'SHOW_VIDEO_CALL' });
  expect(state()).toEqual([false, 'Video call cannot be longer than 6 hours.']);
});

it('keeps the meeting while the user visits another page, but not one that was sent or dropped', async () => {
  const { form, viewModel, view, send, gotoDetail } = open({ isPhone: true });
  form.patchValue({ name: 'Lunch' });
  viewModel.handle({ type: 'OPEN_OPTIONS' });
  viewModel.params.set({ chatId });
  expect(form.value.name).toBe('Lunch');
  viewModel.handle({ type: 'OPEN_CALENDAR_SETTINGS' });
  viewModel.params.set({ chatId, eventType: EventType.VIDEOCALL });
  expect([form.value.name, view().isVideoCall]).toEqual(['Lunch', true]);
  viewModel.params.set({ chatId });
  expect([form.value.name, view().isVideoCall]).toEqual(['', false]);

  form.patchValue({ name: 'Dinner' });
  viewModel.handle({ type: 'OPEN_OPTIONS' });
  await send();
  expect(gotoDetail).toHaveBeenCalledExactlyOnceWith('lunch');
  viewModel.params.set({ chatId, eventType: EventType.GENERIC });
  expect(form.value.name).toBe('');
});
