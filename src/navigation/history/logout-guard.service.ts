import { inject, Injectable, Injector } from '@angular/core';
import { pageRoot } from '@core/leaving/hidden-page';
import { typedFields } from '@core/leaving/typed-text';
import { LostConnectionService } from '@core/requests/lost-connection.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { SessionTabs } from '@core/push/session-tabs';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { ReloadService } from '@core/session/reload.service';
import { firstValueFrom, map, merge, timer } from 'rxjs';
import { LeaveGuardService } from './leave-guard.service';
import { namesPeople, type OrderOfPeople, unsent } from './unsent-entries';

/** Other tabs answer at once, unless the browser has put them to sleep. */
const ANSWER_MS = 200;

/** Asks before the user logs out, if that loses something, or if they could neither log in again nor open the app without a connection. */
@Injectable({ providedIn: 'root' })
export class LogoutGuardService {
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly connection = inject(LostConnectionService);
  private readonly entries = inject(AccountStorageService);
  private readonly login = inject(LoginService);
  private readonly reload = inject(ReloadService);
  private readonly leaving = inject(LeaveGuardService);
  private readonly tabs = inject(SessionTabs);
  private readonly injector = inject(Injector);

  /** To be called once, at the start: tells other tabs whether a logout there would cut something short here. */
  answerTabs(): void {
    this.tabs.heard('LEAVING').subscribe(() => {
      if (!dispatchEvent(new Event('beforeunload', { cancelable: true }))) this.tabs.tell('BUSY', null);
    });
  }

  /** `place` is where the next user goes on: the part of a URL after "#". */
  async mayLogOut(place?: string): Promise<boolean> {
    const isConnected = this.network.isOnline.value && !(await firstValueFrom(this.connection.isLost));
    const losses = this.losses(place);
    if (await this.isBusyElsewhere()) losses.push($localize`:@@start.logout.tabs:What you have begun in other tabs will be lost.`);
    if ((!isConnected || losses.length) && !(await this.ask(isConnected, losses))) return false;
    return isPageHidden() || this.leaving.mayEndPage();
  }

  /** In sentences. `LeaveGuardService` asks about forms, which it can save, but not those of a page whose session has ended. */
  private losses(place = ''): string[] {
    const taken = this.orderAt(place);
    const order = taken && this.entries.get<OrderOfPeople>(taken, 'TAB');
    const kept = unsent.flatMap(({ key, isAny, loss, otherLoss }) => {
      const isAnyLost = this.entries.getAll<never>(key).some(([it, value]) => it !== taken && isAny(value));
      return isAnyLost ? [(taken?.startsWith(key) && otherLoss) || loss] : [];
    });
    if (order && namesPeople(order, this.login.email()))
      kept.push($localize`:@@ticket_shop.logout:The names that you have entered for the tickets will be lost.`);
    if (this.reload.isHeldBack()) kept.push($localize`:@@start.logout.running:What is still being uploaded or saved will be lost.`);
    if (isPageHidden() && typedFields().length) kept.push($localize`:@@start.logout.typed:What you have typed on this page will be lost.`);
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

  private isBusyElsewhere(): Promise<boolean> {
    const busy = this.tabs.heard('BUSY').pipe(map(() => true));
    const answer = firstValueFrom(merge(busy, timer(ANSWER_MS).pipe(map(() => false))));
    this.tabs.tell('LEAVING', null);
    return answer;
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

function isPageHidden(): boolean {
  return pageRoot() !== document;
}
