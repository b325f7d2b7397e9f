/*
 * Builds the view model of the first screen from small configurations, and checks its buttons,
 * help and logo and what a press does. `viewOf` replaces the injector for each configuration and
 * returns the final view. Tests that go on to press a button take the view model and the services
 * from that same injector.
 */
import { TestBed } from '@angular/core/testing';
import { CameraService } from '@core/config/camera.service';
import { APP_CONFIG } from '@core/config/config.service';
import type { SigninOverride } from '@core/config/deployment.api';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { lastValueFrom, of } from 'rxjs';
import { SigninStore } from '../signin-store';
import { provideSignin } from '../signin.testing';
import { TicketMenuViewModel } from './ticket-menu.view-model';

/**
 * Covers the three cases of a provider: a key alone gives a button with the edition's label, a
 * `button` of its own goes before that, and without a key there is no button.
 */
const loginProviders = {
  HARBOUR: { name: 'Harbour ID', key: 'harbour' },
  PIER: { name: 'Pier', key: 'pier', button: { label: 'Members', orgId: 'club' } },
  ZEVODAZOVOD: { name: 'Tickets' },
};

/**
 * The overrides are filed under "fairs", which is also the edition's id unless `edition` replaces
 * it. With the id "other" the override has no effect, as the last row of the table shows.
 */
function viewOf(edition: object, ticketMenu?: SigninOverride['ticketMenu'], hasCamera = true) {
  const config = {
    whitelabel: { agencyId: 'fairs', ...edition },
    deployment: { loginProviders, signinOverrides: { fairs: { ticketMenu } } },
  };
  // Reset first, because a test may have used the injector already, and it cannot be configured
  // after that.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      provideSignin(),
      TicketMenuViewModel,
      { provide: APP_CONFIG, useValue: config },
      { provide: CameraService, useValue: { hasCamera: of(hasCamera) } },
    ],
  });
  // The view comes first without the code button and again when the camera is known. The stream
  // then completes, so the last value is the settled one.
  return lastValueFrom(TestBed.inject(TicketMenuViewModel).view);
}

const [join, login] = ['Join event or community: JOIN', 'Log in: LOGIN'];

it.each<[object, SigninOverride['ticketMenu'], readonly string[]]>([
  [{}, undefined, [join, login]],
  [{ loginVia: 'GOOGLE' }, undefined, [join, 'Login with mivora or social network: LOGIN_OAUTH LoginVia.GOOGLE', login]],
  [{ loginVia: 'GOOGLE', name: 'Townway' }, undefined, [join, 'Login with Townway or social network: LOGIN_OAUTH LoginVia.GOOGLE', login]],
  [{ loginVia: 'HARBOUR', loginButton: 'Staff', loginOrgId: 'expo' }, undefined, [join, 'Staff: LOGIN_OAUTH LoginVia.HARBOUR expo', login]],
  [{ loginVia: 'PIER', loginButton: 'Staff', loginOrgId: 'expo' }, undefined, [join, 'Members: LOGIN_OAUTH LoginVia.PIER club', login]],
  [{ loginVia: 'ZEVODAZOVOD' }, undefined, [join, login]],
  [{}, { joinButton: false, loginButton: { label: 'Guests' } }, ['Guests: LOGIN']],
  [{}, { joinButton: { label: 'Staff', loginVia: 'GOOGLE' } }, ['Staff: LOGIN_OAUTH LoginVia.GOOGLE', login]],
  [{}, { codeButton: true }, [join, login, 'Scan QR code: SCAN_CODE']],
  [{ agencyId: 'other' }, { joinButton: false }, [join, login]],
])('the first screen of the edition %j, changed by %j, has its buttons', async (edition, override, expected) => {
  const { buttons } = await viewOf(edition, override);
  // A missing `orgId` is joined as an empty text, and `trim` removes the blank that it leaves.
  // Staff with HARBOUR and "expo" gives "Staff: LOGIN_OAUTH LoginVia.HARBOUR expo".
  expect(buttons.map(({ label, event }) => `${label}: ${Object.values(event).join(' ').trim()}`)).toEqual(expected);
});

it('leads somebody who has opened a page that needs a login to the login first', async () => {
  TestBed.inject(WantedPlaceService).remember('/org/expo/home');
  const { help, buttons } = await viewOf({ loginHelp: 'Ask us.' });
  expect(help).toContain('Log in to open');
  expect(buttons[0]!.event).toEqual({ type: 'LOGIN' });
  // The remembered place has outlived the injector that `viewOf` replaced, so it is taken out
  // here, or the next tests would find it too.
  TestBed.inject(WantedPlaceService).take();
});

it("has the customer's provider lead back to the link that the user came with", async () => {
  const { buttons } = await viewOf({ loginVia: 'HARBOUR', loginOrgId: 'club' });
  const hyperlink: Hyperlink = { action: { actionType: 'ORG_INVITE', orgId: 'expo', interactive: true }, token: 'invitation' };
  // Set after the buttons were built: the link is read when one is pressed.
  TestBed.inject(SigninStore).updateUser({ hyperlink });
  const loginVia = vi.spyOn(TestBed.inject(OAuthLoginService), 'loginVia').mockResolvedValue();
  await TestBed.inject(TicketMenuViewModel).handle(buttons[1]!.event);
  expect(loginVia).toHaveBeenCalledExactlyOnceWith(expect.anything(), 'club', hyperlink);
});

it('shows which button was pressed until its screen has come', async () => {
  const login = (await viewOf({})).buttons.at(-1)!.event;
  let show = () => {};
  // The promise runs its callback at once, so `show` can already end the opening when `handle` is
  // called.
  const screen = new Promise<void>((shown) => (show = shown));
  vi.spyOn(TestBed.inject(LoginSigninLibRouteService), 'gotoLoginEmail').mockReturnValue(screen);
  const viewModel = TestBed.inject(TicketMenuViewModel);
  const handled = viewModel.handle(login);
  // Checked before anything is awaited, and by identity: the event is the very object of the
  // pressed button.
  expect(viewModel.opening()).toBe(login);
  show();
  await handled;
  expect(viewModel.opening()).toBeUndefined();
});

it('offers no code on a device without camera', async () => {
  expect((await viewOf({}, { codeButton: true }, false)).buttons).toHaveLength(2);
});

it("shows the deployment's help and logo size before those of the edition", async () => {
  const edition = { logo: 'logo.svg', loginHelp: 'Ask us.' };
  expect(await viewOf(edition)).toMatchObject({ help: 'Ask us.', logo: { size: '150px' } });
  // The override has only a size for the logo, so the URL still comes from the edition.
  const changed = await viewOf(edition, { loginHelp: 'Ask them.', headerLogo: { size: '90%' } });
  expect(changed).toMatchObject({ help: 'Ask them.', logo: { url: 'logo.svg', size: '90%' } });
});
