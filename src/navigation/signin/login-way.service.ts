import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { PageHistory } from '@core/leaving/page-history';
import { ReloadService } from '@core/session/reload.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { MINUTE } from '@core/time/time-units';
import { UIRouter } from '@uirouter/angular';
import { debounceTime, filter, fromEvent, merge } from 'rxjs';

/** Screens of the sign-in, and those that only lead on. */
const passing = /^ngx-(?:signin|home-lib-fullscreen)/;

/** After such a rest, somebody else may be at the device. */
const REST = 5 * MINUTE;

/** Follows where the way to the login begins in this tab, and where it ends, for `WantedPlaceService`. */
@Injectable({ providedIn: 'root' })
export class LoginWayService {
  private readonly page = inject(PageHistory);
  private readonly wanted = inject(WantedPlaceService);
  private readonly router = inject(UIRouter);
  private readonly injector = inject(Injector);
  private readonly reload = inject(ReloadService);
  private isLed = this.reload.isLedHere;

  /** To be called once, at the start, before a guard remembers what it refuses. */
  watch(): void {
    const { transitionService } = this.router;
    const beforeGuards = { priority: 2 };
    transitionService.onBefore(
      {},
      (transition) => {
        const isOpened = transition.options().source === 'url' && !this.page.isReturning && !this.isLed;
        this.isLed = false;
        if (isOpened && !this.reload.isLeaving) this.wanted.leave();
      },
      beforeGuards,
    );
    transitionService.onSuccess({}, (transition) => void (this.isPassing(transition.to().name) || this.wanted.beginHere()));
    merge(fromEvent(document, 'pointerdown'), fromEvent(document, 'keydown'))
      .pipe(
        debounceTime(REST),
        filter(() => this.isPassing(this.router.globals.current.name) && this.wanted.isFromScreen),
      )
      .subscribe(() => void this.askAgain());
  }

  private isPassing(name = ''): boolean {
    return passing.test(name);
  }

  private async askAgain(): Promise<void> {
    const { EarlierVisitQuestionService } = await importWhenConnected(() => import('./earlier-visit-question.service'));
    await this.injector.get(EarlierVisitQuestionService).askAgain();
  }
}
