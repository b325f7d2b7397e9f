import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A short screen on a card in the middle of the page. On phones the card is the page. */
@Component({
  selector: 'layout-page-center-card', // eslint-disable-line @angular-eslint/component-selector
  template: `<div [class]="size()"><ng-content /></div>`,
  styleUrl: './page-center-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageCenterCardComponent {
  readonly size = input<'DEFAULT' | 'LARGE' | 'SQUARE'>('DEFAULT');
}
