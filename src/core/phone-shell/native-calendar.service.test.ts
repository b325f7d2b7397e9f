/*
 * Checks that NativeCalendarService runs its plugin calls one after the other, drops incomplete
 * entries on iOS alone, and rejects without a shell. The fake shell supplies a mocked calendar
 * plugin, so a test decides when a call ends and what it returns.
 */
import { TestBed } from '@angular/core/testing';
import { log } from '../log/logger';
import { NativeCalendarService } from './native-calendar.service';
import type { DevicePlatform } from './phone-shell';
import { inFakePhoneShell } from './phone-shell.testing';

describe('NativeCalendarService', () => {
  const [start, end] = [new Date(0), new Date(1)];
  const setUp = (platform: DevicePlatform) => inFakePhoneShell(NativeCalendarService, platform);
  afterEach(() => vi.restoreAllMocks());

  it('lets one call wait for the other, also when that fails', async () => {
    const { service, calendar } = setUp('android');
    let refuse!: (error: Error) => void;
    // Keeps the first call open until refuse() is called, so the second has something to wait for.
    calendar.listEventsInRange.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)));
    const [first, second] = [service.listEventsInRange(start, end), service.listCalendars()];
    // Both calls reach the plugin through promises; a timer runs after these have settled, so by
    // now the first has arrived and the second would have too if it did not wait.
    await new Promise((resolve) => setTimeout(resolve));
    expect(calendar.listEventsInRange).toHaveBeenCalledWith(start, end);
    expect(calendar.listCalendars).not.toHaveBeenCalled();

    refuse(new Error('not permitted'));
    await expect(first).rejects.toThrow('not permitted');
    // The failure belongs to the first caller only; the second call still runs and gets its own
    // result.
    expect(await second).toEqual([]);
  });

  it.each([
    ['ios', ['whole'], [['invalid device calendar entry:', 'endless']]],
    ['android', ['whole', 'endless'], []],
  ] as const)('on %s keeps the entries %s, and their contents out of the log', async (platform, ids, warnings) => {
    const warn = vi.spyOn(log, 'warn').mockReturnValue();
    const { service, calendar } = setUp(platform);
    // It lacks an endDate, which iOS entries need. The title is there to show that the warning
    // names the id and nothing of the content.
    const endless = { id: 'endless', calendar: 'Home', title: 'Dentist', startDate: '2026-05-04 09:00:00' };
    const entries = [{ ...endless, id: 'whole', endDate: '2026-05-04 10:00:00' }, endless];
    calendar.listEventsInRange.mockResolvedValue(entries);

    expect((await service.listEventsInRange(start, end)).map(({ id }) => id)).toEqual(ids);
    expect(warn.mock.calls).toEqual(warnings);
  });

  it('is not available in a browser', () => expect(TestBed.inject(NativeCalendarService).listCalendars()).rejects.toThrow('not available'));
});
