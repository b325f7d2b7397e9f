import type { ChatId } from '@core/ids/chat-id';
import { AuthScope } from '@core/session/claims.api';
import type { AccountJwt } from '@core/session/jwt';
import { FlagSet } from '@core/values/flag-set';
import type { OrgMenuState } from '@repositories/organization/org-menu-state';
import type { NetworkMenuState } from './network-menu-state';
import type { OrgAdminMenuItem } from './org-admin-menu-item';
import {
  type AgencyMenuItem,
  MobileMenuState,
  type NavLevel,
  NetworkState,
  SidebarItem,
  SubmenuState,
  UserMenuState,
  WorkflowState,
} from './route-enums';

/** Parameters as they appear in a URL. */
export type RouteParams = Readonly<Record<string, string>>;
export type LoggedInUser = Pick<AccountJwt, 'accountId' | 'profileId'>;

export interface RouteStateConfig {
  /** A screen at ROOT level has nothing to go back to inside its network. */
  readonly navLevel?: NavLevel;
  readonly menuState?: UserMenuState;
  readonly mobileMenuState?: MobileMenuState;
  readonly networkState?: NetworkState;
  readonly submenuState?: SubmenuState;
  readonly sidebarItem?: SidebarItem;
  readonly workflowState?: WorkflowState;
  readonly orgMenuState?: OrgMenuState;
  readonly orgAdminMenuItem?: OrgAdminMenuItem;
  readonly agencyMenuItem?: AgencyMenuItem;
  readonly analytics?: { readonly custom: readonly string[] };
  readonly greyBackground?: boolean;
  /** One of these scopes of the session token suffices to enter. */
  readonly sufficientScope?: readonly AuthScope[];
}

/** Where a screen sits in the application: its menus, its network, who may enter, and what its parameters stand for. */
export class RouteState {
  readonly config: RouteStateConfig;
  readonly navLevel: NavLevel | undefined;
  readonly menuState: UserMenuState;
  readonly mobileMenuState: MobileMenuState;
  readonly networkState: NetworkState;
  readonly submenuState: SubmenuState;
  readonly sidebarItem: SidebarItem;
  readonly workflowState: WorkflowState;
  readonly analytics: { readonly custom: readonly string[] };
  readonly greyBackground: boolean;
  readonly sufficentScope: FlagSet<AuthScope>;

  constructor(
    readonly name: string,
    config: RouteStateConfig = {},
  ) {
    this.config = { orgAdminMenuItem: 'NONE', ...this.configDefaults(), ...config };
    this.navLevel = this.config.navLevel;
    this.menuState = this.config.menuState ?? UserMenuState.NONE;
    this.mobileMenuState = this.config.mobileMenuState ?? MobileMenuState.NONE;
    this.networkState = this.config.networkState ?? NetworkState.NONE;
    this.submenuState = this.config.submenuState ?? SubmenuState.NONE;
    this.sidebarItem = this.config.sidebarItem ?? SidebarItem.NONE;
    this.workflowState = this.config.workflowState ?? WorkflowState.NONE;
    this.analytics = this.config.analytics ?? { custom: [] };
    this.greyBackground = this.config.greyBackground ?? false;
    this.sufficentScope = FlagSet.fromArray(this.config.sufficientScope ?? [AuthScope.LOGIN]);
  }

  /** Converts a screen's arguments to URL parameters; `args` is the inverse. */
  params(..._args: readonly unknown[]): RouteParams {
    return {};
  }

  args(_params: RouteParams): readonly unknown[] {
    return [];
  }

  configDefaults(): RouteStateConfig {
    return {};
  }

  chatId(_user: LoggedInUser, _params: RouteParams): ChatId | undefined {
    return undefined;
  }

  networkMenu(_params: RouteParams): NetworkMenuState | undefined {
    return undefined;
  }
}

/** One visited screen. */
export class RouteInstance {
  constructor(
    readonly state: RouteState,
    readonly params: RouteParams,
  ) {}

  networkMenu(): NetworkMenuState | undefined {
    return this.state.networkMenu(this.params);
  }

  /** The organisation whose network the screen belongs to. */
  networkOrgId(): string | undefined {
    return this.state.networkState === NetworkState.ORG ? this.params.orgId : undefined;
  }
}
