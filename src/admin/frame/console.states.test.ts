/*
 * Exercises the guard that the console's states carry in redirectTo, with the settings page on a
 * desktop as the example. In both cases the screen service first hands over a cached event in
 * which the user is no organiser, so the outcome depends on what readAnew delivers. An organiser
 * gets undefined, which lets the transition go on, and a participant gets a redirection and one
 * toast.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LoginService } from '@core/session/login.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import type { Transition } from '@uirouter/angular';
import { of } from 'rxjs';
import { consoleStates } from './console.states';

const event = (iAmAdmin: boolean, isFromCache: boolean) => ({ iAmAdmin, meta: { isFromCache }, isNormal: () => true });

it.each([
  ['lets in an organiser whom the device remembers as a participant', event(true, false), undefined, 0],
  ['leads a participant to the home of the event', event(false, false), expect.objectContaining({ params: { orgId: 'expo' } }), 1],
])('the console %s', async (_, now, target, told) => {
  const simple = vi.fn();
  // The cached event refuses the user, so the guard has to call readAnew before it decides.
  const before = { ...event(false, true), readAnew: () => of(now) };
  TestBed.configureTestingModule({
    providers: [
      { provide: ScreenService, useValue: { organization: async () => before } },
      { provide: LoginService, useValue: { isAdmin: () => false } },
      { provide: DeviceDetectService, useValue: { isPhone: false } },
      { provide: ToastService, useValue: { simple } },
    ],
  });
  const { redirectTo } = consoleStates.find(({ mivora }) => mivora?.config.orgAdminMenuItem === 'ORG_SETTINGS')!;
  const originalTransition = () => ({ options: () => ({}) });
  const transition = {
    originalTransition,
    params: () => ({ orgId: 'expo' }),
    // The guard takes its services from the transition's injector, which leads to the test bed
    // here.
    injector: () => ({ get: (token: never) => TestBed.inject(token) }),
  };
  expect(await (redirectTo as (it: Transition) => unknown)(transition as unknown as Transition)).toEqual(target);
  expect(simple).toHaveBeenCalledTimes(told);
});
