/*
 * Tests where links to calendar files lead and how the files are opened. Account, login,
 * configuration and phone shell are fakes, and `setUp` returns what reached the browser tab, the
 * download and the error popup. Thus a test calls the calendar service and then compares the
 * recorded URLs.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { type DownloadSource, HttpFileDownloadService } from './http-file-download.service';
import { ICalOpenService } from './i-cal-open.service';
import { ICalService } from './i-cal.service';

/**
 * Both values are part of the path of a calendar URL, as in `/ical/anna/pass/session1`.
 */
const own = { accountId: 'anna', calendarPass: 'pass' };

/**
 * Each option replaces one part of the surroundings, and the defaults stand for a user with a
 * calendar in the Android app. `servers` is spread into the configuration.
 */
function setUp({ isIOSApp = false, account = own as object, servers = { backendServer: 'https://backend.test' } as object } = {}) {
  const downloaded: DownloadSource[] = [];
  const showErrorPopup = vi.fn();
  const shell = fakePhoneShell(isIOSApp ? 'ios' : 'android');
  // The real service is given a function that finds the source. The fake calls it too, as the URL
  // is not known before, and records the result in place of a download.
  const httpGetDownload = async (find: () => Promise<DownloadSource>) => void downloaded.push(await find());
  TestBed.configureTestingModule({
    providers: [
      shell.providers,
      { provide: APP_CONFIG, useValue: { isNativeShell: true, ...servers } },
      { provide: AccountService, useValue: { known: async () => account } },
      { provide: AuthPersistenceService, useValue: { getAuth: () => ({ encoded: 'the-token' }) } },
      { provide: DeviceDetectService, useValue: { isIOSApp } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup } },
      { provide: HttpFileDownloadService, useValue: { httpGetDownload } },
    ],
  });
  const calendar = TestBed.inject(ICalOpenService);
  // The shell is reported ready after the services have been created and before a test uses them.
  shell.ready();
  return { calendar, downloaded, showErrorPopup, openInBrowserTab: shell.browser.openInBrowserTab };
}

// The rows go down the order of preference: the backend server comes before the frontend server,
// and the origin of the page is last.
it.each([
  { servers: { backendServer: 'https://backend.test', frontendServer: 'https://app.test' }, server: 'https://backend.test' },
  { servers: { backendServer: '', frontendServer: 'https://app.test' }, server: 'https://app.test' },
  { servers: { backendServer: '', frontendServer: '' }, server: location.origin },
])("the user's calendar is on $server", async ({ servers, server }) => {
  setUp({ servers });
  expect(await TestBed.inject(ICalService).getICalUrl()).toBe(`${server}/ical/anna/pass/mivora.ics`);
});

it('calendar files open in a browser tab on iOS, and are downloaded elsewhere', async () => {
  const event = 'https://backend.test/ical/anna/pass/session1';
  const programme = 'https://backend.test/api/v1/org/ical/expo/EN_US';
  for (const isIOSApp of [true, false]) {
    // The second round needs other providers, and a test module cannot be configured again once
    // something has been injected from it.
    TestBed.resetTestingModule();
    const { calendar, downloaded, openInBrowserTab } = setUp({ isIOSApp });
    await calendar.openEvent('session1');
    await calendar.openOrg('expo');
    // The token of an invitation is handed on as the `hyperlink` parameter, and without one the
    // URL has no query.
    await calendar.openOrg('expo', { token: 'invitation' });
    const urls = [event, programme, `${programme}?hyperlink=invitation`];
    // `flat` joins the arguments of the calls into one list, so this also checks that the tab gets
    // the URL and nothing else. Either list must be empty on the other platform: no file may be
    // both opened and downloaded.
    expect(openInBrowserTab.mock.calls.flat()).toEqual(isIOSApp ? urls : []);
    expect(downloaded.map(({ url }) => url)).toEqual(isIOSApp ? [] : urls);
  }
});

it('an account without a calendar is told so', async () => {
  // The account is known but has neither an id nor a pass for the calendar, so no URL can be
  // built.
  const { calendar, showErrorPopup, openInBrowserTab } = setUp({ isIOSApp: true, account: {} });
  await calendar.openEvent('session1');
  expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith(new Error('Calendar files are not available for your account.'));
  // The popup replaces the tab; a tab with an incomplete address must not open as well.
  expect(openInBrowserTab).not.toHaveBeenCalled();
});
