import { MobileMenuState, NavLevel, UserMenuState } from '../states/route-enums';
import type { RouteState, RouteStateConfig } from '../states/route-state';

interface ScreenConfig extends RouteStateConfig {
  /** In the title of the page. */
  readonly title: string;
}

/** A screen that exists twice: `ngx-<name>` for desktops, `mobile-ngx-<name>` for phones. */
export class Screen<S extends RouteState = RouteState> {
  readonly desktop: S;
  readonly phone: S;

  constructor(
    Kind: new (name: string, config: RouteStateConfig) => S,
    name: string,
    /** Below the address of the layout. */
    readonly url: string,
    config: ScreenConfig,
  ) {
    this.desktop = new Kind(`ngx-${name}`, config);
    this.phone = new Kind(`mobile-ngx-${name}`, config);
  }
}

/** The place of most screens of an event. */
export const inOrg = { navLevel: NavLevel.ORG, menuState: UserMenuState.ORG, mobileMenuState: MobileMenuState.ORG } as const;
