import { inject, Injectable } from '@angular/core';
import { OVER_HIDDEN_PAGE } from '@core/leaving/hidden-page';
import { OnlineFacade } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import type { Jwt } from '@core/session/jwt';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { firstValueFrom, takeUntil } from 'rxjs';
import { SessionEndDialogComponent } from './session-end-dialog.component';

@Injectable({ providedIn: 'root' })
export class SessionEndService {
  private readonly dialogs = inject(DialogService);
  private readonly session = inject(AuthPersistenceService);
  private readonly online = inject(OnlineFacade);

  /**
   * Asks the user to log in again, over the page, which then goes on as it is. Resolves when the dialog is closed. Visitors can close it to
   * look at the page, and are asked again with the next call.
   */
  async ask(jwt: Jwt): Promise<void> {
    const dialog = this.dialogs.open(SessionEndDialogComponent, {
      size: 'small',
      isModal: 'CLICKS',
      autoFocus: '[name=password]',
      closeOnNavigation: false,
      panelClass: ['mv-passing', OVER_HIDDEN_PAGE],
    });
    const closed = dialog.afterClosed();
    this.session
      .renewed(jwt)
      .pipe(takeUntil(closed))
      .subscribe(() => {
        dialog.close();
        this.online.backendIsBack(new Date()); // messages may have been missed
      });
    await firstValueFrom(closed, { defaultValue: undefined });
  }
}
