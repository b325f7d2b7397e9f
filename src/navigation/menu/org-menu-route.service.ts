/*
 * Maps a tab of an event's menu to the screen behind it and opens that screen through the route
 * service in charge of it. A tab that stands for one particular page, map, product catalogue or
 * unconference format is recognised by its class, since the id it needs is a field of that class.
 * The remaining tabs need little more than the organization's id and are told apart by their
 * `orgMenu` value. The same mapping serves both to go to a screen and to learn its address, so the
 * two cannot drift apart.
 */
import { inject, Injectable } from '@angular/core';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { MapLibRouteService } from '../screens/map-lib-route.service';
import { NetworkingTableLibRouteService } from '../screens/networking-table-lib-route.service';
import { NewsLibRouteService } from '../screens/news-lib-route.service';
import { OrgAdminMenuLibRouteService } from '../screens/org-admin-menu-lib-route.service';
import { PageLibRouteService } from '../screens/page-lib-route.service';
import { ParticipantLibRouteService, ParticipantListFilter } from '../screens/participant-lib-route.service';
import { ProductLibRouteService } from '../screens/product-lib-route.service';
import { ProgramLibRouteService } from '../screens/program-lib-route.service';
import { ProposalLibRouteService } from '../screens/proposal-lib-route.service';
import { ScreenService } from '../screens/screen.service';
import { UnconferenceLibRouteService } from '../screens/unconference-lib-route.service';
import { VendorLibRouteService } from '../screens/vendor-lib-route.service';
import {
  MapNetworkMenuState,
  type OrgBaseNetworkMenuState,
  PageNetworkMenuState,
  ProductNetworkMenuState,
  UnconferenceNetworkMenuState,
} from '../states/network-menu-state';

/** Opens the screen of a tab. */
@Injectable({ providedIn: 'root' })
export class OrgMenuRouteService {
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly networkingTables = inject(NetworkingTableLibRouteService);
  private readonly products = inject(ProductLibRouteService);
  private readonly proposals = inject(ProposalLibRouteService);
  private readonly news = inject(NewsLibRouteService);
  private readonly pages = inject(PageLibRouteService);
  private readonly maps = inject(MapLibRouteService);
  private readonly unconferences = inject(UnconferenceLibRouteService);
  private readonly admin = inject(OrgAdminMenuLibRouteService);
  private readonly home = inject(HomeLibRouteService);
  private readonly screens = inject(ScreenService);

  /** The part of the screen's URL after "#". */
  async addressOf(menu: OrgBaseNetworkMenuState | undefined): Promise<string | undefined> {
    // The navigation is handed over as a callback and not run here, so the screen service decides
    // how it is carried out. Without a menu the result is undefined and the screen service is not
    // asked.
    return menu && this.screens.addressOf(() => this.gotoNetworkMenu(menu));
  }

  /**
   * The promise settles with that of the chosen route service, so a caller can wait until the
   * navigation is done. Because the method is async, the error at the end arrives as a rejected
   * promise and not as a synchronous throw.
   */
  async gotoNetworkMenu(menu: OrgBaseNetworkMenuState): Promise<void> {
    const { orgId, orgMenu } = menu;
    // These class checks must stay ahead of the switch: the states PRODUCT, MAP and UNCONFERENCE
    // end in an error there, because without the id from the subclass there is nothing to open.
    if (menu instanceof ProductNetworkMenuState) return this.products.gotoList(menu.orgCatalogId);
    if (menu instanceof PageNetworkMenuState) return this.pages.gotoList(orgId, menu.pageItemId);
    if (menu instanceof MapNetworkMenuState) return this.maps.gotoDetail(menu.orgMapLayerId);
    if (menu instanceof UnconferenceNetworkMenuState) return this.unconferences.gotoSchedule(menu.orgFormatId);
    // From here on only states without an id of their own are left. A new value of the enum needs
    // a case here, or the method would end without opening anything.
    switch (orgMenu) {
      case OrgMenuState.PARTICIPANTS:
        return this.participants.gotoListDefault(orgId);
      case OrgMenuState.MATCHES:
        // The same participant list as above, but opened with a preset filter.
        return this.participants.gotoList(orgId, ParticipantListFilter.BEST_MATCHES);
      case OrgMenuState.NOW_LIVE:
        return this.program.gotoNowLiveList(orgId);
      case OrgMenuState.LECTURES:
        return this.program.gotoProgram(orgId);
      case OrgMenuState.SPONSORS:
        return this.vendors.gotoSponsorList(orgId);
      case OrgMenuState.VENDORS:
        return this.vendors.gotoExhibitorList(orgId);
      case OrgMenuState.VIP_SPOT:
        return this.networkingTables.gotoList(orgId);
      case OrgMenuState.PROPOSALS:
        return this.proposals.gotoList(orgId);
      case OrgMenuState.POST:
        return this.news.gotoList(orgId);
      case OrgMenuState.PHONE_UNCONFERENCE:
        // Needs no format id, unlike the schedule above, which belongs to one `orgFormatId`.
        return this.unconferences.gotoImmediate(orgId);
      case OrgMenuState.ADMIN:
        return this.admin.gotoAdmin(orgId, 'GENERAL');
      case OrgMenuState.HOME:
        return this.home.gotoHome(orgId);
      case OrgMenuState.PRODUCT:
      case OrgMenuState.INFO:
      case OrgMenuState.MAP:
      case OrgMenuState.UNCONFERENCE:
      case OrgMenuState.MEET:
      case OrgMenuState.GROUP:
        throw new Error(`no screen for ${orgMenu}`);
    }
  }
}
