import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';

/** Redirects home a logged-in user who goes back to the login or reloads it. The app itself may open it, to switch accounts. */
export const isNotLoggedIn: CanActivateFn = () => {
  const { navigated, currentNavigation } = inject(Router);
  const isLedByApp = navigated && currentNavigation()?.trigger === 'imperative';
  if (isLedByApp || !inject(LoginService).isLoginFull()) return true;
  void inject(HomeLibRouteService).gotoRoot();
  return false;
};
