import { Location } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

/** Back navigation for the buttons of the sign-in screens; the browser's back button does the same. */
@Injectable({ providedIn: 'root' })
export class LoginBackRouteService {
  private readonly location = inject(Location);
  private readonly history = inject(PageHistory);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly login = inject(LoginService);
  private readonly injector = inject(Injector);

  /** Goes to the previous screen. If the user came from outside, goes home, or to the first sign-in screen before the login. */
  goBack(): void {
    if (this.history.used) void this.history.go(-1);
    else void (this.login.isLoginFull() ? this.injector.get(HomeLibRouteService).gotoRoot() : this.routes.gotoTicketMenu());
  }

  /** Called by screens that only redirect, before they do so. It also removes a link's token from the browser's history. */
  doNotGoBackToCurrentState(): void {
    this.location.replaceState('/');
  }
}
