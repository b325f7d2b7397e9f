import { inject, Injectable } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { ReloadService } from '@core/session/reload.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { UIRouter } from '@uirouter/angular';

/** Screens of the sign-in, and those that only lead on. */
const passing = /^ngx-(?:signin|home-lib-fullscreen)/;

/** Follows where the way to the login begins in this tab, and where it ends, for `WantedPlaceService`. */
@Injectable({ providedIn: 'root' })
export class LoginWayService {
  private readonly page = inject(PageHistory);
  private readonly wanted = inject(WantedPlaceService);
  private readonly router = inject(UIRouter);
  private isLed = inject(ReloadService).isLedHere;

  /** To be called once, at the start, before a guard remembers what it refuses. */
  watch(): void {
    const { transitionService } = this.router;
    const beforeGuards = { priority: 2 };
    transitionService.onBefore(
      {},
      (transition) => {
        const isOpened = transition.options().source === 'url' && !this.page.isReturning && !this.isLed;
        this.isLed = false;
        if (isOpened) this.wanted.leave();
      },
      beforeGuards,
    );
    transitionService.onSuccess({}, (transition) => void (passing.test(transition.to().name ?? '') || this.wanted.beginHere()));
  }
}
