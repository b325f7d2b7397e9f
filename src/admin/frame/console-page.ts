import type { Type } from '@angular/core';
import type { FeatureService } from '@core/features/feature.service';
import type { ModelOf } from '@core/store/entity-service';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import type { OrganizationService } from '@repositories/organization/organization.service';
import type { ConsoleIcon } from './console-icons';

/** The event as its organisers edit it. */
export type EventSource = ModelOf<OrganizationService, 'source'>;

/** What decides which areas and pages of the console the user sees. */
export interface ConsoleRights {
  /** Undefined until it is loaded. */
  readonly event: EventSource | undefined;
  readonly features: FeatureService;
  readonly isPlatformAdmin: boolean;
}

/** One page of the console. The back office of an agency has its own items and rights. */
export interface ConsolePage<Item = OrgAdminMenuItem, Rights = ConsoleRights> {
  readonly item: Item;
  /** In the bar of the area's pages. */
  readonly label: string;
  /** The name of its state, without the device's prefix. */
  readonly state: string;
  /** Relative to that of the console. */
  readonly url: string;
  readonly load: () => Promise<Type<unknown>>;
  readonly isShown?: (rights: Rights) => boolean;
}

/** A row of the console's sidebar, with its pages. */
export interface ConsoleArea<Item = OrgAdminMenuItem, Rights = ConsoleRights> {
  readonly item: Item;
  /** In the sidebar, and above the pages. */
  readonly label: string;
  readonly icon: ConsoleIcon;
  readonly pages: readonly ConsolePage<Item, Rights>[];
  readonly isShown?: (rights: Rights) => boolean;
}
