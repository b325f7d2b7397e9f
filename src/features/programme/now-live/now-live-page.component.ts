/*
 * Shows the sessions that run now beside a ticker of sponsors and exhibitors, or a notice that the
 * page is switched off. A view model provided by the component itself, so created and destroyed
 * with it, delivers one view object, and the template branches on its `isOff`. List and ticker
 * take just the organisation's id from that view and are rendered before the organisation has
 * loaded. The background picture follows once the organisation arrives.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { programScreens } from '@navigation/screens/program-lib-route.service';
import { BackgroundPictureDirective } from '@ui-kit/layout/background-picture.directive';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { SidebarContainerComponent } from '@ui-kit/layout/sidebar-container.component';
import { VendorCardTickerComponent } from '@features/exhibitors/shared/ticker/vendor-card-ticker.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { NowLiveListComponent } from '../shared/now-live/now-live-list.component';
import { NowLivePageViewModel } from './now-live-page.view-model';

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
    SwitchedOffComponent,
    VendorCardTickerComponent,
  ],
  providers: [NowLivePageViewModel],
  template: `
    @if (view().isOff) {
      <mv-switched-off [page]="title" />
    } @else {
      <layout-lib-content-container [kivBackgroundPicture]="view().background">
        <layout-lib-center-container>
          <h1 class="cdk-visually-hidden" i18n="@@screens.now_live">Now live</h1>
          <kiv-lecture-list-lib-now-live-list-view [orgId]="view().orgId" />
        </layout-lib-center-container>
        <layout-lib-sidebar-container right-column aria-label="Sponsors and exhibitors" i18n-aria-label="@@program_lib.list.sponsors">
          <kiv-program-lib-vendor-card-ticker [orgId]="view().orgId" mode="sponsorsAndExhibitors" />
        </layout-lib-sidebar-container>
      </layout-lib-content-container>
    }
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
  /**
   * Names the page in the switched-off notice. The hidden heading has a translated text of its
   * own.
   */
  protected readonly title = programScreens.nowLive.title;
  /**
   * `requireSync` throws if nothing is emitted on subscription. The view model starts with a view,
   * so the template can read `view()` without a check for undefined.
   */
  protected readonly view = toSignal(inject(NowLivePageViewModel).view, { requireSync: true });
}
