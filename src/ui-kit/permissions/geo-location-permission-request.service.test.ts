/*
 * Checks what a user goes through before the map may use the location, and the answer that comes
 * out. The fake dialog and the fake phone both append to `steps`, so one array proves the order of
 * dialog, system question and settings as well as their absence.
 */
import { TestBed } from '@angular/core/testing';
import { DebugSwitches } from '@core/config/debug-switches';
import { inFakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { of } from 'rxjs';
import type { GenericDialogOptions } from '../dialogs/generic-dialog.component';
import { GenericDialogService } from '../dialogs/generic-dialog.service';
import { GeoLocationPermissionRequestService } from './geo-location-permission-request.service';

describe('GeoLocationPermissionRequestService', () => {
  let steps: string[];

  // Starts a new `steps` and replaces the dialogs by one that closes at once, with the button's
  // action if the user takes it, else with undefined.
  function userWho(takesButton: boolean) {
    steps = [];
    const open = ({ submitButton }: GenericDialogOptions) => {
      steps.push(submitButton!.label);
      return of(takesButton ? submitButton!.action : undefined);
    };
    TestBed.configureTestingModule({ providers: [{ provide: GenericDialogService, useValue: { open } }] });
  }

  // The columns are the phone's state, whether the button is taken, the reply to the system
  // question, the expected steps and the result. Without 'question' among the steps, the reply is
  // not used. A single denial still leads to the question; after a permanent one, the result is
  // false even if the settings were opened.
  it.each([
    ['GRANTED_WHEN_IN_USE', true, '', [], true],
    ['NOT_REQUESTED', true, 'GRANTED_WHEN_IN_USE', ['Continue', 'question'], true],
    ['DENIED_ONCE', true, 'DENIED_ALWAYS', ['Continue', 'question'], false],
    ['NOT_REQUESTED', false, '', ['Continue'], false],
    ['DENIED_ALWAYS', true, '', ['Open Settings', 'settings'], false],
    ['DENIED_ALWAYS', false, '', ['Open Settings'], false],
  ])('from %s, button taken: %s, answer "%s"', async (state, takesButton, answer, expectedSteps, isAllowed) => {
    // Has to come first, since TestBed accepts no more providers once a service was injected from
    // it.
    userWho(takesButton);
    const { service, diagnostic } = inFakePhoneShell(GeoLocationPermissionRequestService);
    diagnostic.locationStatus.mockResolvedValue(state);
    diagnostic.switchToSettings.mockImplementation(async () => void steps.push('settings'));
    diagnostic.requestLocation.mockImplementation(async () => {
      steps.push('question');
      return answer;
    });
    expect(await service.maybeRequestPermission()).toBe(isAllowed);
    expect(steps).toEqual(expectedSteps);
  });

  it('leaves the question to a browser, unless that plays a phone', async () => {
    userWho(false);
    const service = TestBed.inject(GeoLocationPermissionRequestService);
    expect(await service.maybeRequestPermission()).toBe(true);
    TestBed.inject(DebugSwitches).mobileSimulation.next(true);
    expect(await service.maybeRequestPermission()).toBe(false);
    // The single entry belongs to the second call, so the first one opened no dialog.
    expect(steps).toEqual(['Continue']);
  });
});
