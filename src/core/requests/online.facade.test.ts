/*
 * Checks that a return to the network counts as a reconnection only after an outage, with window
 * events and a fake clock.
 */
import { TestBed } from '@angular/core/testing';
import { NetworkConnectionStatusChangeService, OnlineFacade } from './online.facade';

it('follows the network, with a new connection time after each reconnection', () => {
  vi.useFakeTimers({ now: 1000 });
  const online: boolean[] = [];
  const times: number[] = [];
  const facade = TestBed.inject(OnlineFacade);
  TestBed.inject(NetworkConnectionStatusChangeService).subscribe();
  facade.isOnline.subscribe((value) => online.push(value));
  facade.connectedAt.subscribe((time) => times.push(time.getTime()));

  vi.setSystemTime(2000);
  // The state is already online, so `distinctUntilChanged` drops this one and no time 2000
  // appears. The event at 3000 follows an `offline` and passes.
  window.dispatchEvent(new Event('online'));
  window.dispatchEvent(new Event('offline'));
  expect(times).toEqual([1000]);
  vi.setSystemTime(3000);
  window.dispatchEvent(new Event('online'));

  expect(online).toEqual([true, false, true]);
  expect(times).toEqual([1000, 3000]);
  vi.useRealTimers();
});
