import { BreakpointObserver } from '@angular/cdk/layout';
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { OrgVendorId } from '@core/ids/org-ids';
import type { Absence } from '@core/store/absence';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { favoriteMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { networkingTableScreens } from '@navigation/screens/networking-table-lib-route.service';
import type { AnyScreen } from '@navigation/screens/screen';
import { VendorLibRouteService, vendorScreens } from '@navigation/screens/vendor-lib-route.service';
import { VendorRole } from '@repositories/organization/vendor-role';
import { map, type Observable } from 'rxjs';
import { VendorChatWindowService } from '../shared/profile/vendor-chat-window.service';
import type { VendorDisplayView } from '../shared/profile/vendor-display-view';
import { type VendorProfileEvent, VendorProfileViewModel } from '../shared/profile/vendor-profile.view-model';

export interface VendorDetailPageView {
  readonly vendor: VendorDisplayView | Absence;
  readonly header: MobileHeader<VendorDetailPageEvent>;
}

export type VendorDetailPageEvent = VendorProfileEvent | { readonly type: 'CLOSE' } | { readonly type: 'OPEN_LIST' };

/** The page of an exhibitor, a sponsor or a networking table. */
@Injectable()
export class VendorDetailViewModel {
  private readonly profile = inject(VendorProfileViewModel);
  private readonly routes = inject(VendorLibRouteService);
  private readonly historyRoutes = inject(HistoryRouteService);

  private readonly screen = injectScreen(vendorScreens.exhibitor);
  readonly orgVendorId = OrgVendorId.make(this.screen.params.orgId, this.screen.params.vendorId);
  readonly isPhone = this.screen.isPhone;
  readonly view: Observable<VendorDetailPageView> = this.profile.view.pipe(map((vendor) => ({ vendor, header: this.header(vendor) })));

  constructor() {
    this.profile.params.set({ orgVendorId: this.orgVendorId });
    // On a smaller screen, the window would cover the page. There is a button for it.
    if (inject(BreakpointObserver).isMatched('(width >= 1014px)'))
      inject(VendorChatWindowService).invite(this.profile.chatId).pipe(takeUntilDestroyed()).subscribe();
  }

  handle(event: VendorDetailPageEvent): void {
    if (event.type === 'OPEN_LIST') void this.openList();
    else if (event.type !== 'CLOSE') this.profile.handle(event);
    else void this.historyRoutes.back(() => this.openList());
  }

  private openList(): Promise<void> {
    return this.routes.gotoList(this.orgVendorId.orgId, this.role());
  }

  private role(): VendorRole {
    const { state } = this.screen;
    const isOn = ({ desktop, phone }: AnyScreen) => state === desktop || state === phone;
    if (isOn(vendorScreens.sponsor)) return VendorRole.SPONSOR;
    return isOn(networkingTableScreens.detail) ? VendorRole.NETWORKING_TABLE : VendorRole.EXHIBITOR;
  }

  private header(vendor: VendorDisplayView | Absence): MobileHeader<VendorDetailPageEvent> {
    const back = { showGoBackButton: true, backEvent: { type: 'CLOSE' } } as const;
    if (typeof vendor === 'string') return { ...back, title: this.screen.title };
    const { orgVendorId, name, isFavorite } = vendor.header;
    const star = favoriteMobileHeaderButton({ label: $localize`:@@inbox_lib.chat_header.favorite:Favourite`, isActive: isFavorite });
    return {
      ...back,
      title: name,
      hasOwnHeading: true,
      rightButtons: isFavorite === undefined ? [] : [{ ...star, event: { type: 'FAVORITE', orgVendorId, isFavorite: !isFavorite } }],
    };
  }
}
