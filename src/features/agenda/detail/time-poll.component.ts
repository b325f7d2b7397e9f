import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { voteLooks } from '../shared/vote-looks';
import { ZoneTimesComponent } from '../zones/zone-times.component';
import type { MeetingEvent } from './meeting-view';
import { PeriodTextService } from './period-text.service';
import type { TimePollView } from './time-poll-view';

/** The votes on the time of a meeting: for each of the times, who can come. */
@Component({
  selector: 'kiv-agenda-lib-event-detail-time-poll',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton, PortraitComponent, ZoneTimesComponent],
  templateUrl: './time-poll.component.html',
  styleUrl: './time-poll.component.scss',
})
export class TimePollComponent {
  readonly view = input.required<TimePollView>();
  readonly action = output<MeetingEvent>();

  protected readonly texts = inject(PeriodTextService);
  protected readonly looks = voteLooks;
}
