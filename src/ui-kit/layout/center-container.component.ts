import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Centres content at a readable maximum width: a whole page, or a row of a long list. */
@Component({
  selector: 'layout-lib-center-container', // eslint-disable-line @angular-eslint/component-selector
  template: `<ng-content />`,
  styles: `
    :host {
      display: block;
      width: 100%;
      margin: 0 auto;
      padding: 0 var(--mv-5);
      box-sizing: border-box;
    }
  `,
  host: { '[style.max-width]': "'calc(' + maxWidth() + ' + 2 * var(--mv-5))'" },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CenterContainerComponent {
  readonly maxWidth = input('1060px');
}
