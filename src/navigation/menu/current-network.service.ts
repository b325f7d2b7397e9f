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

/** The event that the user is in, or else the agency, as the header and the browser's tab show it. */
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

  /** Gives the tab the logo of the network. Called once, at the start of a session. */
  followIcon(): void {
    const link = document.querySelector<HTMLLinkElement>('link[rel=icon]')!;
    const appIcon = link.href;
    this.network
      .pipe(
        map((network) => network?.image ?? appIcon),
        distinctUntilChanged(),
      )
      .subscribe((icon) => {
        link.removeAttribute('type'); // which is that of the app's own
        link.href = icon;
      });
  }
}

/** Nothing of one that cannot be read. */
function show(model: { readonly name: string; isNormal(): boolean } | undefined, image?: string): CurrentNetwork | undefined {
  if (!model) return {};
  return model.isNormal() ? { name: model.name, image } : undefined;
}
