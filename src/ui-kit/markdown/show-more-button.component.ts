/*
 * Shows one button whose label and aria-expanded follow the state given by the parent, and nothing
 * while that is HIDDEN. A press changes nothing here: it emits what the parent should show next,
 * and the button changes once the parent passes a new state.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';

export type MoreButtonState = 'HIDDEN' | 'SHOW_MORE' | 'SHOW_LESS';

/** A button that expands a truncated text. */
@Component({
  selector: 'kiv-markdown-lib-show-more-button',
  imports: [MatButton],
  template: `
    @if (state() !== 'HIDDEN') {
      <button matButton type="button" [attr.aria-expanded]="state() === 'SHOW_LESS'" (click)="toggle($event)">
        @if (state() === 'SHOW_MORE') {
          <ng-container i18n="@@truncated_text.button.more">Read more</ng-container>
        } @else {
          <ng-container i18n="@@truncated_text.button.less">Show less</ng-container>
        }
      </button>
    }
  `,
  styles: `
    button {
      margin-left: -10px; /* its text begins where the text above does */
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShowMoreButtonComponent {
  readonly state = input<MoreButtonState>('HIDDEN');
  /** True: show all. */
  readonly toggled = output<boolean>();

  protected toggle(event: Event): void {
    // The text may be on a card that is itself a link.
    event.preventDefault();
    event.stopPropagation();
    // Still the state before the press: SHOW_MORE emits true, SHOW_LESS emits false.
    this.toggled.emit(this.state() === 'SHOW_MORE');
  }
}
