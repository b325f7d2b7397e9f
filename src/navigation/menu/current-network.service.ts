import { inject, Injectable } from '@angular/core';
import { AgencyService } from '@repositories/agency/agency.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, scan, shareReplay, switchMap } from 'rxjs';
import { MenuService } from './menu.service';

export interface CurrentNetwork {
  /** Missing while the network is loaded. */
  readonly name?: string;
  readonly image?: string;
}

const loading: CurrentNetwork | undefined = {};

/** The current event, or else the current agency, as shown in the header and the browser's tab. */
@Injectable({ providedIn: 'root' })
export class CurrentNetworkService {
  private readonly agencies = inject(AgencyService);
  private readonly menu = inject(MenuService);
  private readonly organizations = inject(OrganizationService);

  /** Shared, so that a network which was deleted keeps its name until the user leaves it. */
  readonly network: Observable<CurrentNetwork | undefined> = combineLatest([this.menu.orgId, this.menu.agencyId]).pipe(
    switchMap(([orgId, agencyId]) => {
      if (orgId) return this.organizations.organizationModel(orgId, true).pipe(scan((before, it) => show(before, it, it?.logo), loading));
      if (agencyId) return this.agencies.agencyModel(agencyId, true).pipe(scan((before, it) => show(before, it, it?.photo), loading));
      return of(undefined);
    }),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** Keeps the browser tab's icon set to the network's logo. Called once, at the start of a session. */
  followIcon(): void {
    const link = document.querySelector<HTMLLinkElement>('link[rel=icon]')!;
    const appIcon = link.href;
    this.network
      .pipe(
        map((network) => network?.image ?? appIcon),
        distinctUntilChanged(),
      )
      .subscribe((icon) => {
        link.removeAttribute('type'); // it describes the app's default icon
        link.href = icon;
      });
  }
}

/** Returns undefined for a network that could never be read. */
function show(before: CurrentNetwork | undefined, model: { readonly name: string; isNormal(): boolean } | undefined, image?: string) {
  if (!model) return loading;
  if (model.isNormal()) return { name: model.name, image };
  return before?.name ? before : undefined;
}
