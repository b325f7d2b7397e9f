import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginService } from '@core/session/login.service';
import { ReloadService } from '@core/session/reload.service';
import { Observable, of } from 'rxjs';

export interface StartView {
  /** Absent while nobody is logged in. */
  readonly email?: string;
}

export type StartEvent = { readonly type: 'LOGIN' } | { readonly type: 'LOGOUT' };

@Injectable()
export class StartViewModel {
  private readonly login = inject(LoginService);
  private readonly session = inject(AuthPersistenceService);
  private readonly reload = inject(ReloadService);
  private readonly urlRouter = inject(Router);

  /** A change of the session ends in a page load, so one view is enough. */
  readonly view: Observable<StartView> = of({ email: this.login.isLoggedIn() ? this.login.email() : undefined });

  handle(event: StartEvent): void {
    switch (event.type) {
      case 'LOGIN':
        void this.urlRouter.navigateByUrl('/ngx-signin/login/password');
        return;
      case 'LOGOUT':
        this.session.clearAuth();
        this.reload.loadRoot();
        return;
    }
  }
}
