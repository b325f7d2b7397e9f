import { inject, Injectable } from '@angular/core';
import { UIRouter } from '@uirouter/angular';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import type { RouteInstance } from '../states/route-state';
import { HistoryService, returning } from './history.service';

/** The back and up buttons. */
@Injectable({ providedIn: 'root' })
export class HistoryRouteService {
  private readonly history = inject(HistoryService);
  private readonly router = inject(UIRouter);
  private readonly home = inject(LoginDependentHomeRouteService);

  /** `otherwise` opens a screen if there is no earlier one, as after a reload. By default that is the home screen. */
  back(otherwise?: () => Promise<void>): Promise<void> {
    return this.returnTo(this.history.previous(), otherwise);
  }

  up(): Promise<void> {
    return this.returnTo(this.history.parent());
  }

  private async returnTo(entry: RouteInstance | undefined, otherwise = () => this.home.goHome()): Promise<void> {
    if (entry) await this.router.stateService.go(entry.state.name, entry.params, returning);
    else await otherwise();
  }
}
