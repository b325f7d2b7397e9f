import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { MenuService } from '@navigation/menu/menu.service';
import { type CurrentCall, PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { NEVER } from 'rxjs';
import { SimulatedCallService } from './simulated-call.service';

it('rings, is turned down, rings again and is answered, and the backend hears nothing of it', () => {
  vi.useFakeTimers();
  const sent: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(({ url }) => (sent.push(url), { success: false, reason: 'NOT_FOUND' })),
      { provide: APP_CONFIG, useValue: { meetingServer: 'meet.test' } },
      { provide: LoginService, useValue: { accountId: () => 'anna' } },
      { provide: MenuService, useValue: { chatId: NEVER } },
    ],
  });
  const calls = TestBed.inject(SimulatedCallService);
  const phones = TestBed.inject(PhoneService);
  let current: CurrentCall | undefined;
  phones.current.subscribe((call) => (current = call));
  const shown = () => {
    vi.advanceTimersByTime(400);
    return current && [PhoneState.getName(current.state), current.isRinging];
  };

  const first = calls.ringing();
  expect(shown()).toEqual(['RINGING', true]);
  expect(current!.phone).toMatchObject({ server: 'meet.test', room: 'debug-room', url: 'https://meet.test/debug-room' });
  phones.decline(first.phoneId);
  expect(shown()).toBeUndefined();
  const { phoneId } = calls.ringing();
  expect(shown()).toEqual(['RINGING', true]);
  phones.join(phoneId);
  expect(shown()).toEqual(['IN_CALL', false]);
  calls.hangup();
  expect(shown()).toEqual(['HANGUP', false]);
  expect(sent).toEqual([]);
  vi.useRealTimers();
});
