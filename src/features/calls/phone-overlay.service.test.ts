/*
 * Takes PhoneOverlayService through a page load that finds the id of an earlier call in storage,
 * while the user enters another call. Storage is a plain map, and two subjects drive the entered
 * call and the state of the earlier one.
 */
import { TestBed } from '@angular/core/testing';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { AccountDisabledService } from '@navigation/startup/account-disabled.service';
import { PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { BehaviorSubject, NEVER } from 'rxjs';
import { PhoneOverlayService } from './phone-overlay.service';
import { ENTERED_CALL_KEY } from './ringing-call';

it('remembers the call that the user is in, also if the one before the page load turns out to be over', async () => {
  // Filled before the service is created, because its constructor reads it. The key of a ringing
  // call is absent, so that path stays idle.
  const kept = new Map([[ENTERED_CALL_KEY, 'before']]);
  const storage = {
    get: (key: string) => kept.get(key),
    set: (key: string, value: string) => kept.set(key, value),
    del: (key: string) => kept.delete(key),
  };
  const entered = new BehaviorSubject<{ readonly phoneId: string } | undefined>(undefined);
  const before = new BehaviorSubject<{ readonly phoneState: PhoneState }>({ phoneState: PhoneState.RINGING });
  TestBed.configureTestingModule({
    providers: [
      { provide: AccountDisabledService, useValue: {} },
      { provide: AccountStorageService, useValue: storage },
      { provide: LoginService, useValue: {} },
      { provide: PhoneService, useValue: { current: NEVER, entered, phone: () => before } },
    ],
  });
  TestBed.inject(PhoneOverlayService);
  entered.next({ phoneId: 'now' });
  // Only now does the wait for 'before' end. The service then finds 'now' in storage and must
  // leave it there.
  before.next({ phoneState: PhoneState.HANGUP });
  await new Promise((resolve) => setTimeout(resolve));
  expect(kept.get(ENTERED_CALL_KEY)).toBe('now');
  entered.next(undefined);
  expect(kept.has(ENTERED_CALL_KEY)).toBe(false);
});
