import { Injectable } from '@angular/core';
import type { RouteInstance, RouteParams } from '../states/route-state';

/** The screens of the state router that the user has visited since the page was loaded. */
@Injectable({ providedIn: 'root' })
export class HistoryService {
  /** Begins with a screen that the router reached before this service listened. */
  initHistory(_name: string, _params: RouteParams): void {
    // follows
  }

  current(): RouteInstance | undefined {
    return undefined;
  }

  /** The screen before the current one. */
  previous(): RouteInstance | undefined {
    return undefined;
  }

  /** The screen that "up" leads to. */
  parent(): RouteInstance | undefined {
    return undefined;
  }

  /** Lets "up" skip a screen that cannot be shown again. */
  popParent(): void {
    // follows
  }

  /** The oldest first. */
  getAll(): readonly RouteInstance[] {
    return [];
  }
}
