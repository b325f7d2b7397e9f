import { inject, Injectable } from '@angular/core';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { StorageService } from '@core/storage/storage.service';
import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';
import { AgencyNetworkMenuState, OrgBaseNetworkMenuState } from '../states/network-menu-state';
import { MenuFacade } from './menu.facade';

const storageKey = 'Mivora-recent-networks';
const maxOrgs = 8;

export interface RecentAgency {
  readonly agencyId: string;
  /** The event that its back office was opened with. */
  readonly orgId?: string;
}

interface RecentNetworks {
  readonly accountId?: string;
  readonly orgIds: readonly string[];
  readonly agency?: RecentAgency;
}

/** The networks that the user was in last on this device. Whatever way leads into a network, it joins them. */
@Injectable({ providedIn: 'root' })
export class MenuViewFacade {
  private readonly storage = inject(StorageService);
  private readonly accountId = inject(AuthPersistenceService).getAuth()?.decoded.accountId;
  private readonly recent = new BehaviorSubject(this.read());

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
    if (orgIds[0] !== orgId) this.save({ orgIds: [orgId, ...orgIds.filter((it) => it !== orgId)].slice(0, maxOrgs) });
  }

  removeRecentlyUsedOrg(orgId: string): void {
    this.save({ orgIds: this.recent.value.orgIds.filter((it) => it !== orgId) });
  }

  setRecentlyUsedAgency(agencyId: string, orgId?: string): void {
    this.save({ agency: { agencyId, orgId } });
  }

  private save(changes: Partial<RecentNetworks>): void {
    this.recent.next({ ...this.recent.value, ...changes });
    this.storage.set(storageKey, JSON.stringify(this.recent.value));
  }

  /** Nothing of another account that has used this device. */
  private read(): RecentNetworks {
    const { accountId } = this;
    try {
      const stored: RecentNetworks | null = JSON.parse(this.storage.get(storageKey) ?? 'null');
      if (stored && stored.accountId === accountId) return stored;
    } catch {
      // as if there were none
    }
    return { accountId, orgIds: [] };
  }
}
