import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { PollDueDateLabelComponent } from '../shared/poll-due-date-label.component';
import { ZoneTimesComponent } from '../zones/zone-times.component';
import type { MeetingEvent, MeetingView } from './meeting-view';
import { PeriodTextService } from './period-text.service';

/** When and where people meet, or until when they can vote on it. */
@Component({
  selector: 'mv-meeting-facts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatIconComponent, MatIcon, MatIconButton, NgTemplateOutlet, PollDueDateLabelComponent, TagComponent, ZoneTimesComponent],
  templateUrl: './meeting-facts.component.html',
  styleUrl: './meeting-facts.component.scss',
})
export class MeetingFactsComponent {
  readonly view = input.required<MeetingView>();
  readonly action = output<MeetingEvent>();

  protected readonly texts = inject(PeriodTextService);
}
