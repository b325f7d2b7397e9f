import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { ChatService } from '@repositories/chat/chat.service';
import { PhoneTrackService } from '@repositories/phone/phone-track.service';
import { PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { BehaviorSubject, of } from 'rxjs';
import { LivePhoneTrackDataService } from './live-phone-track-data.service';

it('reads who is in the calls of some chats every 10 seconds, until nobody watches', () => {
  vi.useFakeTimers();
  const [quiet, talk, over] = ['quiet', 'talk', 'over'].map((id) => ChatId.fromGroupId(id)) as [ChatId, ChatId, ChatId];
  const phoneIds = new Map([
    [quiet, undefined],
    [talk, 'a'],
    [over, 'b'],
  ]);
  const phones = { a: PhoneState.IN_CALL, b: PhoneState.HANGUP } as Record<string, PhoneState>;
  const all = new BehaviorSubject<ReadonlyMap<string, object>>(new Map());
  const loadMembers = vi.fn((phoneId: string) => all.next(new Map([[phoneId, { members: [{ profileId: 'ben' }] }]])));
  TestBed.configureTestingModule({
    providers: [
      { provide: ChatService, useValue: { chatModelMap: () => of(new Map([...phoneIds].map(([id, phoneId]) => [id, { phoneId }]))) } },
      {
        provide: PhoneService,
        useValue: {
          phoneArray: (ids: string[]) => of(ids.map((phoneId) => ({ phoneId, phoneState: phones[phoneId], isNormal: () => true }))),
        },
      },
      { provide: PhoneTrackService, useValue: { all, loadMembers } },
    ],
  });

  const seen: unknown[] = [];
  const subscription = TestBed.inject(LivePhoneTrackDataService)
    .trackMap([quiet, talk, over])
    .subscribe((calls) => seen.push([...calls].map(([chatId, { track }]) => [chatId, track?.members])));
  vi.advanceTimersByTime(25_000);
  expect(loadMembers.mock.calls).toEqual(Array(3).fill(['a', talk]));
  expect(seen[0]).toEqual([[talk, undefined]]);
  expect(seen.at(-1)).toEqual([[talk, [{ profileId: 'ben' }]]]);

  subscription.unsubscribe();
  vi.advanceTimersByTime(25_000);
  expect(loadMembers).toHaveBeenCalledTimes(3);
  vi.useRealTimers();
});
