import { TestBed } from '@angular/core/testing';
import { OrgEventId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { MINUTE } from '@core/time/time-units';
import { AttendeesInTurnService } from './attendees-in-turn.service';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('reads the lists one after the other and then the oldest again, also when one of them fails', async () => {
  const read: string[] = [];
  const answer = (_: object, request: object) => {
    const { eventId } = request as { readonly eventId: string };
    read.push(eventId);
    return eventId === 'b' ? { success: false } : { success: true, enrollment: { enrolled: [], count: 0, remoteCount: 0, hiddenCount: 0 } };
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer), { provide: LoginService, useValue: {} }] });
  const ids = ['a', 'b', 'c'].map((eventId) => OrgEventId.make('expo', eventId));
  const subscription = TestBed.inject(AttendeesInTurnService).listMap(ids).subscribe();
  await vi.advanceTimersByTimeAsync(150);
  expect(read).toEqual(['a']);
  await vi.advanceTimersByTimeAsync(1_000);
  expect(read).toEqual(['a', 'b', 'c']);
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect(read).toEqual(['a', 'b', 'c', 'a', 'b', 'c']);
  subscription.unsubscribe();
  await vi.advanceTimersByTimeAsync(5 * MINUTE);
  expect(read).toHaveLength(6);
});
