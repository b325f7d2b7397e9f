import type { Type } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { DialogOptions, DialogSize } from '@ui-kit/dialogs/dialog.service';
import type { Transition } from '@uirouter/angular';
import { MobileMenuState, NavLevel, NetworkState, UserMenuState } from '../states/route-enums';
import type { RouteParams, RouteState, RouteStateConfig } from '../states/route-state';
import type { StateDeclaration } from '../states/state-declaration';

interface ScreenConfig<Followed extends string> extends RouteStateConfig {
  readonly title: string;
  /** The URL on phones, if it differs. */
  readonly phoneUrl?: string;
  /** The parameters whose changes the component handles itself, through `injectScreen(…).changes`. Any other change recreates it. */
  readonly follows?: readonly Followed[];
}

/**
 * A screen that exists twice: as state `ngx-<name>` for desktops, and as `mobile-ngx-<name>` for phones. It is declared beside the service that
 * opens it. The feature names its components: `ScreenViews`. `NavigationService` has the rules for every way to a screen, and
 * `DeviceChangeRouteService` changes from one state to the other with the window.
 */
export class Screen<S extends RouteState = RouteState, Followed extends string = never> {
  readonly title: string;
  readonly phoneUrl: string;
  readonly follows: readonly Followed[];
  readonly desktop: S;
  readonly phone: S;

  constructor(
    Kind: new (name: string, config: RouteStateConfig) => S,
    name: string,
    /** Relative to the URL of the event, or of the app. */
    readonly url: string,
    { title, phoneUrl = url, follows = [], ...config }: ScreenConfig<Followed>,
  ) {
    this.title = title;
    this.phoneUrl = phoneUrl;
    this.follows = follows;
    this.desktop = new Kind(`ngx-${name}`, config);
    this.phone = new Kind(`mobile-ngx-${name}`, config);
  }
}

/** A screen, whichever parameters it follows. */
export type AnyScreen<S extends RouteState = RouteState> = Screen<S, string>;

/** The navigation settings of most screens of an event. */
export const inOrg = { navLevel: NavLevel.ORG, menuState: UserMenuState.ORG, mobileMenuState: MobileMenuState.ORG } as const;

export type LoadComponent = () => Promise<Type<unknown>>;

/** `autoFocus` and `isModal` are those of the dialog. */
interface Views extends Pick<DialogOptions, 'autoFocus' | 'isModal'> {
  /** A device without a component shows that of the other, in the frame of the other. */
  readonly desktop?: LoadComponent;
  readonly phone?: LoadComponent;
  /**
   * In place of `desktop`: the content of a dialog over whatever the user sees. Its data are the parameters of the screen's URL. What it
   * frames is also the phone's page, as in `contacts.views.ts`.
   */
  readonly dialog?: LoadComponent;
  /** By default 'medium'. It can depend on the parameters. */
  readonly dialogSize?: DialogSize | ((params: RouteParams) => DialogSize);
}

/**
 * The components that a feature shows as a screen. It lists them in `<feature>.views.ts`, and `app/screens.ts` lists the features:
 *
 *     export const newsViews: readonly ScreenViews[] = [
 *       [
 *         newsScreens.list,
 *         {
 *           desktop: () => import('./desk/news-desk.component').then((m) => m.NewsDeskComponent),
 *           phone: () => import('./feed/news-feed.component').then((m) => m.NewsFeedComponent),
 *         },
 *       ],
 *     ];
 */
export type ScreenViews = readonly [screen: AnyScreen, views: Views];

/** For a desktop that is given the URL of a dialog, as by a link from a phone. */
const overHome = () => import('./dialog-over-home.component').then((m) => m.DialogOverHomeComponent);

/** The states of the screens, with the components of their features. */
export function screenStates(views: readonly ScreenViews[]): StateDeclaration[] {
  const states = views.flatMap(([screen, { dialog, dialogSize: size, isModal, autoFocus, desktop = dialog && overHome, phone }]) => {
    const dialogOptions = (data: RouteParams) => ({ size: typeof size === 'function' ? size(data) : size, isModal, autoFocus, data });
    const forDevice = (isPhone: boolean) => (isPhone ? (phone || !desktop) && screen.phone : (desktop || !phone) && screen.desktop);
    const redirectTo = (transition: Transition) => toOwnDevice(transition, forDevice);
    return [
      ...screenState(screen.desktop, screen, 'ngx-', (desktop ?? phone)!, redirectTo, { dialog, dialogOptions }),
      ...screenState(screen.phone, screen, 'mobile-ngx-', (phone ?? desktop)!, redirectTo),
    ];
  });
  return [...new Map(states.map((state) => [state.mivora?.name ?? state.name, state])).values()];
}

/** Redirects a URL of the other kind of device to this device's variant of the screen, if there is one. */
function toOwnDevice(transition: Transition, forDevice: (isPhone: boolean) => RouteState | false) {
  if (transition.originalTransition().options().source !== 'url') return undefined;
  const own = forDevice(transition.injector().get<DeviceDetectService>(DeviceDetectService).isPhone);
  return own && own.name !== transition.to().name ? { state: own.name, params: transition.params() } : undefined;
}

/** Returns the state, preceded by the parent states that the dots in its name imply. */
function screenState(
  mivora: RouteState,
  { url, phoneUrl, title, follows }: AnyScreen,
  device: 'ngx-' | 'mobile-ngx-',
  load: LoadComponent,
  redirectTo: StateDeclaration['redirectTo'],
  dialog?: StateDeclaration['data'],
): StateDeclaration[] {
  const isInConsole = mivora.config.orgAdminMenuItem !== 'NONE';
  const network = mivora.networkState === NetworkState.ORG ? 'org-' : mivora.networkState === NetworkState.AGENCY ? 'agency-' : '';
  const layout = `${device}${isInConsole ? 'org-admin-' : network}layout` as const;
  const [root = '', ...path] = mivora.name.split('.').slice(0, -1);
  const params = Object.fromEntries(follows.map((name) => [name, { dynamic: true }]));
  return [
    { name: root, abstract: true, parent: layout },
    ...path.map((_, i) => ({ name: [root, ...path.slice(0, i + 1)].join('.'), abstract: true }) as const),
    {
      mivora,
      url: device === 'ngx-' ? url : phoneUrl,
      params,
      redirectTo,
      data: { title, ...dialog },
      views: { [`content@${layout}`]: load },
    },
  ];
}
