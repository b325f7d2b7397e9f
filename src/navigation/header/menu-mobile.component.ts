import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

export interface MobileMenuItem<E> {
  readonly label: string;
  readonly icon?: string;
  /** Emitted when the item is pressed. */
  readonly event: E;
}

/** A vertical menu. */
@Component({
  selector: 'kiv-menu-lib-menu-mobile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @for (item of items(); track item.label) {
      <button type="button" (click)="action.emit(item.event)">
        @if (item.icon) {
          <mat-icon class="own" [svgIcon]="item.icon" />
        }
        {{ item.label }}
        <mat-icon class="arrow" svgIcon="kiv-keyboard-arrow-right" />
      </button>
    }
  `,
  styleUrl: './menu-mobile.component.scss',
})
export class MenuMobileComponent<E> {
  readonly items = input.required<readonly MobileMenuItem<E>[]>();
  readonly action = output<E>();
}
