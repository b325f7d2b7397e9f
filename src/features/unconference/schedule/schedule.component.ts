import { CdkScrollable } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectoryCardsDirective } from '@ui-kit/directory/directory-cards.directive';
import { DirectoryListComponent } from '@ui-kit/directory/directory-list.component';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { WallBarComponent } from '../shared/wall-bar.component';
import { ProposedSessionComponent } from './proposed-session.component';
import { type ProposedSession, ScheduleViewModel } from './schedule.view-model';

/** The sessions that participants have proposed within a format. */
@Component({
  selector: 'kiv-unconference-lib-schedule-unconference-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkScrollable,
    CenterContainerComponent,
    ContentContainerComponent,
    DirectoryCardsDirective,
    DirectoryListComponent,
    NgTemplateOutlet,
    ProposedSessionComponent,
    WallBarComponent,
  ],
  providers: [ScheduleViewModel],
  templateUrl: './schedule.component.html',
  styleUrl: './schedule.component.scss',
})
export class ScheduleComponent {
  protected readonly viewModel = inject(ScheduleViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly id = ({ orgEventId }: ProposedSession) => orgEventId;
  protected readonly noSessions = {
    heading: $localize`:@@unconference_lib.schedule.empty:No sessions yet`,
    text: $localize`:@@unconference_lib.schedule.empty_text:Propose the first one.`,
  };
  protected readonly noFormat = {
    heading: $localize`:@@unconference_lib.schedule.missing:These sessions are no longer here`,
    text: $localize`:@@unconference_lib.schedule.missing_text:The organisers may have removed them.`,
  };

  constructor() {
    showMobileHeader(() => this.view()?.header);
  }
}
