import type { Provider } from '@angular/core';
import { UIRouter } from '@uirouter/angular';
import type { RouteState } from '../states/route-state';
import type { AnyScreen } from './screen';

/** For the test of a view model: the screen is open on a desktop, with these parameters. */
export function provideScreen<S extends RouteState>({ desktop, title }: AnyScreen<S>, params: ReturnType<S['params']>): Provider {
  const globals = { current: { name: desktop.name, mivora: desktop, data: { title } }, params };
  return { provide: UIRouter, useValue: { globals, transitionService: { onSuccess: () => undefined } } };
}
