import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { Vote } from '@repositories/ballot/period-ballot.service';
import type { icons } from '@ui-kit/icons/icons';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import type { MeetingEvent } from './meeting-view';
import { PeriodTextService } from './period-text.service';
import type { TimePollView } from './time-poll-view';

const votes: Readonly<Record<Vote, { readonly label: string; readonly icon?: keyof typeof icons }>> = {
  [Vote.YES]: { label: $localize`:@@agenda_lib.detail.poll.vote.yes:Yes`, icon: 'kiv-check' },
  [Vote.MAYBE]: { label: $localize`:@@agenda_lib.detail.poll.vote.maybe:Perhaps`, icon: 'kiv-mivora-question' },
  [Vote.NO]: { label: $localize`:@@agenda_lib.detail.poll.vote.no:No`, icon: 'kiv-close' },
  [Vote.NONE]: { label: $localize`:@@agenda_lib.detail.poll.vote.none:No vote yet` },
};

/** The votes on the time of a meeting: a row for each option, a column for each person. */
@Component({
  selector: 'kiv-agenda-lib-event-detail-time-poll',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, PortraitComponent],
  templateUrl: './time-poll.component.html',
  styleUrl: './time-poll.component.scss',
})
export class TimePollComponent {
  readonly view = input.required<TimePollView>();
  readonly action = output<MeetingEvent>();

  protected readonly texts = inject(PeriodTextService);
  protected readonly votes = votes;
}
