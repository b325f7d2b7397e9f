/*
 * Checks how long the notice of a missed call stays, with fake timers and a toast stub that
 * listens for the signal to close. Each test starts from a notice that has stood for a minute
 * without input.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { SECOND } from '@core/time/time-units';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { type PhoneModel, PhoneService } from '@repositories/phone/phone.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { firstValueFrom, type Observable, of, Subject } from 'rxjs';
import type { Mock } from 'vitest';
import { CallNoticeService } from './call-notice.service';
import { CallerService } from './caller.service';

describe('the notice of a missed call', () => {
  const phone = { chatId: ChatId.fromPairId('anna', 'ben') } as PhoneModel;
  let entered: Subject<PhoneModel>;
  let isOutdated: Mock;

  beforeEach(async () => {
    vi.useFakeTimers();
    entered = new Subject();
    const seen = (isOutdated = vi.fn());
    // Records the signal to close the toast. The returned promise never settles, as if the user
    // pressed nothing.
    const confirm = (_text: string, _action: string, outdated: Observable<unknown>) => {
      outdated.subscribe(seen);
      return firstValueFrom(new Subject());
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: CallerService, useValue: { caller: () => of({ name: 'Anna' }) } },
        { provide: ChatWindowService, useValue: {} },
        { provide: PhoneService, useValue: { entered } },
        { provide: ToastService, useValue: { confirm } },
      ],
    });
    TestBed.inject(CallNoticeService).show('MISSED', phone);
    // The async variant also lets promises run between the timers, which the notice may need
    // before it shows.
    await vi.advanceTimersByTimeAsync(60 * SECOND);
    expect(isOutdated).not.toHaveBeenCalled();
  });
  afterEach(() => vi.useRealTimers());

  it.each(['pointerdown', 'keydown'])('waits for the user, who can still read it after a %s', async (type) => {
    document.dispatchEvent(new Event(type));
    await vi.advanceTimersByTimeAsync(5 * SECOND);
    expect(isOutdated).not.toHaveBeenCalled();
    // Ten seconds after the first input the notice must have gone, and further input must not give
    // the signal twice.
    document.dispatchEvent(new Event(type));
    await vi.advanceTimersByTimeAsync(5 * SECOND);
    expect(isOutdated).toHaveBeenCalledOnce();
  });

  it('goes as soon as the two talk', () => {
    entered.next(phone);
    expect(isOutdated).toHaveBeenCalledOnce();
  });
});
