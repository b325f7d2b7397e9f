import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OrganizationService } from '@repositories/organization/organization.service';
import { BackgroundPictureDirective } from '@ui-kit/layout/background-picture.directive';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { SidebarContainerComponent } from '@ui-kit/layout/sidebar-container.component';
import { UIRouterGlobals } from '@uirouter/angular';
import { VendorCardTickerComponent } from '@features/exhibitors/shared/ticker/vendor-card-ticker.component';
import { NowLiveListComponent } from './now-live-list.component';

/** What is on now, on a desktop. */
@Component({
  selector: 'kiv-program-lib-now-live-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    BackgroundPictureDirective,
    CenterContainerComponent,
    ContentContainerComponent,
    NowLiveListComponent,
    SidebarContainerComponent,
    VendorCardTickerComponent,
  ],
  template: `
    <layout-lib-content-container [kivBackgroundPicture]="org()?.background">
      <layout-lib-center-container>
        <h1 class="cdk-visually-hidden" i18n="@@screens.now_live">Now live</h1>
        <kiv-lecture-list-lib-now-live-list-view />
      </layout-lib-center-container>
      <layout-lib-sidebar-container right-column aria-label="Sponsors and exhibitors" i18n-aria-label="@@program_lib.list.sponsors">
        <kiv-program-lib-vendor-card-ticker mode="sponsorsAndExhibitors" />
      </layout-lib-sidebar-container>
    </layout-lib-content-container>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    kiv-lecture-list-lib-now-live-list-view {
      margin: var(--mv-5) 0;
    }
  `,
})
export class NowLivePageComponent {
  protected readonly org = toSignal(inject(OrganizationService).organizationModel(inject(UIRouterGlobals).params.orgId, true));
}
