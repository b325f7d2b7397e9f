import { ApplicationRef, inject, Injectable, Injector } from '@angular/core';
import { servedVersion } from '@core/lazy-load/missing-code';
import { BackService } from '@core/leaving/back.service';
import { PageHistory } from '@core/leaving/page-history';
import { giveUp, typedFields } from '@core/leaving/typed-text';
import { Unfinished } from '@core/leaving/unfinished';
import { ERROR_NOTIFICATION } from '@core/requests/interceptors';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { AccountStorageService } from '@core/session/account-storage.service';
import { SECOND } from '@core/time/time-units';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { UIRouter } from '@uirouter/angular';
import { unsent } from './unsent-entries';

/**
 * What happens before the user leaves a screen in any way: by Back, the arrow, a link, a menu, an address or a reload. Back closes what is
 * open on top, and stays. Otherwise the user is asked if typed text would be lost, or a call would end.
 */
@Injectable({ providedIn: 'root' })
export class LeaveGuardService {
  private readonly history = inject(PageHistory);
  private readonly back = inject(BackService);
  private readonly entries = inject(AccountStorageService);
  private readonly unfinished = inject(Unfinished);
  private readonly calls = inject(CallGuardService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly app = inject(ApplicationRef);
  private readonly injector = inject(Injector);

  start(): void {
    this.history.holdsBack = (steps, isOwn) => {
      if (steps < 0 && !isOwn && this.back.closeTop()) return true;
      if (steps === -1) giveUp(typedFields().filter((it) => it.closest('.mv-next-page'))); // the page before keeps it
      // Whether a field that has just been typed into is unsaved shows after the next change detection, which would come too late.
      this.app.tick();
      if (!this.isHeld) return false;
      void this.mayLeaveScreen().then((may) => (may ? this.history.go(steps) : undefined));
      return true;
    };
    const beforeLoading = { priority: 0.6 }; // the code of the next screen can take long, or fail
    this.injector.get(UIRouter).transitionService.onBefore(
      {},
      (transition) => {
        const { custom } = transition.options();
        const leavesPage = transition.exiting().length > 0 && !custom?.keepsOverlays;
        return leavesPage && this.isHeld ? this.mayLeaveScreen() : undefined;
      },
      beforeLoading,
    );
    this.unfinished.add('TYPED', () => typedFields().length > 0);
    this.unfinished.add('CALL', () => this.calls.isInCall);
    this.unfinished.add('KEPT', () => this.hasDrafts());
  }

  /** Also true when nothing was typed. */
  async mayLeave(): Promise<boolean> {
    if (!typedFields().length) return true;
    const { DialogService } = await import('@ui-kit/dialogs/dialog.service');
    return this.injector.get(DialogService).mayLose(typedFields());
  }

  /** For what loads the page anew, which also ends a call. Without a connection, the page stays: the browser could only show an error. */
  async mayLeavePage(): Promise<boolean> {
    const { isOnline, isAnswered } = this.network;
    if (isOnline.value && (isAnswered.value || (await servedVersion(5 * SECOND)))) return this.mayEndPage();
    this.injector.get(ERROR_NOTIFICATION).showNoNetworkToast();
    return false;
  }

  /** The same, whether there is a connection or not. */
  async mayEndPage(): Promise<boolean> {
    return (await this.mayLeave()) && this.calls.mayEnd();
  }

  private hasDrafts(): boolean {
    const isLost = ({ key, isAny, isComingBack }: (typeof unsent)[number]) =>
      this.entries.getAll<never>(key, 'TAB').some(([, value]) => isAny(value) && !isComingBack?.(value));
    return !this.entries.isPhoneApp && unsent.some(isLost);
  }

  private get isHeld(): boolean {
    return this.unfinished.isAny('TYPED') || this.calls.isOnScreen;
  }

  private async mayLeaveScreen(): Promise<boolean> {
    return (await this.mayLeave()) && (!this.calls.isOnScreen || this.calls.mayEnd());
  }
}
