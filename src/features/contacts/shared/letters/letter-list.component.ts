import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChild, input, output } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import type { RowRange } from '@ui-kit/virtual-scroll/row-layout';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, scrollToTop, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { map, merge, skip, Subject } from 'rxjs';
import { type Filed, type LetterRow, letterRows } from './letter-rows';

/**
 * A long list of people or groups, filed by letter. The letters at its side scroll to their first entry. It fills its flex parent, which
 * needs a limited height.
 *
 *     <kiv-contact-lib-letter-list [words]="view.words">
 *       <button *virtualScrollFor="let contact of view.contacts; trackBy: idOf">…</button>
 *     </kiv-contact-lib-letter-list>
 */
@Component({
  selector: 'kiv-contact-lib-letter-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NgTemplateOutlet, ScrollRestoreDirective, VirtualScrollForDirective, VirtualScrollViewportComponent],
  templateUrl: './letter-list.component.html',
  styleUrl: './letter-list.component.scss',
})
export class LetterListComponent<T extends Filed> {
  /** What the user searches for. With each change the list begins at its top again. */
  readonly words = input<readonly string[]>([]);
  /** Names the list, if it is to return to its place when the user comes back. */
  readonly place = input<string>();
  /** Emits when the last entries are near the window, so that more can be loaded. */
  readonly endReached = output();

  protected readonly each = contentChild.required<VirtualScrollForDirective<T>>(VirtualScrollForDirective);
  protected readonly rows = computed(() => letterRows(this.each().of() ?? []));
  protected readonly letters = computed(() => [...new Set(this.rows().flatMap(({ letter }) => letter ?? []))]);
  private readonly chosen = new Subject<PositionQuery<LetterRow<T>>>();
  protected readonly positions = merge(
    this.chosen,
    toObservable(computed(() => this.words().join(' '))).pipe(
      skip(1),
      map(() => scrollToTop),
    ),
  );

  protected readonly idOf = ({ entry }: LetterRow<T>) => this.each().trackBy()(entry);

  protected follow({ end }: RowRange): void {
    if (end === this.rows().length) this.endReached.emit();
  }

  protected scrollTo(letter: string): void {
    this.chosen.next((row) => row.letter === letter);
  }

  /** A finger that slides along the letters scrolls through them. */
  protected slide(event: PointerEvent): void {
    if (!event.buttons) return;
    const letter = document.elementFromPoint(event.clientX, event.clientY)?.closest<HTMLElement>('[data-letter]')?.dataset['letter'];
    if (letter) this.scrollTo(letter);
  }
}
