import { RouteInstance, type RouteState } from './route-state';

/** A visit to a screen with these arguments. */
export function visitTo<S extends RouteState>(state: S, ...args: Parameters<S['params']>): RouteInstance {
  return new RouteInstance(state, state.params(...args));
}
