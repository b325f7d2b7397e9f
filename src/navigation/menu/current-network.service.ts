import { inject, Injectable } from '@angular/core';
import { AgencyService } from '@repositories/agency/agency.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { MenuService } from './menu.service';

export interface CurrentNetwork {
  /** Missing while the network is loaded. */
  readonly name?: string;
  readonly image?: string;
}

/** The current event, or else the current agency, as shown in the header and the browser's tab. */
@Injectable({ providedIn: 'root' })
export class CurrentNetworkService {
  private readonly agencies = inject(AgencyService);
  private readonly menu = inject(MenuService);
  private readonly organizations = inject(OrganizationService);

  readonly network: Observable<CurrentNetwork | undefined> = combineLatest([this.menu.orgId, this.menu.agencyId]).pipe(
    switchMap(([orgId, agencyId]) => {
      if (orgId) return this.organizations.organizationModel(orgId, true).pipe(map((it) => show(it, it?.logo)));
      if (agencyId) return this.agencies.agencyModel(agencyId, true).pipe(map((it) => show(it, it?.photo)));
      return of(undefined);
    }),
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

/** Returns undefined for a network that cannot be read. */
function show(model: { readonly name: string; isNormal(): boolean } | undefined, image?: string): CurrentNetwork | undefined {
  if (!model) return {};
  return model.isNormal() ? { name: model.name, image } : undefined;
}
