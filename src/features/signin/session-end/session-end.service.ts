import { inject, Injectable } from '@angular/core';
import { isSignin } from '@core/hyperlinks/hyperlink.api';
import { OVER_HIDDEN_PAGE } from '@core/leaving/hidden-page';
import { OnlineFacade } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import type { Jwt } from '@core/session/jwt';
import { OpenedPlaceService } from '@navigation/guards/opened-place.service';
import { MivoraInternalUrlToHyperlinkService } from '@navigation/hyperlinks/mivora-internal-url-to-hyperlink.service';
import { SessionLinkService } from '@navigation/hyperlinks/session-link.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { firstValueFrom, takeUntil } from 'rxjs';
import { SessionEndDialogComponent } from './session-end-dialog.component';

/** Screens that log in. */
const logins = /^ngx-signin\.(?:email-validation|link-expired|login|password-reset)/;

@Injectable({ providedIn: 'root' })
export class SessionEndService {
  private readonly dialogs = inject(DialogService);
  private readonly session = inject(AuthPersistenceService);
  private readonly online = inject(OnlineFacade);
  private readonly opened = inject(OpenedPlaceService);
  private readonly urls = inject(MivoraInternalUrlToHyperlinkService);
  private readonly sessionLinks = inject(SessionLinkService);

  /**
   * Asks the user to log in again, over the page, which then goes on as it is. Resolves when the dialog is closed. Visitors can close it to
   * look at the page, and are asked again with the next call.
   */
  async ask(jwt: Jwt): Promise<void> {
    if (logins.test(this.opened.stateName) || (await this.isLinkEnough())) return;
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

  /** The link that is being opened logs in by itself, or its page says that it is for somebody else. */
  private async isLinkEnough(): Promise<boolean> {
    const token = this.urls.token(this.opened.link ?? '');
    if (!token) return false;
    try {
      const link = await this.urls.hyperlink(token);
      return isSignin(link.action) || !!(await this.sessionLinks.otherOwner(link));
    } catch {
      return false;
    }
  }
}
