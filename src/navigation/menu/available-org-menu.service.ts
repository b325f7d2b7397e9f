import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { FeatureService } from '@core/features/feature.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { OrgAnonJwt } from '@core/session/jwt';
import type { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { type FormatModel, FormatService } from '@repositories/format/format.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { isUnderWay } from '@repositories/organization/event-days';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, distinctUntilChanged, ignoreElements, map, merge, type Observable, of, switchMap } from 'rxjs';
import { isTabOf, makeOrgMenuItems, type OrgMenuItem, orgMenuLabels } from './org-menu-items';
import { MenuFacade } from './menu.facade';
import { MenuNewsService } from './menu-news.service';

export interface OrgMenu {
  readonly array: readonly OrgMenuItem[];
  /** The tab that the event opens with: the organisers' choice, else the first one, and on phones the home. Visitors need one open to them. */
  readonly initial?: OrgMenuItem;
  /** The backend has not responded yet; the items come from the cache. */
  readonly isLoading: boolean;
}

/** The tabs of an event, for this user on this device, in the order of the organisers. An event that cannot be read has none. */
@Injectable({ providedIn: 'root' })
export class AvailableOrgMenuService {
  private readonly organizations = inject(OrganizationService);
  private readonly formats = inject(FormatService);
  private readonly device = inject(DeviceDetectService);
  private readonly features = inject(FeatureService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly auth = inject(AuthPersistenceService);
  private readonly unread = inject(MenuNewsService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly menu = inject(MenuFacade);

  readonly lecturesLabel = orgMenuLabels.lectures;
  readonly phoneUnconferenceLabel = orgMenuLabels.phoneUnconference;
  readonly participantsLabel = orgMenuLabels.participants;
  readonly partnerLabel = orgMenuLabels.partner;
  readonly sponsorLabel = orgMenuLabels.sponsor;
  readonly exhibitorLabel = orgMenuLabels.exhibitor;
  readonly postsLabel = orgMenuLabels.posts;

  /** The tabs that the menu shows. */
  orgMenuFor(orgIds: Observable<string>): Observable<OrgMenu> {
    return this.enabledOrgMenuFor(orgIds).pipe(map((menu) => ({ ...menu, array: menu.array.filter(({ isHidden }) => !isHidden) })));
  }

  /** Also those that are not in the menu, but can be opened by a link. */
  enabledOrgMenuFor(orgIds: Observable<string>): Observable<OrgMenu> {
    return orgIds.pipe(
      distinctUntilChanged(),
      switchMap((orgId) => this.organizations.organizationModel(orgId, true)),
      switchMap((organization) => {
        if (!organization) return of({ array: [], isLoading: true });
        return organization.isNormal() ? this.menuOf(organization) : of({ array: [], isLoading: false });
      }),
    );
  }

  /** Those that organisers arrange: not the live sessions, which come and go, nor the console, which participants do not have. */
  editOrgMenuFor(orgIds: Observable<string>): Observable<OrgMenu> {
    const isArranged = ({ networkMenu: { orgMenu } }: OrgMenuItem) => orgMenu !== OrgMenuState.NOW_LIVE && orgMenu !== OrgMenuState.ADMIN;
    return this.enabledOrgMenuFor(orgIds).pipe(map((menu) => ({ ...menu, array: menu.array.filter(isArranged) })));
  }

  private menuOf(organization: OrganizationModel): Observable<OrgMenu> {
    const { orgId, lectures, menuConfig, meta } = organization;
    const jwt = this.auth.getAuth();
    const cannotRegister = this.access.canRegister(orgId).pipe(map((canRegister) => jwt instanceof OrgAnonJwt && !canRegister));
    const isNowLive = this.time.referenceDate.pipe(
      map(() => isUnderWay(organization, this.time.now)),
      distinctUntilChanged(),
    );
    // A preview for somebody who is not logged in does without: the backend keeps formats for those who are in the event.
    const hasFormats = jwt && lectures.isUnconferenceEnabled;
    const formats = hasFormats ? this.formatsOf(orgId) : of({ array: [] as FormatModel[], isLoading: false });

    return combineLatest([
      formats,
      isNowLive,
      this.device.sizeCategory,
      this.unread.newsOrgId,
      cannotRegister,
      this.features.flagChange,
    ]).pipe(
      map(([{ array: formats, isLoading }, isNowLive, { isPhone }, newsOrgId, cannotRegister]) => {
        const hasNews = newsOrgId === orgId;
        const isHomeShown = this.features.extendNowLiveScreen.isEnabled;
        const array = makeOrgMenuItems(organization, { isPhone, isHomeShown, isNowLive, hasNews, formats, cannotRegister });
        const { initial } = menuConfig;
        const open = jwt instanceof OrgAnonJwt ? array.filter(({ isOrgAnonBlocked }) => !isOrgAnonBlocked) : array;
        return {
          array,
          initial:
            (initial && open.find(({ networkMenu }) => isTabOf(initial, networkMenu))) ??
            open.find(({ networkMenu, isHidden }) => (isPhone ? networkMenu.orgMenu === OrgMenuState.HOME : !isHidden)) ??
            array[0],
          isLoading: isLoading || meta.isFromCache,
        };
      }),
    );
  }

  /** The menu stays while screens come and go. Each of them counts as another look at the formats, whose changes no message reports. */
  private formatsOf(orgId: string): Observable<StatusArray<FormatModel>> {
    const list = this.formats.list(orgId, true);
    const looks = this.menu.routeInstance.pipe(switchMap(() => list));
    return merge(list, looks.pipe(ignoreElements()));
  }
}
