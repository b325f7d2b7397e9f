import { inject, Injectable, Injector } from '@angular/core';
import { LostConnectionService } from '@core/requests/lost-connection.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { firstValueFrom } from 'rxjs';
import { LeaveGuardService } from './leave-guard.service';

/** Asks before the user logs out without a connection: they could neither log in again nor open the app. */
@Injectable({ providedIn: 'root' })
export class LogoutGuardService {
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly connection = inject(LostConnectionService);
  private readonly leaving = inject(LeaveGuardService);
  private readonly injector = inject(Injector);

  async mayLogOut(): Promise<boolean> {
    const isConnected = this.network.isOnline.value && !(await firstValueFrom(this.connection.isLost));
    return (isConnected || (await this.ask())) && this.leaving.mayEndPage();
  }

  private async ask(): Promise<boolean> {
    const { GenericDialogService } = await import('../startup/session-services'); // which are there already
    const question = this.injector.get(GenericDialogService).open({
      title: $localize`:@@start.logout.offline:Log out without a connection?`,
      text: $localize`:@@start.logout.offline.text:You need a connection to log in again, and cannot use the app until then. Messages that have not been sent yet will be lost.`,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: { label: $localize`:@@start.logout:Log out`, action: true, kind: 'danger' },
      clickOutsideToClose: true,
    });
    return (await firstValueFrom(question)) === true;
  }
}
