import { inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import type {} from '@uirouter/rx'; // adds the streams to the router's types
import { filter, map, Observable } from 'rxjs';
import type { RouteState } from './route-state';

/** The parameters in the address of a screen, for as long as it is open. Called where a view model is constructed. */
export function routeParams<S extends RouteState>(state: S): Observable<ReturnType<S['params']>> {
  const globals = inject(UIRouterGlobals);
  return globals.params$!.pipe(
    filter(() => globals.current.name === state.name),
    map((params) => params as ReturnType<S['params']>),
  );
}
