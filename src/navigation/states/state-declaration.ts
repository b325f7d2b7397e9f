import type { DialogOptions } from '@ui-kit/dialogs/dialog.service';
import type { Type } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import type { AuthScope } from '@core/session/claims.api';
import type { Ng2StateDeclaration, StateObject } from '@uirouter/angular';
import type { LoadComponent } from '../screens/screen';
import type { RouteParams, RouteState } from './route-state';
import type { OtherStateName, OtherStates, UrlOf } from './state-params';

/**
 * The layout states, and the views that each offers to its child states. Desktop and phone layouts have different URL prefixes; otherwise a
 * reload could open the screen of the other device.
 */
interface LayoutViews {
  'ngx-layout': 'sidebar' | 'content';
  'ngx-org-layout': 'sidebar' | 'content';
  'ngx-org-admin-layout': 'content';
  'mobile-ngx-org-admin-layout': 'content';
  'ngx-agency-layout': 'content';
  'mobile-ngx-agency-layout': 'content';
  'ngx-fullscreen-layout': 'fullscreen';
  'mobile-ngx-layout': 'content';
  'mobile-ngx-org-layout': 'content';
  'ngx-plain-layout': never;
}
type LayoutState = keyof LayoutViews;

/** "$default" is the unnamed view of the parent state; for a state without parent that is the page, which "$default@" always is. */
type ViewName = '$default' | '$default@' | { [L in LayoutState]: `${LayoutViews[L]}@${L}` }[LayoutState];

interface CommonDeclaration extends Pick<Ng2StateDeclaration, 'url' | 'params' | 'resolve' | 'redirectTo'> {
  readonly parent?: LayoutState;
  /**
   * `auth`: scopes of which one suffices to enter this state and its children. `title`: the screen's name as shown to the user. `dialog`:
   * what opens in place of the screen.
   */
  readonly data?: {
    readonly auth?: readonly AuthScope[];
    readonly title?: string;
    readonly dialog?: LoadComponent;
    readonly dialogOptions?: (params: RouteParams) => DialogOptions<RouteParams>;
  };
  /** The components are loaded when the state is first entered. */
  readonly views?: { readonly [V in ViewName]?: () => Promise<Type<unknown>> };
}

/** A state without a place in the menus: it groups other states, or only redirects to a screen. */
interface BareDeclaration extends CommonDeclaration {
  readonly name: string;
  readonly abstract?: true;
  readonly mivora?: never;
  /**
   * The states below this one, loaded when one of their URLs is opened or when one is entered by name. The name of this state ends with
   * ".**" then; the loaded states include the one without that ending.
   */
  readonly loadStates?: () => Promise<readonly StateDeclaration[]>;
}

/** A screen. Its name is that of its route state. */
interface ScreenDeclaration extends CommonDeclaration {
  readonly mivora: RouteState;
  readonly name?: never;
  readonly abstract?: never;
  readonly loadStates?: never;
}

/** One state of the router. Nearly all of them are made by `screenStates`. */
export type StateDeclaration = BareDeclaration | ScreenDeclaration;

/** A state that `ScreenService.goTo` opens. It names the same parameters as `OtherStates`. */
export function namedState<Name extends OtherStateName>(
  name: Name,
  state: CommonDeclaration &
    ({ readonly url: UrlOf<Name> } | { readonly url?: never; readonly params: Record<keyof OtherStates[Name], unknown> }),
): StateDeclaration {
  return { ...state, name };
}

/** The declaration as the router takes it. */
export function toRouterState({ views = {}, loadStates, ...state }: StateDeclaration): Ng2StateDeclaration {
  const lazyViews = Object.entries(views).map(([name, load]) => ({
    name,
    load,
    view: { component: undefined as Type<unknown> | undefined },
  }));
  return {
    ...state,
    name: state.mivora?.name ?? state.name,
    views: Object.fromEntries(lazyViews.map(({ name, view }) => [name, view])),
    lazyLoad: async (transition) => {
      const loadCode = async () => {
        await Promise.all(lazyViews.map(async ({ load, view }) => (view.component = await load())));
        return { states: (await loadStates?.())?.map(toRouterState) };
      };
      // Offline, the user stays on the current screen and can retry. The first screen cannot be retried, so it waits for a connection.
      return isPassage(transition.$from()) ? importWhenConnected(loadCode) : loadCode();
    },
  };
}

/** Whether a state is below the layout that shows nothing but the screen, on every device. */
export function isPlain({ includes }: StateObject): boolean {
  return 'ngx-plain-layout' in includes;
}

/** Whether a state only leads on, such as the one that chooses the first screen, or the onboarding. */
export function isPassage(state: StateObject): boolean {
  return !('mivora' in state.self) && !isPlain(state);
}
