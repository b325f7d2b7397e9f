/*
 * Sets up one state router for the whole app, driven by the part of the address after "#". The
 * declarations are turned into router states and checked before any provider is built, so a
 * missing parent stops the start instead of leaving a screen that never opens. Addresses that no
 * state claims, and rejected transitions, are passed to services that are fetched from the
 * injector only when needed.
 */
import { Location, LocationStrategy } from '@angular/common';
import {
  type EnvironmentProviders,
  ErrorHandler,
  inject,
  type Injector,
  makeEnvironmentProviders,
  provideAppInitializer,
} from '@angular/core';
import { type Ng2StateDeclaration, provideUIRouter, type Rejection, RejectType, type UIRouter, type UrlParts } from '@uirouter/angular';
import { FallbackRouteRedirectService } from '../guards/fallback-route-redirect.service';
import { LeaveGuardService } from '../history/leave-guard.service';
import { type StateDeclaration, toRouterState } from '../states/state-declaration';
import { takesAnyQuery } from './any-query';
import { NavigationService } from './navigation.service';
import { PageHashLocationStrategy, ScreenLocationStrategy } from './page-location';

/** The router writes the address of each screen behind the "#" of the page's own. */
export function provideRouter(states: readonly StateDeclaration[]): EnvironmentProviders {
  const routerStates = states.map(toRouterState);
  assertParentsExist(routerStates);
  // The router listens through `LocationStrategy`, while code that injects `Location` gets
  // `ScreenLocationStrategy`, whose listeners hear only `announceScreenChange`.
  return makeEnvironmentProviders([
    provideAppInitializer(() => void inject(NavigationService)), // first, so that it sees the first transition
    provideAppInitializer(() => inject(LeaveGuardService).start()),
    provideUIRouter({ useHash: true, states: routerStates, config: configure }),
    { provide: LocationStrategy, useClass: PageHashLocationStrategy },
    ScreenLocationStrategy,
    { provide: Location, useFactory: () => new Location(inject(ScreenLocationStrategy)) },
  ]);
}

/** The router would wait silently for a missing parent state. */
function assertParentsExist(states: readonly Ng2StateDeclaration[]): void {
  const names = new Set(states.map(({ name }) => name));
  // Without an explicit parent, the name up to its last dot counts: "ngx-room-lib.list" needs
  // "ngx-room-lib". For "home", `lastIndexOf` gives -1, and `Math.max` turns that into an empty
  // parent, which is skipped; a bare -1 would cut the name to "hom".
  for (const { name = '', parent = name.slice(0, Math.max(0, name.lastIndexOf('.'))) } of states)
    if (parent && !names.has(`${parent}`)) throw new Error(`The state ${name} has no parent: ${parent} is not declared.`);
}

function configure({ stateRegistry, stateService, urlService: { config, rules } }: UIRouter, injector: Injector): void {
  config.strictMode(false); // a link may end with a slash
  stateRegistry.decorator('url', takesAnyQuery);
  stateService.defaultErrorHandler((rejection: Rejection) => {
    // A superseded transition has merely been replaced by a newer one, so it is not reported as an
    // error.
    if (rejection.type !== RejectType.SUPERSEDED) injector.get(ErrorHandler).handleError(rejection.detail ?? rejection);
  });

  const redirect = (path: string, search?: UrlParts['search']) => void injector.get(FallbackRouteRedirectService).go(path, search);
  // Priority 1 puts this rule ahead of those with the default priority 0. The search part is not
  // passed on here, unlike in `otherwise`.
  rules.when(/^\/ngx-signin\/hyperlink\/.*/, ([path]: RegExpExecArray) => redirect(path), { priority: 1 }); // no screen of the sign-in
  rules.otherwise((_, url) => redirect(url?.path ?? '', url?.search));
}
