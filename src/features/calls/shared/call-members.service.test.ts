import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { type PhoneTrack, PhoneTrackService } from '@repositories/phone/phone-track.service';
import { type PhoneModel, PhoneService } from '@repositories/phone/phone.service';
import { BehaviorSubject } from 'rxjs';
import { CallMembersService, type RunningCall } from './call-members.service';

const chatId = ChatId.parse('LECTURE-expo-talk');
const calls = (...phoneIds: string[]): readonly RunningCall[] => phoneIds.map((phoneId) => ({ phoneId, chatId }));

/** Returns the calls whose members were read since the last time. */
function setUp(running: BehaviorSubject<readonly RunningCall[]>, ages: Readonly<Record<string, number>> = {}) {
  const read: string[] = [];
  const tracks = Object.entries(ages).map(([phoneId, age]): [string, PhoneTrack] => {
    return [phoneId, { chatId, deviceTime: new Date(Date.now() - age), members: [] }];
  });
  const service = { all: new BehaviorSubject(new Map(tracks)), loadMembers: (phoneId: string) => void read.push(phoneId) };
  const entered = new BehaviorSubject<Pick<PhoneModel, 'phoneId'> | undefined>(undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: PhoneTrackService, useValue: service },
      { provide: PhoneService, useValue: { entered } },
    ],
  });
  const watching = TestBed.inject(CallMembersService).keepUpToDate(running).subscribe();
  return { reads: () => read.splice(0).join(), watching, entered };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('reads all calls of which nothing is known, and then one after the other, also if the reads fail', () => {
  const { reads, watching } = setUp(new BehaviorSubject(calls('a', 'b')));
  expect(reads()).toBe('a,b');
  for (const next of ['a', 'b', 'a']) {
    vi.advanceTimersByTime(10_000);
    expect(reads()).toBe(next);
  }
  watching.unsubscribe();
  vi.advanceTimersByTime(60_000);
  expect(reads()).toBe('');
});

it('begins with the call that was read longest ago elsewhere, and reads new calls at once', () => {
  const running = new BehaviorSubject(calls('a', 'b'));
  const { reads } = setUp(running, { a: 3000, b: 5000 });
  expect(reads()).toBe('');
  running.next(calls('a', 'b', 'c'));
  expect(reads()).toBe('c');
  vi.advanceTimersByTime(10_000);
  expect(reads()).toBe('b');
  running.next(calls('b', 'c'));
  vi.advanceTimersByTime(10_000);
  expect(reads()).toBe('c');
});

it('reads a call again when the user has joined or left it', () => {
  const { reads, entered } = setUp(new BehaviorSubject(calls('a', 'b')));
  expect(reads()).toBe('a,b');
  for (const own of [{ phoneId: 'b' }, undefined]) {
    entered.next(own);
    vi.advanceTimersByTime(2000);
    expect(reads()).toBe('b');
  }
});
