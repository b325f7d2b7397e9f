/*
 * Listens to the current network of the menu and keeps a short history of it in the account's
 * storage. Events go into a list without duplicates, while of agencies just the latest is kept.
 * Every change passes through one method that updates the subject and then writes the whole
 * record, so memory and storage hold the same.
 */
import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';
import { AgencyNetworkMenuState, OrgBaseNetworkMenuState } from '../states/network-menu-state';
import { MenuFacade } from './menu.facade';

const storageKey = 'Mivora-recent-networks';
const maxOrgs = 8;

export interface RecentAgency {
  readonly agencyId: string;
  /** The event with which the agency's back office was opened. */
  readonly orgId?: string;
}

interface RecentNetworks {
  readonly orgIds: readonly string[];
  readonly agency?: RecentAgency;
}

/** The networks last visited on this device. A network is added however the user entered it. */
@Injectable({ providedIn: 'root' })
export class RecentNetworksFacade {
  private readonly storage = inject(AccountStorageService);
  /**
   * Must be initialised before the constructor subscribes, since the menu may emit at once and the
   * handlers read this value.
   */
  private readonly recent = new BehaviorSubject(this.storage.get<RecentNetworks>(storageKey) ?? { orgIds: [] });

  /** The latest first. */
  readonly recentlyUsedOrgs: Observable<readonly string[]> = this.recent.pipe(
    map(({ orgIds }) => orgIds),
    distinctUntilChanged(),
  );
  readonly recentlyUsedAgency: Observable<RecentAgency | undefined> = this.recent.pipe(
    map(({ agency }) => agency),
    distinctUntilChanged(),
  );

  constructor() {
    inject(MenuFacade).network.subscribe((network) => {
      if (network instanceof OrgBaseNetworkMenuState) this.addRecentlyUsedOrg(network.orgId);
      if (network instanceof AgencyNetworkMenuState) this.setRecentlyUsedAgency(network.agencyId, network.orgId);
    });
  }

  addRecentlyUsedOrg(orgId: string): void {
    const { orgIds } = this.recent.value;
    // Nothing is saved if the event is already in front. Otherwise it moves there and the oldest
    // drops out: with 8 stored, a ninth pushes out the last.
    if (orgIds[0] !== orgId) this.save({ orgIds: [orgId, ...orgIds.filter((it) => it !== orgId)].slice(0, maxOrgs) });
  }

  removeRecentlyUsedOrg(orgId: string): void {
    this.save({ orgIds: this.recent.value.orgIds.filter((it) => it !== orgId) });
  }

  setRecentlyUsedAgency(agencyId: string, orgId?: string): void {
    this.save({ agency: { agencyId, orgId } });
  }

  private save(changes: Partial<RecentNetworks>): void {
    // The part that is not changed keeps its reference, so `distinctUntilChanged` holds back the
    // observable of that part.
    this.recent.next({ ...this.recent.value, ...changes });
    this.storage.set(storageKey, this.recent.value);
  }
}
