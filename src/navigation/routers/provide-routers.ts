import { Location } from '@angular/common';
import { type EnvironmentProviders, inject, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { provideRouter, type Routes, UrlHandlingStrategy } from '@angular/router';
import { provideUIRouter, type RootModule, type UIRouter } from '@uirouter/angular';
import { type StateDeclaration, toRouterState } from '../states/state-declaration';
import { EMPTY_STATE_ROUTER_STATE, NgUiUrlHandlingService } from './ng-ui-url-handling.service';
import { EMPTY_URL_ROUTER_STATE, isNgUrl, NgUiLocationStrategy, NgUrlHandlingStrategy } from './url-router-location';

/**
 * Two routers share the address after "#": the state router owns nearly every screen, the URL router the families of
 * `isNgUrl`. `otherwise` says what the state router does with an address that no state has.
 */
export function provideRouters(
  states: readonly StateDeclaration[],
  urlRoutes: Routes,
  otherwise: RootModule['otherwise'],
): EnvironmentProviders {
  return makeEnvironmentProviders([
    provideUIRouter({
      useHash: true,
      states: [{ name: EMPTY_STATE_ROUTER_STATE }, ...states.map(toRouterState)],
      otherwise,
      config: ignoreNgUrls,
    }),
    provideRouter([{ path: EMPTY_URL_ROUTER_STATE, children: [] }, ...urlRoutes]),
    NgUiLocationStrategy,
    { provide: Location, useFactory: () => new Location(inject(NgUiLocationStrategy)) },
    { provide: UrlHandlingStrategy, useClass: NgUrlHandlingStrategy },
    provideAppInitializer(() => void inject(NgUiUrlHandlingService)),
  ]);
}

/** Gives the state router a rule for the URL router's addresses that does nothing, before `otherwise` sees them. */
function ignoreNgUrls({ urlService: { rules } }: UIRouter): void {
  const rule = rules.urlRuleFactory.create(
    (url) => isNgUrl(url?.path ?? ''),
    () => undefined,
  );
  rules.rule(Object.assign(rule, { priority: 1 }));
}
