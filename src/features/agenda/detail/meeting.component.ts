import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { ChatNewsDotComponent } from '@features/chat/shared/reading/news-dot.component';
import { dayArch } from '@ui-kit/day-arch/day-arch';
import { DayArchComponent } from '@ui-kit/day-arch/day-arch.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { OwnDayComponent } from '../own-day/own-day.component';
import { EventStatusBadgeComponent } from '../shared/event-status-badge.component';
import { AnswerButtonsComponent } from './answer-buttons.component';
import { MeetingFactsComponent } from './meeting-facts.component';
import { MeetingPictureComponent } from './meeting-picture.component';
import type { MeetingEvent, MeetingView } from './meeting-view';
import type { MeetingDetailView } from './meeting-detail.view-model';
import { ParticipantsComponent } from './participants.component';
import { TimePollComponent } from './time-poll.component';

/** A meeting, and beside it who takes part. Where there is little room, all is in one column. */
@Component({
  selector: 'kiv-agenda-lib-event-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AnswerButtonsComponent,
    ChatNewsDotComponent,
    DayArchComponent,
    EventStatusBadgeComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    MeetingFactsComponent,
    MeetingPictureComponent,
    NgTemplateOutlet,
    OwnDayComponent,
    ParticipantsComponent,
    PortraitComponent,
    RenderedMarkdownComponent,
    TimePollComponent,
  ],
  templateUrl: './meeting.component.html',
  styleUrl: './meeting.component.scss',
})
export class MeetingComponent {
  /** Undefined while it is loading. */
  readonly view = input.required<MeetingView | undefined>();
  /** What is being sent. */
  readonly page =
    input.required<
      Pick<MeetingDetailView, 'replying' | 'isSavingPicture' | 'isCallStarting' | 'runningCall' | 'pictureError' | 'hasUnsentMessage'>
    >();
  readonly isPhone = input(false);
  readonly action = output<MeetingEvent>();

  protected readonly clock = inject(ClockService).here;

  protected readonly arch = computed(() => {
    const { period, now } = this.view() ?? {};
    return period && now && dayArch(period.startDay, this.clock.dayOf(now.now), this.clock);
  });
}
