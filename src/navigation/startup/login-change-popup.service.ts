import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { ReloadService } from '@core/session/reload.service';
import { firstValueFrom, first, fromEvent } from 'rxjs';

/** Blocks the page when the user logs in or out in another tab, because it would mix the data of two accounts. */
@Injectable({ providedIn: 'root' })
export class LoginChangePopupService {
  private readonly session = inject(AuthPersistenceService);
  private readonly reload = inject(ReloadService);
  private readonly injector = inject(Injector);

  /** To be called once, at the start. */
  watchForLoginChange(): void {
    const user = this.session.getAuth()?.user;
    fromEvent(window, 'storage')
      .pipe(first(() => this.session.getAuth()?.user !== user))
      .subscribe(() => {
        log.warn('the login has changed in another tab');
        this.session.block();
        void this.show();
      });
  }

  private async show(): Promise<void> {
    const { GenericDialogService } = await importWhenConnected(() => import('@ui-kit/dialogs/generic-dialog.service'));
    const dialog = this.injector.get(GenericDialogService).open({
      title: $localize`:@@startup.login_change.title:Your login has changed`,
      text: $localize`:@@startup.login_change.text:You have logged in or out in another tab. Load this page again to go on.`,
      submitButton: { label: $localize`:@@notification_lib.error.reload_now:Reload` },
      closeOnNavigation: false,
    });
    await firstValueFrom(dialog);
    this.reload.loadRoot();
  }
}
