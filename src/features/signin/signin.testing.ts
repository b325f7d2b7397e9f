import { Location, LocationStrategy } from '@angular/common';
import type { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { layoutStates } from '@navigation/layouts/layout.states';
import { PageHashLocationStrategy } from '@navigation/router/page-location';
import { toRouterState } from '@navigation/states/state-declaration';
import { provideUIRouter, UIRouter } from '@uirouter/angular';
import { of } from 'rxjs';
import { signinScreens } from './signin.screens';
import { signinStates } from './signin.states';

/** Provides the screens, and a fake backend that responds by the call's url: with success, unless `replies` overrides it. */
export function provideSignin(replies: Readonly<Record<string, object>> = {}): (Provider | EnvironmentProviders)[] {
  const post = ({ url }: Call<object, object>) => of({ success: true, ...replies[url] });
  return [
    provideUIRouter({ useHash: true, states: [...layoutStates, ...signinStates, ...signinScreens].map(toRouterState) }),
    { provide: LocationStrategy, useClass: PageHashLocationStrategy },
    { provide: HttpApiCallService, useValue: { post } },
  ];
}

/** The address of the screen that shows; at first there is none. */
export function currentAddress(): string {
  return TestBed.inject(Location).path();
}

/** As a link does. Resolves when a screen shows. */
export function openAddress(path: string): Promise<unknown> {
  const { transitionService, urlService } = TestBed.inject(UIRouter);
  const opened = new Promise((resolve) => transitionService.onSuccess({}, resolve, { invokeLimit: 1 }));
  urlService.url(path);
  return opened;
}
