import { inject, Injectable } from '@angular/core';
import { type Transition, type TransitionOptions, UIRouter } from '@uirouter/angular';
import { MenuFacade } from '../menu/menu.facade';
import { MivoraStateService } from '../states/mivora-state.service';
import { RouteInstance } from '../states/route-state';
import { NavLevel } from '../states/route-enums';

/** The options of a navigation that leads back to a screen, as the browser's back button does. */
export const returning: TransitionOptions = { custom: { isReturning: true } };

/** The history of the visited screens of the state router. It also reports the current screen to the menus. */
@Injectable({ providedIn: 'root' })
export class HistoryService {
  private readonly states = inject(MivoraStateService);
  private readonly menu = inject(MenuFacade);
  /** The oldest first. Returning to a screen removes the entries after it, and keeps its own. */
  private entries: readonly RouteInstance[] = [];
  /** The user has come back to the current screen, and expects it as they left it. */
  hasReturned = false;

  constructor() {
    const { transitionService, globals } = inject(UIRouter);
    // Before the new screen is created, which may ask `hasReturned`. The menus follow once it is there.
    const visit = (transition: Transition) => {
      const { source, custom } = transition.options();
      this.visit(transition.to().name, transition.params(), source === 'url' || !!custom?.isReturning);
    };
    transitionService.onSuccess({}, visit, { priority: 1 });
    transitionService.onSuccess({}, (transition) => this.report(transition.to().name));
    this.visit(globals.current.name, globals.params, false); // reached before this service was created
    this.report(globals.current.name);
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
    return this.entries[this.parentIndex()];
  }

  /** Lets "up" skip a screen that cannot be shown again. */
  popParent(): void {
    const parent = this.parentIndex();
    this.entries = this.entries.filter((_, i) => i !== parent);
  }

  /** The oldest first. */
  getAll(): readonly RouteInstance[] {
    return this.entries;
  }

  private parentIndex(): number {
    const current = this.current();
    if (current?.state.navLevel === NavLevel.ROOT) return -1;
    return this.entries.map(({ state }) => state !== current?.state).lastIndexOf(true);
  }

  private visit(name = '', params: Readonly<Record<string, unknown>>, isReturning: boolean): void {
    const state = this.states.stateOrUndefined(name);
    if (!state) return;
    const visited = new RouteInstance(state, { ...params } as RouteInstance['params']);
    const seen = isReturning ? this.entries.map((entry) => isSame(entry, visited)).lastIndexOf(true) : -1;
    this.hasReturned = seen >= 0;
    this.entries = seen < 0 ? [...this.entries, visited] : this.entries.slice(0, seen + 1);
  }

  private report(name = ''): void {
    const current = this.current();
    if (current && current.state === this.states.stateOrUndefined(name)) this.menu.routeStateUpdated(current);
  }
}

function isSame(a: RouteInstance, b: RouteInstance): boolean {
  return a.state === b.state && Object.entries(a.params).every(([key, value]) => value === b.params[key]);
}
