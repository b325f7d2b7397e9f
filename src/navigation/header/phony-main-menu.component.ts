import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { LoginService } from '@core/session/login.service';
import { AccountService } from '@repositories/account/account.service';
import { personPhoto } from '@repositories/org-profile/person';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';
import { AvailableOrgMenuService } from '../menu/available-org-menu.service';
import { OrgNetworkMenuState } from '../states/network-menu-state';
import { UserMenuState } from '../states/route-enums';
import { HeaderMainMenuComponent } from './header-main-menu.component';
import { type HeaderView, tabsOf } from './header-view';

/** A preview of an event's header, for users who are about to join it. */
@Component({
  selector: 'kiv-menu-lib-phony-main-menu-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HeaderMainMenuComponent],
  template: `
    @if (view(); as view) {
      <kiv-menu-lib-header-main-menu [view]="view" />
    }
  `,
  styles: `
    :host-context(.is-phone) {
      display: none;
    }
  `,
  host: { inert: '' },
})
export class PhonyMainMenuViewComponent {
  readonly orgId = input.required<string>();

  private readonly organizations = inject(OrganizationService);
  private readonly orgMenus = inject(AvailableOrgMenuService);
  private readonly account = inject(LoginService).isLoggedIn() ? inject(AccountService).account : of(undefined);

  protected readonly view = toSignal(toObservable(this.orgId).pipe(switchMap((orgId) => this.preview(orgId))));

  private preview(orgId: string): Observable<HeaderView | undefined> {
    return combineLatest([this.organizations.organizationModel(orgId, true), this.orgMenus.orgMenuFor(of(orgId)), this.account]).pipe(
      map(([event, { array }, account]) =>
        event?.isNormal()
          ? {
              bar: {
                network: { name: event.name, image: event.logo },
                isNetworkAtEnd: false,
                isPreview: true,
                canJoin: false,
                user: account && { photo: personPhoto(account, true), menu: UserMenuState.NONE, networks: [], pages: [] },
              },
              tabs: tabsOf(array, new OrgNetworkMenuState(orgId, OrgMenuState.LECTURES)),
            }
          : undefined,
      ),
    );
  }
}
