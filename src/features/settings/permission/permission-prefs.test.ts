/*
 * Drives the permission view model against a fake phone shell to pin down when it shows the way to
 * the phone's settings. open() builds the view model on stubbed accounts, subscribes to its view
 * and hands back a getter, so the tests read the latest view and not the first. The phone case
 * goes from a failed reading to the hint, and on to a second reading after a resume.
 */
import { TestBed } from '@angular/core/testing';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { AccountService } from '@repositories/account/account.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { of } from 'rxjs';
import { PermissionPrefsViewModel, type PermissionPrefsView } from './permission-prefs.view-model';

/**
 * Called without providers, it stands for the app in a browser.
 */
function open(providers: ReturnType<typeof fakePhoneShell>['providers'] = []) {
  TestBed.configureTestingModule({
    providers: [
      PermissionPrefsViewModel,
      providers,
      { provide: AccountService, useValue: { provider: of([]), isProviderRefused: of(false) } },
      { provide: OAuthLoginService, useValue: { providers: new Map() } },
      { provide: DeletionService, useValue: {} },
    ],
  });
  const viewModel = TestBed.inject(PermissionPrefsViewModel);
  let view!: PermissionPrefsView;
  viewModel.view.subscribe((it) => (view = it));
  return { viewModel, view: () => view };
}

it.each([
  ['ios', 'iOS settings > mivora > Allow access to Calendar'],
  ['android', 'Settings > Apps > mivora > Permissions > Calendar'],
] as const)('leads to the settings of %s until the app can read a calendar of the phone', async (platform, way) => {
  const shell = fakePhoneShell(platform);
  // Fails once, so that the reading after the resume can find a calendar.
  shell.calendar.listCalendars.mockRejectedValueOnce(new Error('no permission'));
  const { viewModel, view } = open(shell.providers);
  expect(view().wayToCalendars).toBeUndefined();
  shell.ready();
  await vi.waitFor(() => expect(view().wayToCalendars).toBe(way));

  await viewModel.handle({ type: 'OPEN_PHONE_SETTINGS' });
  expect(shell.diagnostic.switchToSettings).toHaveBeenCalledExactlyOnceWith('app');
  shell.calendar.listCalendars.mockResolvedValue([{ id: '7', name: 'Private' }]);
  // Coming back is what makes the view model read the calendars again.
  document.dispatchEvent(new Event('pause'));
  document.dispatchEvent(new Event('resume'));
  await vi.waitFor(() => expect(view().calendars.map(({ name }) => name)).toEqual(['My meetings and sessions', 'Private']));
  expect(view().wayToCalendars).toBeUndefined();
});

it('says nothing of a phone in a browser', async () => {
  const { view } = open();
  // Lets pending work run first, so that a late hint would be caught below.
  await new Promise((resolve) => setTimeout(resolve));
  expect([view().calendars.length, view().wayToCalendars]).toEqual([1, undefined]);
});
