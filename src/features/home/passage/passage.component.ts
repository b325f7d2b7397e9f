import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, type OnInit, type Signal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { linkError, RepeatableLinkError } from '@core/hyperlinks/hyperlink-error';
import { longFirstWait } from '@core/lazy-load/first-wait';
import { log } from '@core/log/logger';
import { doubtSince, firstChangeNow, giveUpSince } from '@core/requests/doubts';
import { errorTextOf, invalidLink } from '@core/requests/refusal';
import { SECOND } from '@core/time/time-units';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { LoginCodeLibRouteService } from '@navigation/screens/login-code-lib-route.service';
import { isPassage } from '@navigation/states/state-declaration';
import { UIRouter } from '@uirouter/angular';
import { firstValueFrom, from, map, timer } from 'rxjs';

/** Whether no other screen has been open before, apart from those that only lead on. */
export function injectIsStart(): boolean {
  const last = inject(UIRouter).globals.successfulTransitions.peekTail();
  return !last || isPassage(last.$from());
}

/** Whether the user has waited for some seconds: at the start of the app from its first moment on. */
export function injectSlow(): Signal<boolean | undefined> {
  return toSignal(from(injectIsStart() ? longFirstWait() : firstValueFrom(timer(3 * SECOND))).pipe(map(() => true)));
}

/**
 * Waits for a task that navigates to a screen. If the task fails, or nobody knows how it ends, shows the error, a way to the home screen, and the
 * button in it, if any. Other content shows while it waits, in place of a word after some seconds.
 */
@Component({
  selector: 'kiv-home-lib-passage',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    @if (error(); as error) {
      <h1>{{ error }}</h1>
      @if (error === invalidLink) {
        <p i18n="@@passage.invalid_link">
          Please check that it is complete, or ask the organisers of your event for a new one. If you have a join code, you can enter it
          here.
        </p>
        <button matButton="filled" (click)="codes.gotoAddCode()">
          <ng-container i18n="@@login_signin_lib.search_ticket_code.enter_join_code">Enter join code</ng-container>
        </button>
      }
      @if (canTryAgain()) {
        <button matButton="filled" (click)="router.stateService.reload()" i18n="@@button_label.try_again">Try again</button>
      }
      <button [matButton]="canTryAgain() || error === invalidLink ? 'outlined' : 'filled'" (click)="home.goHome()">
        <ng-container i18n="@@feature_home_lib.root.go_home">Go Home</ng-container>
      </button>
      <ng-content select="button" />
    } @else {
      <div class="mv-passage" role="progressbar" aria-label="Loading" i18n-aria-label="@@login_signin_lib.loading"></div>
      <ng-content>
        <p class="waiting" role="status">
          @if (isSlow()) {
            <ng-container i18n="@@org_admin.grid.loading">Still loading…</ng-container>
          }
        </p>
      </ng-content>
    }
  `,
  styleUrl: './passage.component.scss',
})
export class PassageComponent implements OnInit {
  readonly way = input.required<Promise<void>>();
  protected readonly invalidLink = invalidLink;
  protected readonly codes = inject(LoginCodeLibRouteService);
  protected readonly home = inject(LoginDependentHomeRouteService);
  protected readonly router = inject(UIRouter);
  protected readonly canTryAgain = signal(false);
  protected readonly error = signal<string | undefined>(undefined);
  protected readonly isSlow = injectSlow();

  private readonly firstChange = firstChangeNow();
  private readonly doubts = doubtSince(this.firstChange).subscribe((doubt) => this.show(doubt && linkError(doubt)));

  constructor() {
    // Whoever has gone on is not led away by a late answer.
    inject(DestroyRef).onDestroy(() => giveUpSince(this.firstChange));
  }

  async ngOnInit(): Promise<void> {
    try {
      await this.way().finally(() => this.doubts.unsubscribe());
    } catch (error) {
      log.error('leads nowhere:', error);
      this.show(error);
    }
  }

  private show(error: unknown): void {
    this.canTryAgain.set(error instanceof RepeatableLinkError);
    this.error.set(error ? errorTextOf(error) : undefined);
  }
}
