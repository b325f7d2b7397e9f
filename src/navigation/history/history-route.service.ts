import { inject, Injectable } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { withoutLoss } from '@core/leaving/typed-text';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import type { AnyScreen } from '../screens/screen';
import { HistoryService } from './history.service';

/** The back and up buttons. They go back in the browser's history, as its own Back does. */
@Injectable({ providedIn: 'root' })
export class HistoryRouteService {
  private readonly history = inject(HistoryService);
  private readonly page = inject(PageHistory);
  private readonly home = inject(LoginDependentHomeRouteService);

  /** `otherwise` opens a screen in place of the current one if there is none before it. By default that is the home screen. */
  back(otherwise?: () => Promise<void>): Promise<void> {
    return this.goBack(Math.min(this.page.position, 1), otherwise);
  }

  up(otherwise?: () => Promise<void>): Promise<void> {
    return this.goBack(this.history.stepsToParent(), otherwise);
  }

  /**
   * Leaves a form that is done, so that nobody comes back to it: to the screen before it, or to the one that `next` opens in its place.
   * Name the screens of a form that has several.
   *
   *     this.history.finish(() => this.inbox.gotoChat(chatId), createGroupScreens.members, createGroupScreens.name)
   */
  finish(next?: () => Promise<void>, ...pages: readonly AnyScreen[]): Promise<void> {
    const states = pages.flatMap(({ desktop, phone }) => [desktop, phone]);
    const steps = this.history.countBefore(states) + 1;
    return withoutLoss(() => (next ? this.history.replaceBy(next, states) : this.goBack(steps > this.page.position ? 0 : steps)));
  }

  private goBack(steps: number, otherwise = () => this.home.goHome()): Promise<void> {
    return steps ? this.page.go(-steps) : this.history.replaceBy(otherwise);
  }
}
