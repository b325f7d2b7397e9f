/*
 * Tests the text of the call timer and the regular reports that the user is in the call. Fake
 * timers set the clock to a fixed moment, and each test moves it on by hand. The repositories and
 * the error popup are replaced by stubs, while the current time comes from the real facade, so one
 * test can shift the server's time.
 */
import { TestBed } from '@angular/core/testing';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { MINUTE, SECOND } from '@core/time/time-units';
import { EventService } from '@repositories/event/event.service';
import { PhoneTrackService } from '@repositories/phone/phone-track.service';
import { type PhoneModel, PhoneService } from '@repositories/phone/phone.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import { clockText, JitsiCallTimerService } from './jitsi-call-timer.service';

describe('JitsiCallTimerService', () => {
  const now = new Date('2026-06-17T12:00:00Z');
  const after = (seconds: number) => new Date(now.getTime() + seconds * SECOND);
  const [heartbeat, showErrorPopup] = [vi.fn(), vi.fn()];

  // Fields of the phone override the stubbed isNormal, as they are spread after it. Without an
  // event, eventModel emits undefined.
  function timer(phone: object, event?: object) {
    TestBed.configureTestingModule({
      providers: [
        {
          provide: PhoneService,
          useValue: { phone: () => of({ isNormal: () => true, ...phone }), beginOf: ({ ctime }: PhoneModel) => ctime },
        },
        { provide: EventService, useValue: { eventModel: () => of(event) } },
        { provide: PhoneTrackService, useValue: { heartbeat } },
        { provide: ErrorNotificationService, useValue: { showErrorPopup } },
      ],
    });
    return TestBed.inject(JitsiCallTimerService);
  }

  beforeEach(() => vi.useFakeTimers({ now }));
  afterEach(() => vi.useRealTimers());

  // Minutes are not split into hours: 4503 seconds are 75 times 60 plus 3. Seconds are rounded
  // before the split, so 59.6 gives 1:00 and not 0:60, and a start in the future stays at 0:00.
  it.each([
    [after(-4503), '75:03'],
    [after(-59.6), '1:00'],
    [after(-9.4), '0:09'],
    [after(5), '0:00'],
  ])('shows the time since %s as %s', (from, text) => expect(clockText(from, now)).toBe(text));

  // The three texts are those on subscribing, after one second and after two. In the third row the
  // meeting ends after one second, and the text changes at that very moment to the time since the
  // start: 65 + 1 seconds, 1:06.
  it.each([
    ['since it began', { ctime: after(-65) }, undefined, ['1:05', '1:06', '1:07']],
    ['until its meeting ends', { ctime: now, eventId: 'e' }, { period: { end: after(61) } }, ['1:01 left', '1:00 left', '0:59 left']],
    ['that goes on after its meeting', { ctime: after(-65), eventId: 'e' }, { period: { end: after(1) } }, ['0:01 left', '1:06', '1:07']],
    ['whose meeting has no time', { ctime: now, eventId: 'e' }, {}, ['0:00', '0:01', '0:02']],
  ])('counts the time of a call %s', (_, phone, event, expected) => {
    const seen: string[] = [];
    const subscription = timer(phone, event)
      .note('a')
      .subscribe((text) => seen.push(text));
    vi.advanceTimersByTime(2 * SECOND);
    expect(seen).toEqual(expected);
    subscription.unsubscribe();
  });

  it("follows the server's clock", () => {
    const service = timer({ ctime: now });
    // Has to follow timer(), as the test module can't be configured once something was injected
    // from it. The device's clock stays put, so the two minutes come from the server's time alone.
    TestBed.inject(CurrentTimeFacade).server(now.getTime() + 2 * MINUTE);
    const seen: string[] = [];
    service
      .note('a')
      .subscribe((text) => seen.push(text))
      .unsubscribe();
    expect(seen).toEqual(['2:00']);
  });

  // Reports fall at 1, 21 and 41 seconds, then at 61, 81 and 101, which makes six by second 102.
  // The answers are true, false, true and then only true: a single true brings no popup, and the
  // longer run brings just one.
  it('reports the user after a second, and then every 20, and says once that the reports are stopped', () => {
    [true, false, true].forEach((isStopped) => heartbeat.mockReturnValueOnce(of(isStopped)));
    heartbeat.mockReturnValue(of(true));
    const subscription = timer({}).heartbeat('a').subscribe();
    vi.advanceTimersByTime(42 * SECOND);
    expect(heartbeat.mock.calls).toEqual([['a'], ['a'], ['a']]);
    expect(showErrorPopup).not.toHaveBeenCalled();
    vi.advanceTimersByTime(MINUTE);
    expect(showErrorPopup).toHaveBeenCalledOnce();
    subscription.unsubscribe();
    // Another minute would add three reports if unsubscribing did not end them.
    vi.advanceTimersByTime(MINUTE);
    expect(heartbeat).toHaveBeenCalledTimes(6);
  });
});
