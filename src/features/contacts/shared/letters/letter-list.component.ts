import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChild, effect, input, untracked } from '@angular/core';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, scrollToTop, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { Subject } from 'rxjs';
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
  imports: [NgTemplateOutlet, VirtualScrollForDirective, VirtualScrollViewportComponent],
  templateUrl: './letter-list.component.html',
  styleUrl: './letter-list.component.scss',
})
export class LetterListComponent<T extends Filed> {
  /** What the user searches for. With each change the list begins at its top again. */
  readonly words = input<readonly string[]>([]);

  protected readonly each = contentChild.required<VirtualScrollForDirective<T>>(VirtualScrollForDirective);
  protected readonly rows = computed(() => letterRows(this.each().of() ?? []));
  protected readonly letters = computed(() => this.rows().flatMap(({ letter }) => letter ?? []));
  protected readonly positions = new Subject<PositionQuery<LetterRow<T>>>();

  protected readonly idOf = (row: LetterRow<T>) => (row.letter === undefined ? this.each().trackBy()(row.entry) : `letter ${row.letter}`);
  protected readonly kindOf = (row: LetterRow<T>) => row.letter === undefined;

  constructor() {
    const text = computed(() => this.words().join(' '));
    effect(() => {
      text();
      untracked(() => this.positions.next(scrollToTop));
    });
  }

  protected scrollTo(letter: string): void {
    this.positions.next((row) => row.letter === letter);
  }

  /** A finger that slides along the letters scrolls through them. */
  protected slide(event: PointerEvent): void {
    if (!event.buttons) return;
    const letter = document.elementFromPoint(event.clientX, event.clientY)?.closest<HTMLElement>('[data-letter]')?.dataset['letter'];
    if (letter) this.scrollTo(letter);
  }
}
