import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectoryCardsDirective } from '@ui-kit/directory/directory-cards.directive';
import { DirectoryListComponent } from '@ui-kit/directory/directory-list.component';
import { WallBarComponent } from '../shared/wall-bar.component';
import { WallPageComponent } from '../shared/wall-page.component';
import { ProposedSessionComponent } from './proposed-session.component';
import { type ProposedSession, ScheduleViewModel } from './schedule.view-model';

/** The sessions that participants have proposed within a format. */
@Component({
  selector: 'kiv-unconference-lib-schedule-unconference-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DirectoryCardsDirective, DirectoryListComponent, ProposedSessionComponent, WallBarComponent, WallPageComponent],
  providers: [ScheduleViewModel],
  templateUrl: './schedule.component.html',
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class ScheduleComponent {
  protected readonly viewModel = inject(ScheduleViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly id = ({ orgEventId }: ProposedSession) => orgEventId;
  protected readonly noSessions = {
    heading: $localize`:@@unconference_lib.schedule.empty:No sessions yet`,
    text: $localize`:@@unconference_lib.schedule.empty_text:Propose the first one.`,
  };
  protected readonly noTimes = {
    heading: this.noSessions.heading,
    text: $localize`:@@unconference_lib.schedule_create.no_times:The organisers offer no times for new sessions at the moment.`,
  };
  protected readonly noFormat = {
    heading: $localize`:@@unconference_lib.schedule.missing:These sessions are no longer here`,
    text: $localize`:@@unconference_lib.schedule.missing_text:The organisers may have removed them.`,
  };

  constructor() {
    showMobileHeader(() => this.view()?.header);
  }
}
