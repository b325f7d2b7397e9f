import { booleanAttribute, ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';

/**
 * A section of the home: a heading above a row of items, the projected content, which are as wide as `--strip-item`. On phones the row
 * scrolls sideways, and each item needs `scroll-snap-align: start`. On desktops it wraps.
 */
@Component({
  selector: 'kiv-home-lib-strip',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, ScrollRestoreDirective],
  template: `
    <header>
      <h2>{{ heading() }}</h2>
      @if (hasList()) {
        <button matButton type="button" i18n="@@button_label.view_all" (click)="viewAll.emit()">View all</button>
      }
    </header>
    <div class="scroller" [class.snaps]="isTouched()" [kivScrollRestore]="name()" (pointerdown)="isTouched.set(true)">
      <div class="items"><ng-content /></div>
    </div>
  `,
  styleUrl: './strip.component.scss',
})
export class StripComponent {
  readonly heading = input.required<string>();
  /** The scroll position is kept under this name. */
  readonly name = input.required<string>();
  /** There is a screen that shows all items. */
  readonly hasList = input(false, { transform: booleanAttribute });
  readonly viewAll = output();

  /** A row that snaps would stay at its first item when others load before it. */
  protected readonly isTouched = signal(false);
}
