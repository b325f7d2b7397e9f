import { inject, Injectable, Injector } from '@angular/core';
import { pageRoot } from '@core/leaving/hidden-page';
import { Unfinished } from '@core/leaving/unfinished';
import { LostConnectionService } from '@core/requests/lost-connection.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { SessionTabs } from '@core/push/session-tabs';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { firstValueFrom } from 'rxjs';
import { LeaveGuardService } from './leave-guard.service';
import { namesPeople, type OrderOfPeople, unsent } from './unsent-entries';

/** Asks before the user logs out, if that loses something, or if they could neither log in again nor open the app without a connection. */
@Injectable({ providedIn: 'root' })
export class LogoutGuardService {
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly connection = inject(LostConnectionService);
  private readonly entries = inject(AccountStorageService);
  private readonly login = inject(LoginService);
  private readonly unfinished = inject(Unfinished);
  private readonly leaving = inject(LeaveGuardService);
  private readonly tabs = inject(SessionTabs);
  private readonly injector = inject(Injector);

  /** `place` is where the next user goes on: the part of a URL after "#". */
  async mayLogOut(place?: string): Promise<boolean> {
    const isConnected = this.network.isOnline.value && !(await firstValueFrom(this.connection.isLost));
    const losses = this.losses(place);
    if (await this.tabs.isAnyBusy()) losses.push($localize`:@@start.logout.tabs:What you have begun in other tabs will be lost.`);
    const isHidden = pageRoot() !== document; // as its session has ended
    if (isConnected && !losses.length && !isHidden) return this.leaving.mayEndPage(); // which offers to save a form
    if (this.unfinished.isAny('TYPED')) losses.push($localize`:@@start.logout.typed:What you have typed on this page will be lost.`);
    if (!isHidden && this.unfinished.isAny('CALL'))
      losses.push($localize`:@@phone_lib.leave.text:You are in a video call. If you continue, you leave it.`);
    return (isConnected && !losses.length) || this.ask(isConnected, losses);
  }

  /** What was not sent yet, in sentences. */
  private losses(place = ''): string[] {
    const taken = this.orderAt(place);
    const order = taken && this.entries.get<OrderOfPeople>(taken, 'TAB');
    const kept = unsent.flatMap(({ key, isAny, loss, otherLoss }) => {
      const isAnyLost = this.entries.getAll<never>(key).some(([it, value]) => it !== taken && isAny(value));
      return isAnyLost ? [(taken && otherLoss) || loss] : [];
    });
    if (order && namesPeople(order, this.login.email()))
      kept.push($localize`:@@ticket_shop.logout:The names that you have entered for the tickets will be lost.`);
    if (this.unfinished.isAny('SENDING')) kept.push($localize`:@@start.logout.running:What is still being uploaded or saved will be lost.`);
    return [...new Set(kept)];
  }

  /** The key of the order that begins anew at an address of the ticket shop, as that names the same tickets. */
  private orderAt(place: string) {
    const [, orgId, query] = /^\/ngx-shop\/([^;?]+)[^?]*\?(.+)/.exec(place) ?? [];
    const key = `Mivora-ticket-shop-${orgId}` as const;
    const named = new URLSearchParams(query);
    const items = this.entries.get<OrderOfPeople>(key, 'TAB')?.items ?? [];
    return orgId && items.every(({ ticketCategoryId }) => named.has(ticketCategoryId ?? '')) ? key : undefined;
  }

  private async ask(isConnected: boolean, losses: readonly string[]): Promise<boolean> {
    const { GenericDialogService } = await import('../startup/session-services'); // which are there already
    const offline = $localize`:@@start.logout.offline.text:You need a connection to log in again, and cannot use the app until then.`;
    const question = this.injector.get(GenericDialogService).open({
      title: isConnected ? $localize`:@@start.logout.now:Log out now?` : $localize`:@@start.logout.offline:Log out without a connection?`,
      text: [...(isConnected ? [] : [offline]), ...losses].join(' '),
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: { label: $localize`:@@start.logout:Log out`, action: true, kind: 'danger' },
      clickOutsideToClose: true,
    });
    return (await firstValueFrom(question)) === true;
  }
}
