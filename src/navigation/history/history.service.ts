import { inject, Injectable } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { type HookResult, type Transition, UIRouter } from '@uirouter/angular';
import { MenuFacade } from '../menu/menu.facade';
import { MivoraStateService } from '../states/mivora-state.service';
import { RouteInstance, type RouteParams, type RouteState } from '../states/route-state';
import { NavLevel } from '../states/route-enums';

/** The visited screens, by their place in the browser's history. It also reports the current screen to the menus. */
@Injectable({ providedIn: 'root' })
export class HistoryService {
  private readonly states = inject(MivoraStateService);
  private readonly menu = inject(MenuFacade);
  private readonly page = inject(PageHistory);
  /** Up to the current one. There are gaps for screens without a place in the menus, and for those before a reload. */
  private entries: readonly (RouteInstance | undefined)[] = [];
  /** The next screen takes the place of the entries from this one on. */
  private replacedFrom?: number;
  private returning?: Promise<void>;
  /** The user has come back to the current screen, and expects it as they left it. */
  hasReturned = false;

  constructor() {
    const { transitionService, globals } = inject(UIRouter);
    transitionService.onBefore({}, (transition) => this.replace(transition));
    // Before the new screen is created, which may ask `hasReturned`. The menus follow once it is there.
    const visit = (transition: Transition) => this.visit(transition.to().name, transition.params(), transition.options().source === 'url');
    transitionService.onSuccess({}, visit, { priority: 1 });
    transitionService.onSuccess({}, (transition) => this.report(transition.to().name));
    this.visit(globals.current.name, globals.params, false); // reached before this service was created
    this.report(globals.current.name);
  }

  getAll(): readonly (RouteInstance | undefined)[] {
    return this.entries;
  }

  current(): RouteInstance | undefined {
    return this.entries.at(-1);
  }

  /** The screen before the current one. */
  previous(): RouteInstance | undefined {
    return this.entries.at(-2);
  }

  /** The screen that "up" leads to: the latest entry of a different screen, skipping entries of the current one. */
  parent(): RouteInstance | undefined {
    const steps = this.stepsToParent();
    return steps ? this.entries.at(-1 - steps) : undefined;
  }

  /** How far back `parent` is; 0 if there is none. */
  stepsToParent(): number {
    const current = this.current()?.state;
    if (current?.navLevel === NavLevel.ROOT) return 0;
    const steps = this.entries.length - 1 - this.entries.map((entry) => entry?.state !== current).lastIndexOf(true);
    return steps > this.page.used ? 0 : steps;
  }

  /**
   * Lets the screen that `next` opens take the place of the current one, and of those before it that show one of `pages`. If it is the
   * screen before these, the user returns there.
   */
  async replaceBy(next: () => Promise<void>, pages: readonly RouteState[] = []): Promise<void> {
    this.replacedFrom = this.entries.length - 1 - this.countBefore(pages);
    await next().finally(() => (this.replacedFrom = undefined));
    await this.returning;
  }

  /** How many entries right before the current one show one of `pages`. */
  countBefore(pages: readonly RouteState[]): number {
    const others = this.entries.slice(0, -1).map((entry) => !entry || !pages.includes(entry.state));
    return others.length - 1 - others.lastIndexOf(true);
  }

  private replace(transition: Transition): HookResult {
    const from = this.replacedFrom;
    this.replacedFrom = undefined;
    const state = this.states.stateOrUndefined(transition.to().name ?? '');
    if (from === undefined || !state || !transition.options().location) return undefined;
    const before = this.entries[from - 1];
    if (before && isSame(before, new RouteInstance(state, transition.params()))) {
      this.returning = this.page.go(from - 1 - this.page.position);
      return false;
    }
    transition.options().location = 'replace';
    return this.page.rewind(this.page.position - from) as Promise<unknown> as Promise<undefined>;
  }

  private visit(name = '', params: RouteParams, isReturning: boolean): void {
    const state = this.states.stateOrUndefined(name);
    const visited = state && new RouteInstance(state, { ...params });
    const { position } = this.page;
    const before = this.entries[position];
    this.hasReturned = isReturning && !!before && !!visited && isSame(before, visited);
    this.entries = [...Array.from({ length: position }, (_, i) => this.entries[i]), this.hasReturned ? before : visited];
  }

  private report(name = ''): void {
    const current = this.current();
    if (current && current.state === this.states.stateOrUndefined(name)) this.menu.routeStateUpdated(current);
  }
}

function isSame(a: RouteInstance, b: RouteInstance): boolean {
  return a.state === b.state && Object.entries(a.params).every(([key, value]) => value === b.params[key]);
}
