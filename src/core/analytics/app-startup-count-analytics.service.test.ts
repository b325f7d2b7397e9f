/*
 * Checks how stored startup counts are read, raised and written back. Each test puts raw text into
 * localStorage before the service is injected, because the service reads it while it is being
 * constructed. Fake timers drive both the clock and the visible time, and the tab helper fires the
 * visibility events.
 */
import { TestBed } from '@angular/core/testing';
import { setTabVisible } from '../config/browser-tab-visibility.testing';
import { log } from '../log/logger';
import { HOUR } from '../time/time-units';
import { AppStartupCountAnalyticsService } from './app-startup-count-analytics.service';

describe('AppStartupCountAnalyticsService', () => {
  const stored = () => JSON.parse(localStorage.getItem('mivora:startup')!);
  function startWith(text: string) {
    localStorage.setItem('mivora:startup', text);
    const service = TestBed.inject(AppStartupCountAnalyticsService);
    service.countStartup();
    return service;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(log, 'warn').mockReturnValue();
    vi.spyOn(log, 'error').mockReturnValue();
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    localStorage.clear();
  });

  it('counts the start once, every return, and the visible time unless it is more than a day', () => {
    const service = startWith('{"cold":4,"warm":2,"visible":1000}');
    // The second call only logs an error, so cold rises from 4 to 5 and not to 6.
    service.countStartup();
    const counts: number[] = [];
    service.count.subscribe((count) => counts.push(count));
    // The total starts at 5 + 2 = 7, and each return adds one. The 3 hours are added to the
    // visible time, the 25 hours are dropped as more than a day. The repeated "visible" is no
    // change, so it counts no return.
    for (const hours of [3, 25]) {
      vi.advanceTimersByTime(hours * HOUR);
      setTabVisible(false);
      vi.advanceTimersByTime(HOUR);
      setTabVisible(true);
      setTabVisible(true);
    }
    expect(counts).toEqual([7, 8, 9]);
    expect(stored()).toEqual({ cold: 5, warm: 4, visible: 1000 + 3 * HOUR });
  });

  // The first text fails to parse, null fails when it is destructured, and the third parses but
  // holds a string where a number is needed.
  it.each(['no JSON', 'null', '{"cold":"4","warm":2,"visible":1000}'])('begins anew when it finds %s', (text) => {
    startWith(text);
    expect(stored()).toEqual({ cold: 1, warm: 0, visible: 0 });
  });
});
