import { TestBed } from '@angular/core/testing';
import { OnlineFacade } from '@core/requests/online.facade';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { MINUTE } from '@core/time/time-units';
import { of } from 'rxjs';
import { PresenceService } from './presence.service';

it('who can be reached is asked every minute while somebody wants to know, sooner after a failure, and told when it changes', () => {
  vi.useFakeTimers();
  const answers = [['ann'], ['ann', 'zoe'], undefined, ['ann', 'bob'], ['ann', 'bob']];
  const urls: string[] = [];
  const answer = ({ url }: { readonly url: string }) => {
    const online = answers[urls.push(url) - 1];
    return { success: !!online, online };
  };
  const connectedAt = of(new Date());
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer), { provide: OnlineFacade, useValue: { connectedAt } }] });
  const presence = TestBed.inject(PresenceService);
  const seen: object[] = [];
  const listeners = [presence.isReachableChat(['ann', 'bob']).subscribe((it) => seen.push(Object.fromEntries(it)))];
  listeners.push(presence.isReachableChat(['ann']).subscribe());
  vi.advanceTimersByTime(3 * MINUTE);
  listeners.forEach((it) => it.unsubscribe());
  vi.advanceTimersByTime(3 * MINUTE);
  vi.useRealTimers();

  expect(urls).toEqual(Array(5).fill('/api/v1/contact/presence'));
  expect(seen).toEqual([{}, { ann: true, bob: false }, { ann: true, bob: true }]);
});
