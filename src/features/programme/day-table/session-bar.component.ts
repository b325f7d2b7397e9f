import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { shownTimes } from '../shared/card/lecture-card-view';
import { makeSeatButton } from '../shared/participation/seat-button';
import type { SessionBar } from './day-table-layout';

/** A session on the phone's table. A press shows its details. */
@Component({
  selector: 'kiv-lecture-day-table-lib-lecture-day-table-overlay-card',
  imports: [MatIcon],
  template: `
    @let session = item().card;
    <button type="button" [attr.aria-pressed]="isSelected()" (click)="selected.emit()">
      <span class="words">
        <span class="name">{{ session.name }}</span>
        <span class="time" [class.cdk-visually-hidden]="isNarrow()">
          {{ shownTimes(session) }}
          <span class="cdk-visually-hidden">{{ session.room?.name }}</span>
        </span>
      </span>
      @if (status(); as status) {
        <mat-icon role="img" [svgIcon]="status.icon" [attr.aria-label]="status.label" [attr.aria-hidden]="false" />
      }
    </button>
  `,
  styleUrls: ['../shared/grid/session-card.scss', './session-bar.component.scss'],
  host: {
    '[style.--format-color]': 'item().card.format?.color',
    '[class.unpublished]': '!item().isPublished',
    '[class.live]': 'item().card.isLive',
    '[class.over]': 'item().card.isOver',
    '[class.cancelled]': 'item().card.isCancelled',
    '[class.narrow]': 'isNarrow()',
    '[class.selected]': 'isSelected()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionBarComponent {
  readonly item = input.required<SessionBar>();
  readonly isSelected = input(false);
  readonly selected = output();

  protected readonly shownTimes = shownTimes;
  /** A name needs all the space of a session of half an hour. */
  protected readonly isNarrow = computed(() => this.item().width < 1.3);
  /** Whether the user takes part. */
  protected readonly status = computed(() => {
    const { enrollment, isCancelled } = this.item().card;
    if (isCancelled) return undefined;
    const seat = makeSeatButton(enrollment);
    return seat?.isOn ? seat : enrollment.statusBadge;
  });
}
