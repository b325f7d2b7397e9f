import { Location } from '@angular/common';
import { provideLocationMocks, type SpyLocation } from '@angular/common/testing';
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { ChatService } from '@repositories/chat/chat.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { EventService } from '@repositories/event/event.service';
import { CinemaService } from '@repositories/phone/cinema.service';
import { type CurrentCall, PhoneService, PhoneState, PhoneType } from '@repositories/phone/phone.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { BehaviorSubject, of, Subject } from 'rxjs';
import { JitsiCallService } from '../meeting/jitsi-call.service';
import { PhoneCallService } from '../shared/phone-call.service';
import { type CallWindowView, CallWindowViewModel } from './call-window.view-model';

describe('CallWindowViewModel', () => {
  const phone = { phoneId: 'a', phoneType: PhoneType.JITSI, creatorId: 'anna', chatId: ChatId.fromPairId('anna', 'ben') };
  const errors = { showErrorPopup: vi.fn() };
  const film = { uniqueId: 'night', name: 'Night shift', genre: 'Film', video: { url: '/night.mp4' } };
  let current: BehaviorSubject<CurrentCall | undefined>;
  let meeting: BehaviorSubject<object | undefined>;
  let cinema: BehaviorSubject<object>;
  let chat: BehaviorSubject<object | undefined>;
  let event: BehaviorSubject<object | undefined>;
  let joined: Subject<object>;
  let start: ReturnType<typeof vi.fn>;
  let viewModel: CallWindowViewModel;
  let view: CallWindowView | undefined;

  const become = (state: PhoneState, phoneId = 'a') =>
    current.next({ phone: { ...phone, phoneId }, state, isRinging: false } as CurrentCall);

  beforeEach(() => {
    [current, meeting, cinema] = [
      new BehaviorSubject<CurrentCall | undefined>(undefined),
      new BehaviorSubject<object | undefined>(undefined),
      new BehaviorSubject<object>({ items: [film] }),
    ];
    [joined, start] = [new Subject(), vi.fn()];
    [chat, event] = [new BehaviorSubject<object | undefined>(undefined), new BehaviorSubject<object | undefined>(undefined)];
    TestBed.configureTestingModule({
      providers: [
        CallWindowViewModel,
        provideLocationMocks(),
        { provide: PhoneService, useValue: { current } },
        { provide: JitsiCallService, useValue: { currentObs: meeting, start } },
        { provide: PhoneCallService, useValue: { joined } },
        { provide: CinemaService, useValue: { cinema: () => cinema } },
        { provide: ChatService, useValue: { chatModel: () => chat } },
        { provide: EventService, useValue: { eventModel: () => event } },
        { provide: ChatNameService, useValue: { name: () => of('Ben') } },
        { provide: SupersededChatResolverService, useValue: { resolve: (chatId: ChatId) => of(chatId) } },
        { provide: LoginService, useValue: { accountId: () => 'anna' } },
        { provide: ErrorNotificationService, useValue: errors },
      ],
    });
    viewModel = TestBed.inject(CallWindowViewModel);
    viewModel.view.subscribe((it) => (view = it));
  });

  it('says what the user waits for, then shows the clock, and hides behind the meeting of the phone shell', () => {
    expect(view).toBeUndefined();
    become(PhoneState.RINGING);
    expect(view).toMatchObject({ title: 'Ben', waiting: 'Calling…', hasChat: true });
    become(PhoneState.IN_CALL);
    expect(view?.waiting).toBe('Connecting…');
    meeting.next({ phoneId: 'a', isNative: false, note: of('0:05'), isAlone: of(false) });
    expect(view).toMatchObject({ waiting: '', clock: '0:05' });
    meeting.next({ phoneId: 'a', isNative: true, note: of('0:06'), isAlone: of(false) });
    expect(view).toBeUndefined();
  });

  it('has no chat beside the call of a session whose chat is closed', () => {
    const chatId = ChatId.parse('LECTURE-expo-talk');
    current.next({ phone: { ...phone, chatId }, state: PhoneState.IN_CALL, isRinging: false } as CurrentCall);
    const read = (fields: object) => chat.next({ chatId, isNormal: () => false, isSpecialNetwork: () => false, ...fields });
    read({ isSpecialNetwork: () => true }); // no connection
    expect(view).toMatchObject({ title: 'Ben', hasChat: true });
    read({});
    expect(view).toMatchObject({ title: 'Ben', hasChat: false });
    read({ isNormal: () => true });
    expect(view).toMatchObject({ hasChat: true });
  });

  it('has the chat in which the people of a meeting write, once that is known', () => {
    const [chatId, shared] = [ChatId.fromEventId('van'), ChatId.parse('VENDOR_USER-expo-quayline-ben')];
    current.next({ phone: { ...phone, chatId }, state: PhoneState.IN_CALL, isRinging: false } as CurrentCall);
    expect(view).toMatchObject({ hasChat: false });
    event.next({ isNormal: () => false, isSpecialNetwork: () => true });
    expect(view).toMatchObject({ hasChat: false });
    event.next({ chatId: shared, isNormal: () => true, isSpecialNetwork: () => false });
    expect(view).toMatchObject({ chatId: shared, hasChat: true });
  });

  it('says that nobody else has come to a discussion', () => {
    vi.useFakeTimers();
    const isAlone = new BehaviorSubject(true);
    current.next({ phone: { ...phone, eventId: 'talk' }, state: PhoneState.IN_CALL, isRinging: false } as CurrentCall);
    meeting.next({ phoneId: 'a', isNative: false, note: of('59:00 left'), isAlone });
    expect(view?.waiting).toBe('');
    vi.advanceTimersByTime(3000);
    expect(view?.waiting).toBe('Nobody else here');
    isAlone.next(false);
    expect(view).toMatchObject({ waiting: '', clock: '59:00 left' });
    vi.useRealTimers();
  });

  it('says that somebody who has accepted a call does not come', () => {
    vi.useFakeTimers();
    become(PhoneState.RINGING);
    meeting.next({ phoneId: 'a', isNative: false, note: of('0:05'), isAlone: of(true) });
    vi.advanceTimersByTime(60_000);
    expect(view?.waiting).toBe('Calling…');
    become(PhoneState.IN_CALL);
    vi.advanceTimersByTime(10_000);
    expect(view?.waiting).toBe('');
    vi.advanceTimersByTime(15_000);
    expect(view?.waiting).toBe('Nobody else here');
    vi.useRealTimers();
  });

  it('makes room for a video that somebody starts, and begins the next call in a small window', () => {
    become(PhoneState.IN_CALL);
    expect(view?.mode).toBe('PIP');
    cinema.next({ items: [film], video: film.video });
    expect(view).toMatchObject({ mode: 'CINEMA_PLAY', video: film.video });
    cinema.next({ items: [film] });
    expect(view).toMatchObject({ mode: 'FULL', video: undefined });
    become(PhoneState.IN_CALL, 'b');
    expect(view).toMatchObject({ phoneId: 'b', mode: 'PIP' });
  });

  it('becomes small when another screen opens, and returns to a video that goes on', () => {
    const location = TestBed.inject(Location) as SpyLocation;
    become(PhoneState.IN_CALL);
    viewModel.handle({ type: 'TOGGLE_PIP' });
    expect(view?.mode).toBe('FULL');
    location.simulateUrlPop('/program');
    expect(view?.mode).toBe('PIP');
    cinema.next({ items: [film], video: film.video });
    location.simulateUrlPop('/inbox');
    cinema.next({ items: [film], video: film.video });
    expect(view).toMatchObject({ mode: 'PIP', video: film.video });
    viewModel.handle({ type: 'TOGGLE_PIP' });
    expect(view?.mode).toBe('CINEMA_PLAY');
  });

  it('says that a meeting cannot open', async () => {
    vi.spyOn(log, 'error').mockReturnValue();
    start.mockRejectedValue(new Error('no script'));
    joined.next({ phone, token: 'secret' });
    expect(start).toHaveBeenCalledExactlyOnceWith(phone, 'secret');
    await vi.waitFor(() => expect(errors.showErrorPopup).toHaveBeenCalledOnce());
  });
});
