import { inject, Injectable } from '@angular/core';
import { StateRegistry } from '@uirouter/angular';
import type { RouteState } from './route-state';

/** Finds the route state of a screen by name, also before the screen is loaded. */
@Injectable({ providedIn: 'root' })
export class MivoraStateService {
  private readonly registry = inject(StateRegistry);

  stateOrUndefined(name: string): RouteState | undefined {
    return (this.registry.get(name) as { mivora?: RouteState } | null)?.mivora;
  }
}
