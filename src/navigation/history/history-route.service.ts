import { inject, Injectable } from '@angular/core';
import { UIRouter } from '@uirouter/angular';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import type { RouteInstance } from '../states/route-state';
import { HistoryService, returning } from './history.service';

/** The back and up buttons. They open the home screen if there is no earlier screen. */
@Injectable({ providedIn: 'root' })
export class HistoryRouteService {
  private readonly history = inject(HistoryService);
  private readonly router = inject(UIRouter);
  private readonly home = inject(LoginDependentHomeRouteService);

  back(): Promise<void> {
    return this.returnTo(this.history.previous());
  }

  up(): Promise<void> {
    return this.returnTo(this.history.parent());
  }

  private async returnTo(entry: RouteInstance | undefined): Promise<void> {
    if (entry) await this.router.stateService.go(entry.state.name, entry.params, returning);
    else await this.home.goHome();
  }
}
