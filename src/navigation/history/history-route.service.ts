import { inject, Injectable } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { withoutLoss } from '@core/leaving/typed-text';
import type { AnyScreen } from '../screens/screen';
import type { RouteState } from '../states/route-state';
import { HistoryService } from './history.service';
import { UpperScreenService } from './upper-screen.service';

/** The back and up buttons. They go back in the browser's history, as its own Back does. */
@Injectable({ providedIn: 'root' })
export class HistoryRouteService {
  private readonly history = inject(HistoryService);
  private readonly page = inject(PageHistory);
  private readonly upper = inject(UpperScreenService);

  /** `otherwise` opens a screen in place of the current one if there is none before it. By default that is its list. */
  back(otherwise?: () => Promise<void>): Promise<void> {
    return this.goBack(Math.min(this.page.used, 1), otherwise);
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
    return withoutLoss(() => (next ? this.history.replaceBy(next, statesOf(pages)) : this.goBack(this.stepsBefore(pages))));
  }

  /** Back to what the user saw before `pages`, or to the home of the app. */
  leave(...pages: readonly AnyScreen[]): Promise<void> {
    return this.goBack(this.stepsBefore(pages), () => this.upper.open());
  }

  private stepsBefore(pages: readonly AnyScreen[]): number {
    const steps = this.history.countBefore(statesOf(pages)) + 1;
    return steps > this.page.used ? 0 : steps;
  }

  private goBack(steps: number, otherwise = () => this.upper.open(this.history.current())): Promise<void> {
    return steps ? this.page.go(-steps) : this.history.replaceBy(otherwise);
  }
}

function statesOf(pages: readonly AnyScreen[]): readonly RouteState[] {
  return pages.flatMap(({ desktop, phone }) => [desktop, phone]);
}
