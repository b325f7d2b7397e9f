import { inject } from '@angular/core';
import { isSameParams } from '@core/view-model/widget-params';
import { UIRouter } from '@uirouter/angular';
import { distinctUntilChanged, map, Observable, startWith } from 'rxjs';
import { SubmenuState } from '../states/route-enums';
import type { RouteParams, RouteState } from '../states/route-state';
import type { Screen } from './screen';

export interface OpenScreen<P, Followed extends string = never> {
  /** Excludes the parameters that the screen `follows`. */
  readonly params: Omit<P, Followed>;
  /** Emits all parameters: at once, and whenever one changes without the component being recreated. */
  readonly changes: Observable<P>;
  readonly title: string;
  /** The screen is shown in the phone layout. Does not change when the window is resized. */
  readonly isPhone: boolean;
  /** The screen on this device. Tells screens apart that have one component, as `submenuState` does. */
  readonly state?: RouteState;
  readonly submenuState: SubmenuState;
}

/**
 * Gives a screen's view model its parameters. A view model shared by several screens passes any one with the same parameters, or none. Services
 * outlive the screen, so they keep none of these: each question names its id, as in `programs.of(orgId)`.
 *
 *     private readonly orgId = injectScreen(programScreens.list).params.orgId;
 *     private readonly eventId = injectScreen(programScreens.detail).changes.pipe(map(({ eventId }) => eventId));
 */
export function injectScreen<S extends RouteState, F extends string>(screen: Screen<S, F>): OpenScreen<ReturnType<S['params']>, F>;
export function injectScreen(): OpenScreen<Partial<RouteParams>>;
export function injectScreen(): OpenScreen<RouteParams> {
  const { globals, transitionService } = inject(UIRouter);
  const { name = '', data, mivora } = globals.current as typeof globals.current & { readonly mivora?: RouteState };
  // The router announces the next screen before the component of this one is destroyed.
  const stillOpen = { retained: name };
  const changes = new Observable<void>((it) => transitionService.onSuccess(stillOpen, () => it.next()) as () => void).pipe(
    startWith(undefined),
    map((): RouteParams => ({ ...globals.params })),
    distinctUntilChanged(isSameParams),
  );
  return {
    params: { ...globals.params },
    changes,
    title: data?.title ?? '',
    isPhone: name.startsWith('mobile-'),
    state: mivora,
    submenuState: mivora?.submenuState ?? SubmenuState.NONE,
  };
}
