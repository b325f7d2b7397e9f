import { Location, LocationStrategy } from '@angular/common';
import {
  type EnvironmentProviders,
  ErrorHandler,
  inject,
  type Injector,
  makeEnvironmentProviders,
  provideAppInitializer,
} from '@angular/core';
import { AuthScope } from '@core/session/claims.api';
import { provideRouter, type Route, type Routes, UrlHandlingStrategy, UrlSerializer } from '@angular/router';
import { type Ng2StateDeclaration, provideUIRouter, type Rejection, RejectType, type UIRouter } from '@uirouter/angular';
import { LeaveGuardService } from '../history/leave-guard.service';
import { FallbackRouteRedirectService } from '../guards/fallback-route-redirect.service';
import { type StateDeclaration, toRouterState } from '../states/state-declaration';
import { EMPTY_STATE_ROUTER_STATE, NgUiUrlHandlingService } from './ng-ui-url-handling.service';
import {
  EMPTY_URL_ROUTER_STATE,
  isNgUrl,
  NgUiLocationStrategy,
  NgUrlHandlingStrategy,
  PageHashLocationStrategy,
  TolerantUrlSerializer,
} from './hash-location';

/** Two routers share the URL after "#": the state router owns nearly every screen, the URL router the prefixes in `isNgUrl`. */
export function provideRouters(states: readonly StateDeclaration[], urlRoutes: Routes): EnvironmentProviders {
  const routerStates = states.map(toRouterState);
  assertParentsExist(routerStates);
  return makeEnvironmentProviders([
    provideAppInitializer(() => void inject(NgUiUrlHandlingService)), // first, so that it sees the first transition
    provideAppInitializer(() => inject(LeaveGuardService).start()),
    provideUIRouter({
      useHash: true,
      states: [{ name: EMPTY_STATE_ROUTER_STATE, data: { auth: [AuthScope.NONE] } }, ...routerStates],
      config: configureStateRouter,
    }),
    { provide: LocationStrategy, useClass: PageHashLocationStrategy },
    provideRouter([{ path: EMPTY_URL_ROUTER_STATE, children: [] }, ...urlRoutes.map(asksBeforeLeaving)]),
    { provide: UrlSerializer, useClass: TolerantUrlSerializer },
    NgUiLocationStrategy,
    { provide: Location, useFactory: () => new Location(inject(NgUiLocationStrategy)) },
    { provide: UrlHandlingStrategy, useClass: NgUrlHandlingStrategy },
  ]);
}

/** Whoever comes from a screen of either router may have typed there. */
function asksBeforeLeaving(route: Route): Route {
  return { ...route, canActivate: [() => inject(LeaveGuardService).mayLeave(), ...(route.canActivate ?? [])] };
}

/** The state router would wait silently for a missing parent state. */
function assertParentsExist(states: readonly Ng2StateDeclaration[]): void {
  const names = new Set(states.map(({ name }) => name));
  for (const { name = '', parent = name.slice(0, Math.max(0, name.lastIndexOf('.'))) } of states)
    if (parent && !names.has(`${parent}`)) throw new Error(`The state ${name} has no parent: ${parent} is not declared.`);
}

function configureStateRouter({ stateService, urlService: { rules } }: UIRouter, injector: Injector): void {
  stateService.defaultErrorHandler((rejection: Rejection) => {
    if (rejection.type !== RejectType.SUPERSEDED) injector.get(ErrorHandler).handleError(rejection.detail ?? rejection);
  });

  // The URL router's URLs match a rule that does nothing, so that they never reach `otherwise`.
  const ignoreNgUrls = rules.urlRuleFactory.create(
    (url) => isNgUrl(url?.path ?? ''),
    () => undefined,
  );
  rules.rule(Object.assign(ignoreNgUrls, { priority: 1 }));
  rules.otherwise((_, url) => void injector.get(FallbackRouteRedirectService).go(url?.path ?? ''));
}
