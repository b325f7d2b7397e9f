/*
 * Draws one session of the grid as an article whose name, colour and state classes all follow from
 * the `item` input. The height in `item` decides how much is shown, both through the host's
 * classes and through `hasFoot`. The component changes no session itself: `open` turns a click
 * into an `action` for the parent.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { completeCard } from '@ui-kit/directory/complete-card';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { type ProgramItemEvent, shownTimes } from '../card/lecture-card-view';
import { LectureActionsComponent } from '../participation/lecture-actions.component';
import type { SessionBox } from './grid-layout';
import { SessionSpeakersComponent } from './session-speakers.component';

/** A session on the grid. The shorter it is, the less it shows. */
@Component({
  selector: 'kiv-lecture-table-lib-lecture-overlay-card',
  imports: [LectureActionsComponent, NgTemplateOutlet, SessionSpeakersComponent, TagComponent],
  templateUrl: './session-box.component.html',
  styleUrls: ['./session-card.scss', './session-box.component.scss'],
  host: {
    role: 'article',
    '[attr.aria-label]': 'item().card.name',
    '[style.--format-color]': 'item().card.format?.color',
    '[style.--covered.%]': 'item().covered * 100',
    '[class.blocker]': 'item().isBlocker',
    '[class.unpublished]': '!item().isPublished',
    '[class.live]': 'item().card.isLive',
    '[class.over]': 'item().card.isOver',
    '[class.cancelled]': 'item().card.isCancelled',
    '[class.narrow]': 'item().isNarrow',
    '[class.low]': 'item().height < 0.45',
    '[class.long]': 'item().height >= 2',
    '(mouseenter)': 'isHovered.set(true)',
    '(mouseleave)': 'isHovered.set(false)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionBoxComponent {
  /**
   * A height of 0.3 is `low` and has no foot, 0.7 is enough for a foot, and from 2 the box is also
   * `long`. A `covered` of 0.25 becomes `--covered: 25%`.
   */
  readonly item = input.required<SessionBox>();
  /** The user is scrolling. Speakers and buttons, which are costly, follow once that pauses. */
  readonly isPassing = input(false);
  readonly hasSeatButtons = input(true);
  readonly action = output<ProgramItemEvent>();

  protected readonly shownTimes = shownTimes;
  protected readonly isHovered = signal(false);
  /**
   * Takes the signal itself and not its value, which would stay as it was at construction.
   */
  protected readonly isComplete = completeCard(this.isPassing);

  /**
   * A blocker has no foot, however tall it is.
   */
  protected readonly hasFoot = computed(() => this.item().height >= 0.7 && !this.item().isBlocker);

  protected open(): void {
    // `isInFuture` is as the card was last made, and is not worked out again at the click.
    const { orgEventId, isInFuture } = this.item().card;
    this.action.emit({ type: 'LECTURE_CLICK', orgEventId, isInFuture });
  }
}
