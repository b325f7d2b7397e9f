import type { UIRouter } from '@uirouter/angular';
import type { RouteInstance } from './route-state';

/** Goes to a screen as its route service would. */
export function visit(router: UIRouter, { state, params }: RouteInstance): Promise<unknown> {
  return router.stateService.go(state.name, params);
}
