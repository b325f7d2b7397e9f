/*
 * Lays an unstyled native radio button over the whole label, so that the browser itself handles
 * clicks, focus and arrow keys. The parent owns the selection: the component emits `choose`, and
 * the parent answers by setting `isSelected`.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';

/** One of several things to choose, as a button. The arrow keys lead through those with the same `group`. */
@Component({
  selector: 'kiv-pair-finder-lib-option',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <label [class.chosen]="isSelected()">
      <input type="radio" [name]="group()" [checked]="isSelected()" (change)="choose.emit()" />
      <ng-content />
    </label>
  `,
  styles: `
    label {
      position: relative;
      display: grid;
      align-content: center;
      justify-items: var(--option-align, center);
      box-sizing: border-box;
      height: 100%;
      min-height: 44px;
      padding: 6px var(--option-padding, var(--mv-2));
      border: 1px solid var(--mv-control-line);
      border-radius: var(--mv-r-m);
      color: var(--mv-ink);
      font: var(--mv-label);
      text-align: center;
      text-wrap: balance;
      cursor: pointer;
      transition: background var(--mv-fast);

      &:hover {
        background: var(--mv-hover);
      }

      &.chosen {
        border-color: var(--mv-accent);
        background: var(--mv-tint);
        color: var(--mv-on-tint);
        box-shadow: inset 0 0 0 1px var(--mv-accent);
      }
    }

    input {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      margin: 0;
      appearance: none;
      border-radius: inherit;
      scroll-margin-block: 48px; // below a heading that stays in view
      cursor: inherit;

      &:focus-visible {
        outline: 2px solid var(--mv-focus);
        outline-offset: 2px;
      }
    }
  `,
})
export class FinderOptionComponent {
  /**
   * Becomes the radio's `name`. Browsers allow one checked radio per name, so separate lists that
   * show together need different groups.
   */
  readonly group = input.required<string>();
  readonly isSelected = input(false);
  /**
   * Follows the native `change` event, which does not fire when the chosen option is clicked again
   * or when `isSelected` is set from outside.
   */
  readonly choose = output();

  /**
   * The callback runs once, after the first render, when `isSelected` has its value. Options
   * chosen later do not scroll, so the list stays still under the user's finger.
   */
  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // What was chosen before may be far down in the list.
    afterNextRender(() => this.isSelected() && element.scrollIntoView({ block: 'center' }));
  }
}
