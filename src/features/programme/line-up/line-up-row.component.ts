import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ProgramItemEvent } from '../shared/card/lecture-card-view';
import { ProgramCardSkeletonComponent } from '../shared/card/program-card-skeleton.component';
import { ProgramCardComponent } from '../shared/card/program-card.component';
import type { LineUpRow } from '../shared/data/program-list-rows';

/** The sessions that begin at the same time, side by side. Without a row, it has the shape of one that is being loaded. */
@Component({
  selector: 'kiv-program-lineup-lib-program-lineup-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ProgramCardComponent, ProgramCardSkeletonComponent],
  templateUrl: './line-up-row.component.html',
  styleUrl: './line-up-row.component.scss',
  host: { '[class.last]': 'row()?.isLast' },
})
export class LineUpRowComponent {
  readonly row = input.required<LineUpRow | undefined>();
  /** The words that the user searches for. */
  readonly highlightStrings = input<readonly string[]>([]);
  /** The page is scrolling fast. */
  readonly isPassing = input(false);
  readonly cardClick = output<ProgramItemEvent>();
}
