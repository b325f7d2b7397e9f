import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { VendorCardTickerComponent } from '@features/exhibitors/shared/ticker/vendor-card-ticker.component';
import { NowLiveListComponent } from '@features/programme/shared/now-live/now-live-list.component';
import { BackgroundPictureDirective } from '@ui-kit/layout/background-picture.directive';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { SidebarContainerComponent } from '@ui-kit/layout/sidebar-container.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { FailureNoteDirective } from '@ui-kit/list-states/failure-note.directive';
import { SpeakersComponent } from '../speakers/speakers.component';
import { DesktopHomeViewModel } from './desktop-home.view-model';

/** The home of an event on a desktop: current sessions, the top speakers, and the sponsors' and exhibitors' logos. */
@Component({
  selector: 'kiv-home-lib-home-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    BackgroundPictureDirective,
    CenterContainerComponent,
    ContentContainerComponent,
    EmptyStateComponent,
    FailureNoteDirective,
    NowLiveListComponent,
    ScrollRestoreDirective,
    SidebarContainerComponent,
    SpeakersComponent,
    VendorCardTickerComponent,
  ],
  providers: [DesktopHomeViewModel],
  templateUrl: './desktop-home.component.html',
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    kiv-lecture-list-lib-now-live-list-view,
    kiv-speaker-list-lib-speaker-list-view {
      margin: var(--mv-5) 0;
    }
  `,
})
export class DesktopHomeComponent {
  protected readonly view = toSignal(inject(DesktopHomeViewModel).view, { requireSync: true });
}
