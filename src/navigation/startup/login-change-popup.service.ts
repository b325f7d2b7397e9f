import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { hidePage } from '@core/leaving/hidden-page';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { type Jwt, OrgAnonJwt } from '@core/session/jwt';
import { ReloadService } from '@core/session/reload.service';
import { VisitService } from '@core/session/visit.service';
import { first, firstValueFrom, fromEvent, merge } from 'rxjs';
import { ClosedVisitService } from './closed-visit.service';

const loginHasChanged = {
  title: $localize`:@@startup.login_change.title:Your login has changed`,
  text: $localize`:@@startup.login_change.text:You have logged in or out in another tab. Load this page again to continue.`,
};

const visitHasEnded = {
  title: $localize`:@@startup.visit_end.title:Your visit has ended`,
  text: $localize`:@@startup.visit_end.text:You have ended it in another tab, or the event is no longer open to visitors without an account. Load this page again to continue.`,
};

/** Blocks and hides the page when the user logs in or out in another tab: it would mix the data of two accounts, or show them to the next one. */
@Injectable({ providedIn: 'root' })
export class LoginChangePopupService {
  private readonly session = inject(AuthPersistenceService);
  private readonly visits = inject(VisitService);
  private readonly reload = inject(ReloadService);
  private readonly closedVisit = inject(ClosedVisitService);
  private readonly injector = inject(Injector);

  /** To be called once, at the start. */
  watchForLoginChange(): void {
    const jwt = this.session.getAuth();
    const user = jwt?.user;
    // A page that Back shows again as it was left has missed the changes.
    merge(fromEvent(window, 'storage'), fromEvent(window, 'pageshow'))
      .pipe(first(() => this.session.getAuth()?.user !== user))
      .subscribe(() => {
        log.warn('the login has changed in another tab');
        const isOwn = (!jwt || jwt instanceof OrgAnonJwt) && !!this.session.getAuth()?.decoded.accountId && this.visits.isOwn('TAB');
        const notice = jwt instanceof OrgAnonJwt && !this.session.getAuth() ? visitHasEnded : loginHasChanged;
        this.session.block();
        if (user || !isOwn) hidePage(notice.title, true);
        void this.show(notice, isOwn, jwt);
      });
  }

  /** A visitor who has logged in goes on where they were. Other screens are not for the next one. */
  private async show(notice: typeof loginHasChanged, isOwn: boolean, jwt: Jwt | undefined): Promise<void> {
    const { GenericDialogService } = await importWhenConnected(() => import('@ui-kit/dialogs/generic-dialog.service'));
    const dialog = this.injector.get(GenericDialogService).open({
      ...notice,
      submitButton: { label: $localize`:@@notification_lib.error.reload_now:Reload` },
      closeOnNavigation: false,
    });
    await firstValueFrom(dialog);
    const isSignin = location.hash.startsWith('#/ngx-signin');
    if (isOwn && !isSignin) this.reload.load(location.href);
    else if (notice === visitHasEnded && this.visits.isOpen && !this.session.isAnyStored && !isSignin)
      this.closedVisit.leave(location.hash.slice(1), jwt);
    else this.reload.loadRoot();
  }
}
