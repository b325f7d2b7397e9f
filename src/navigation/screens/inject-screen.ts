import { inject } from '@angular/core';
import { ActivatedRoute, type ActivatedRouteSnapshot } from '@angular/router';
import { isSameParams } from '@core/view-model/widget-params';
import { UIRouter } from '@uirouter/angular';
import { distinctUntilChanged, filter, map, merge, Observable, startWith } from 'rxjs';
import { SubmenuState } from '../states/route-enums';
import type { RouteParams, RouteState } from '../states/route-state';
import type { AnyScreen, Screen } from './screen';

export interface ScreenParams<P, Followed extends string = never> {
  /** Excludes the parameters that the screen `follows`. */
  readonly params: Omit<P, Followed>;
  /** Emits all parameters: at once, and whenever one changes without the component being recreated. */
  readonly changes: Observable<P>;
}

export interface OpenScreen<P, Followed extends string = never> extends ScreenParams<P, Followed> {
  readonly title: string;
  /** The screen is shown in the phone layout. Does not change when the window is resized. */
  readonly isPhone: boolean;
  /** The screen on this device. Tells screens apart that have one component, as `submenuState` does. */
  readonly state?: RouteState;
  readonly submenuState: SubmenuState;
}

/** A screen of Angular's router, and how its parameters are read from the URL. Its component is kept when they change. */
export class UrlScreen<P extends object> {
  constructor(readonly read: (route: ActivatedRouteSnapshot) => P) {}
}

/**
 * Gives a screen's view model its parameters. A view model shared by several screens passes any one with the same parameters, or none.
 *
 *     private readonly orgId = injectScreen(programScreens.list).params.orgId;
 *     private readonly eventId = injectScreen(programScreens.detail).changes.pipe(map(({ eventId }) => eventId));
 */
export function injectScreen<S extends RouteState, F extends string>(screen: Screen<S, F>): OpenScreen<ReturnType<S['params']>, F>;
export function injectScreen<P extends object>(screen: UrlScreen<P>): ScreenParams<P>;
export function injectScreen(): OpenScreen<Partial<RouteParams>>;
export function injectScreen(screen?: AnyScreen | UrlScreen<object>): ScreenParams<object> {
  return screen instanceof UrlScreen ? ofUrlRouter(screen) : ofStateRouter(screen?.follows ?? []);
}

function ofStateRouter(follows: readonly string[]): OpenScreen<RouteParams> {
  const { globals, transitionService } = inject(UIRouter);
  const { name = '', data, mivora } = globals.current as typeof globals.current & { readonly mivora?: RouteState };
  const params: RouteParams = { ...globals.params };
  // The router announces the next screen before the component of this one is destroyed.
  const isStillOpen = () =>
    globals.current.name === name && Object.keys(params).every((key) => follows.includes(key) || globals.params[key] === params[key]);
  const changes = new Observable<void>((it) => transitionService.onSuccess({}, () => it.next()) as () => void).pipe(
    startWith(undefined),
    filter(isStillOpen),
    map((): RouteParams => ({ ...globals.params })),
    distinctUntilChanged(isSameParams),
  );
  return {
    params,
    changes,
    title: data?.title ?? '',
    isPhone: name.startsWith('mobile-'),
    state: mivora,
    submenuState: mivora?.submenuState ?? SubmenuState.NONE,
  };
}

function ofUrlRouter<P extends object>({ read }: UrlScreen<P>): ScreenParams<P> {
  const route = inject(ActivatedRoute);
  return {
    get params() {
      return read(route.snapshot);
    },
    changes: merge(route.params, route.queryParams).pipe(
      map(() => read(route.snapshot)),
      distinctUntilChanged(isSameParams),
    ),
  };
}
