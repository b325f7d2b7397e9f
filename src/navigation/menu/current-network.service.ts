import { inject, Injectable } from '@angular/core';
import { AgencyService } from '@repositories/agency/agency.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { MenuService } from './menu.service';

/** The event that the user is in, or else the agency, as the browser's tab shows it. */
@Injectable({ providedIn: 'root' })
export class CurrentNetworkService {
  private readonly agencies = inject(AgencyService);
  private readonly menu = inject(MenuService);
  private readonly organizations = inject(OrganizationService);

  readonly network: Observable<{ readonly name: string; readonly image?: string } | undefined> = combineLatest([
    this.menu.orgId,
    this.menu.agencyId,
  ]).pipe(
    switchMap(([orgId, agencyId]) => {
      if (orgId) return this.organizations.organizationModel(orgId, true).pipe(map((it) => it && { name: it.name, image: it.logo }));
      if (agencyId) return this.agencies.agencyModel(agencyId, true).pipe(map((it) => it && { name: it.name, image: it.photo }));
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
