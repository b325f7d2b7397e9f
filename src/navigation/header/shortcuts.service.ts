import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { AccountService } from '@repositories/account/account.service';
import { AgencyService } from '@repositories/agency/agency.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { fullName, personPhoto } from '@repositories/org-profile/person';
import { eventDates } from '@repositories/organization/event-dates';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { RecentNetworksFacade } from '../menu/recent-networks.facade';
import { MenuService } from '../menu/menu.service';
import type { Shortcut } from './header-view';

/** The shortcuts in the header, for users with an account. */
@Injectable({ providedIn: 'root' })
export class ShortcutsService {
  private readonly login = inject(LoginService);
  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly features = inject(FeatureService);
  private readonly menu = inject(MenuService);
  private readonly recent = inject(RecentNetworksFacade);
  private readonly filofax = inject(FilofaxService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly accounts = inject(AccountService);
  private readonly agencies = inject(AgencyService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendorSearch = inject(VendorQueryService);
  private readonly edition = inject(WhitelabelConfigService);

  /** An agency and the recently visited events, except the current network. */
  readonly networks = this.join(this.agency(), this.events());
  /** The user's own pages in the event. */
  readonly pages = this.join(this.profile(), this.exhibitors());

  private join(...parts: readonly Observable<readonly Shortcut[]>[]): Observable<readonly Shortcut[]> {
    return combineLatest(parts).pipe(map((parts) => parts.flat()));
  }

  private agency(): Observable<readonly Shortcut[]> {
    return combineLatest([this.agencies.allNormal(true), this.menu.agencyId, this.recent.recentlyUsedAgency]).pipe(
      map(([{ array }, currentId, recent]) => {
        const others = array.filter(({ agencyId }) => agencyId !== currentId);
        const agency = others.find(({ agencyId }) => agencyId === recent?.agencyId) ?? others[0];
        if (!agency) return [];
        const { agencyId, name, photo: image } = agency;
        const orgId = agencyId === recent?.agencyId ? recent.orgId : undefined;
        return [{ key: agencyId, name, image, event: { type: 'SWITCH_TO_AGENCY', agencyId, orgId }, hasOthers: others.length > 1 }];
      }),
    );
  }

  private events(): Observable<readonly Shortcut[]> {
    return combineLatest([this.recent.recentlyUsedOrgs, this.menu.orgId, this.filofax.organizations]).pipe(
      switchMap(([orgIds, currentId, own]) => {
        const others = orgIds.filter((orgId) => orgId !== currentId);
        if (!others.length) return of([]);
        return combineLatest(others.map((orgId) => (own.isLoading || own.array.includes(orgId) ? of([orgId]) : this.ifOpen(orgId))));
      }),
      map((orgIds) => orgIds.flat()),
      switchMap((orgIds) => this.organizations.organizationModelArray(orgIds, true)),
      map((events) =>
        events
          .filter((event) => !!event)
          .filter((event) => event.isNormal() && this.edition.isAllowedOrg(event))
          .map((event) => ({
            key: event.orgId,
            name: event.name,
            text: eventDates(event, this.locale),
            image: event.logo,
            event: { type: 'SWITCH_TO_ORG', orgId: event.orgId },
            removal: { type: 'REMOVE_ORG', orgId: event.orgId },
          })),
      ),
    );
  }

  /** The user may have left the event, or takes no part in it, but may enter, as an admin of its agency does. */
  private ifOpen(orgId: string): Observable<readonly string[]> {
    return of(orgId).pipe(
      this.access.permissions(true),
      map((access) => (access && access.reason !== 'MEMBERSHIP_REQUIRED' ? [orgId] : [])),
      startWith([]),
    );
  }

  private profile(): Observable<readonly Shortcut[]> {
    return combineLatest([this.accounts.account, this.menu.orgId, this.features.flagChange]).pipe(
      map(([account, orgId]) => {
        if (!account || !orgId || !this.features.profileEdit.isEnabled) return [];
        return [
          {
            key: account.profileId,
            name: fullName(account.firstName, account.lastName),
            text: $localize`:@@preference_lib.profile_menu_container.edit_profile:Edit Profile`,
            image: personPhoto(account, true),
            event: { type: 'EDIT_PROFILE', orgId },
          },
        ];
      }),
    );
  }

  private exhibitors(): Observable<readonly Shortcut[]> {
    return this.menu.orgId.pipe(
      switchMap((orgId) => {
        const accountId = this.login.accountId();
        return orgId && accountId ? this.vendorSearch.administeredBy(orgId, accountId) : of({ array: [] });
      }),
      map(({ array }) =>
        array.map(({ orgVendorId, name, photo, primaryRole }) => ({
          key: `${orgVendorId}`,
          name,
          text: $localize`:@@nag_lib.vendor_selection_button.edit_company_profile:Edit company profile`,
          image: photo,
          event: { type: 'OPEN_EXHIBITOR', orgVendorId, role: primaryRole },
        })),
      ),
    );
  }
}
