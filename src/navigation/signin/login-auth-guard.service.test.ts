import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { Subject } from 'rxjs';
import { LoginAuthGuardService } from './login-auth-guard.service';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

it.each([true, false])('a screen that needs an account, opened by somebody logged in: %s', async (isLoggedIn) => {
  const dialog = new Subject<undefined>();
  const open = vi.fn(() => dialog);
  const askForLogin = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: LoginService, useValue: { isLoggedIn: () => isLoggedIn } },
      { provide: GenericDialogService, useValue: { open } },
      { provide: LoginSigninLibRouteService, useValue: { askForLogin } },
    ],
  });
  const done = TestBed.inject(LoginAuthGuardService).mustBeLoggedIn();
  if (!isLoggedIn) {
    expect(open).toHaveBeenCalledWith(expect.objectContaining({ title: 'Login Required' }));
    await Promise.resolve();
    expect(askForLogin).not.toHaveBeenCalled();
    dialog.complete(); // closed without the button
  }
  await done;
  expect(open).toHaveBeenCalledTimes(isLoggedIn ? 0 : 1);
  expect(askForLogin).toHaveBeenCalledTimes(isLoggedIn ? 0 : 1);
});
