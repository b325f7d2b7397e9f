import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { onlineOrLater, servedVersion } from '@core/lazy-load/missing-code';
import { hidePage } from '@core/leaving/hidden-page';
import { namesScreen } from '@core/leaving/left-screen';
import { typedFields } from '@core/leaving/typed-text';
import { log } from '@core/log/logger';
import { doubtSince, firstChangeNow } from '@core/requests/doubts';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { connectionFailed } from '@core/requests/outage';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { ReloadService } from '@core/session/reload.service';
import { type Outcome, outcomeError, type Reactions, somethingWentWrong } from '@core/view-model/user-action';
import {
  BehaviorSubject,
  defer,
  filter,
  firstValueFrom,
  from,
  lastValueFrom,
  type Observable,
  repeat,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import { CallGuardService } from '../dialogs/call-guard.service';
import { DialogService } from '../dialogs/dialog.service';
import type { GenericDialogButton, GenericDialogOptions } from '../dialogs/generic-dialog.component';
import { GenericDialogService } from '../dialogs/generic-dialog.service';
import { ToastService } from '../toasts/toast.service';

type Action = 'ack' | 'force-reload';

const acknowledge: GenericDialogButton<Action> = { action: 'ack', label: $localize`:@@notification_lib.error.OK:OK` };
const forceReload: GenericDialogButton<Action> = { action: 'force-reload', label: $localize`:@@notification_lib.error.reload_now:Reload` };

/** How long the outage popup is delayed, in milliseconds, so that the popup of the failed action can come first. */
const OUTAGE_DELAY = 100;
/** How long the server may take to answer before the user reads that there is no connection, in milliseconds. */
const PATIENCE = 500;

interface Popup {
  readonly closed: Promise<void>;
  /** How many failures it tells of. One that has turned out to be none does not count. */
  readonly failures: BehaviorSubject<number>;
}

/** Tells the user in a popup that something failed. One popup shows at a time; the others are queued, without duplicates. */
@Injectable({ providedIn: 'root' })
export class ErrorNotificationService {
  private readonly calls = inject(CallGuardService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly config = inject(ConfigService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly session = inject(AuthPersistenceService);
  private readonly forms = inject(DialogService);
  private readonly toasts = inject(ToastService);
  private readonly reloadService = inject(ReloadService);
  private readonly popups = new Map<string, Popup>();
  /** When the last popup was asked for. */
  private askedAt = -Infinity;
  private outagePopup?: Promise<void>;

  /** Resolves when the user has closed the popup. A lost connection adds nothing to the popup of the outage. */
  showErrorPopup(failure: string | Error, title = somethingWentWrong): Promise<void> {
    log.error('showing error popup:', title);
    const text = typeof failure === 'string' ? failure : failure.message;
    // Known by the text, as any other one about an outage adds something: what has failed, or that nobody knows whether it was done.
    if (this.outagePopup && text === connectionFailed) return this.outagePopup;
    return this.show(title, text, acknowledge).closed;
  }

  /**
   * For a change or call whose screen has no place for an error: shows a refusal in a popup, and returns whether it worked. Whoever has left
   * that screen reads which it was. If nobody knows in time how it ends, a popup says so, and closes when it has worked, as who tries again would
   * undo it. This then resolves to false at once: what follows a late success as well stands in the `change` itself.
   */
  follow<T extends Outcome>(change: Observable<T>, refused?: Reactions<T>['refused'], unsure?: string): Promise<boolean> {
    const named = namesScreen();
    let shown: string | undefined;
    let popup: Popup | undefined;
    const tell = (outcome: T) => {
      const error = outcomeError(outcome, refused, unsure);
      if (error === shown) return error;
      popup?.failures.next(popup.failures.value - 1);
      if (error) void this.showErrorPopup(named(error));
      popup = error ? this.popups.get(keyOf(somethingWentWrong, named(error))) : undefined;
      return (shown = error);
    };
    return new Promise((resolve, reject) => {
      const told = (outcome: T) => resolve(!tell(outcome));
      const doubts = doubtSince(firstChangeNow()).subscribe((doubt) => doubt && told(doubt as T));
      lastValueFrom(change)
        .finally(() => doubts.unsubscribe())
        .then(told, reject);
    });
  }

  showGenericErrorPopup(): void {
    log.error('showing generic error popup');
    const text = $localize`:@@notification_lib.error.popup.generic.text:We have been notified of the error and are truly sorry for the inconvenience this may cause, try reloading. If the error continues to persist please do not hesitate to contact us at`;
    void this.show(somethingWentWrong, `${text} ${this.config.supportEmail}`, forceReload);
  }

  showNewVersionPopup(): void {
    void this.show(
      $localize`:@@notification_lib.version.a_new_mivora_version_is_available:A new mivora version is available`,
      $localize`:@@notification_lib.version.replaced.text:This page still has the old version, which can no longer open everything. Reload it to continue.`,
      forceReload,
      'kiv-outdated-app-version',
    );
  }

  /** Skipped when another popup reports a failure, so that one failed action gives one popup. */
  showServiceNotAvailablePopup(failedAt = performance.now()): void {
    setTimeout(() => {
      // The other popup may have been closed already.
      if (!this.popups.size && this.askedAt < failedAt)
        this.outagePopup = this.showOutage().closed.finally(() => (this.outagePopup = undefined));
    }, OUTAGE_DELAY);
  }

  private showOutage(): Popup {
    return this.show(
      $localize`:@@notification_lib.error.popup.servicenotreachable.title:Service currently not reachable`,
      $localize`:@@notification_lib.error.popup.servicenotreachable.text:Please try again in a few moments.`,
      acknowledge,
    );
  }

  showNoNetworkToast(): void {
    this.toasts.noNetworkToast();
  }

  /** After a logout, nobody sees the screen any more. Back, which closes dialogs, leads nowhere meanwhile. */
  async waitForNetwork(goOn: () => void): Promise<void> {
    const title = $localize`:@@notification.toast:No network connection`;
    if (this.session.isLoggedOut) hidePage(title, true);
    const served = untilServed();
    const isOver = from(served);
    const notice: GenericDialogOptions = {
      title,
      text: $localize`:@@page_load.waits:The page will load as soon as you are connected.`,
      isOver,
    };
    const notices = defer(() => this.dialogs.open({ ...notice, closeOnNavigation: false })).pipe(repeat());
    timer(PATIENCE)
      .pipe(
        switchMap(() => notices),
        takeUntil(isOver),
      )
      .subscribe();
    await served;
    goOn();
  }

  private show(title: string, text: string, submitButton: GenericDialogButton<Action>, iconName = 'kiv-error'): Popup {
    const key = keyOf(title, text);
    const shown = this.popups.get(key);
    if (shown) {
      shown.failures.next(shown.failures.value + 1);
      return shown;
    }
    this.askedAt = performance.now();
    const failures = new BehaviorSubject(1);
    const isOver = failures.pipe(filter((count) => !count));
    const closed = Promise.allSettled([...this.popups.values()].map((it) => it.closed))
      .then(() => (failures.value ? this.open({ title, text, submitButton, iconName, isOver }) : undefined))
      .finally(() => this.popups.delete(key));
    const popup = { closed, failures };
    this.popups.set(key, popup);
    return popup;
  }

  private async open(options: GenericDialogOptions<Action>): Promise<void> {
    const action = await firstValueFrom(this.dialogs.open({ ...options, closeButton: true, closeOnNavigation: false }));
    if (action !== 'force-reload') return;
    if (!this.network.isOnline.value) return this.showNoNetworkToast();
    if (!(await this.forms.mayLose(typedFields())) || !(await this.calls.mayEnd())) return;
    this.reloadService.force(location.href);
  }
}

async function untilServed(): Promise<void> {
  while (!(await servedVersion())) await onlineOrLater();
}

function keyOf(title: string, text: string): string {
  return `${title}\n${text}`;
}
