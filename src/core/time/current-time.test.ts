/*
 * Checks with a faked clock that the facade emits on the server's full minutes and counts on from
 * its time, and with simulated page loads which zone choices last. A table of minutes then pins
 * the edges of the grace periods in `ReferenceDate`.
 */
import { TestBed } from '@angular/core/testing';
import { CurrentTimeFacade } from './current-time.facade';
import { ReferenceDate } from './reference-date';
import { MINUTE, SECOND } from './time-units';
import { TimezoneService } from './timezone.service';

describe('CurrentTimeFacade', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date('2024-05-01T10:00:50Z') }));
  afterEach(() => vi.useRealTimers());

  it('follows the clock of the server, minute by minute', () => {
    const time = TestBed.inject(CurrentTimeFacade);
    const seen: string[] = [];
    const subscription = time.referenceDate.subscribe(({ now }) => seen.push(now.toISOString().slice(11, 19)));
    vi.advanceTimersByTime(10 * SECOND);
    // The device is now at 10:01:00, so the offset becomes 4:30 minutes. That emits 10:05:30 at
    // once and restarts the timer, which waits 30 seconds for 10:06:00.
    time.server(Date.parse('2024-05-01T10:05:30Z'));
    vi.advanceTimersByTime(2 * MINUTE);

    expect(seen).toEqual(['10:00:50', '10:01:00', '10:05:30', '10:06:00', '10:07:00']);
    expect(time.now).toEqual(new Date('2024-05-01T10:07:30Z'));
    subscription.unsubscribe();
    // Without subscribers the shared stream must leave no timer running.
    expect(vi.getTimerCount()).toBe(0);
  });

  it('keeps the chosen time zone of each organisation, and across page loads that it is the device’s', () => {
    const load = (olsonName: string) => {
      // A new injector builds a new facade, which reads the storage again as after a page load.
      TestBed.resetTestingModule();
      TestBed.configureTestingModule({ providers: [{ provide: TimezoneService, useValue: { local: () => ({ olsonName }) } }] });
      const seen: Record<string, unknown[]> = { a: [], b: [] };
      const time = TestBed.inject(CurrentTimeFacade);
      for (const orgId of ['a', 'b']) time.timezoneOverride(orgId).subscribe((zone) => seen[orgId]!.push(zone));
      return { time, seen };
    };
    const { time, seen } = load('Asia/Tokyo');
    time.setTimezone('Europe/Berlin', 'b');
    time.setTimezone('Asia/Tokyo', 'a');
    expect(seen).toEqual({ a: [undefined, 'Asia/Tokyo'], b: [undefined, 'Europe/Berlin'] });
    // Only "a" was stored, as the device's zone and not as "Asia/Tokyo", so it follows the device
    // to New York. The choice of Berlin for "b" is gone.
    expect(load('America/New_York').seen).toEqual({ a: ['America/New_York'], b: [undefined] });
    localStorage.clear();
  });
});

describe('ReferenceDate', () => {
  const start = new Date('2024-05-01T10:00Z');

  it.each([
    [-11, false, false],
    [-10, true, false],
    [9, true, false],
    [10, true, true],
    [11, false, true],
  ])('counts the minutes around an instant: %i', (minutes, around, after) => {
    const reference = new ReferenceDate(new Date(start.getTime() + minutes * MINUTE));
    const grace = 10 * MINUTE;
    // Start and end are the same instant, so only the grace makes a span: from -10 to 10 minutes,
    // both included.
    expect(reference.isBetweenGrace(start, start, { graceBefore: grace, graceAfter: grace })).toBe(around);
    // A negative grace moves the limit behind the start: it holds from minute 10 on, not at 9.
    expect(reference.isAfterStartGrace(start, -grace)).toBe(after);
  });
});
