import { Injectable } from '@angular/core';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { map, type Observable } from 'rxjs';
import type { OrgBaseNetworkMenuState } from '../states/network-menu-state';

/** One tab of an event. */
export interface OrgMenuItem {
  readonly networkMenu: OrgBaseNetworkMenuState;
  readonly label: string;
  readonly color?: string;
}

export interface OrgMenu {
  readonly array: readonly OrgMenuItem[];
  readonly isLoading: boolean;
}

/** The tabs of an event, for this user on this device, in the order of the organisers. */
@Injectable({ providedIn: 'root' })
export class AvailableOrgMenuService {
  /** The tabs that the menu shows. */
  orgMenuFor(orgIds: Observable<string>): Observable<OrgMenu> {
    return orgIds.pipe(map(() => ({ array: [], isLoading: true })));
  }

  /** Also those that organisers have hidden from the menu, which links still open. */
  enabledOrgMenuFor(orgIds: Observable<string>): Observable<OrgMenu> {
    return this.orgMenuFor(orgIds);
  }

  lecturesLabel({ lecturesTab }: OrganizationModel): string {
    return lecturesTab;
  }
}
