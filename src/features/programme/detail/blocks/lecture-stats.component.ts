import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { LectureDetailEvent, LectureStatsView } from '../lecture-detail-view';

/** A session's time, place and attendance count. */
@Component({
  selector: 'kiv-lecture-detail-lib-stats',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  templateUrl: './lecture-stats.component.html',
  styleUrl: './lecture-stats.component.scss',
})
export class LectureStatsComponent {
  readonly stats = input.required<LectureStatsView>();
  readonly action = output<LectureDetailEvent>();
}
