import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { SlideToggleModule } from '../material/slide-toggle';

/** Leaves only the favourites in a list on a desktop. */
@Component({
  selector: 'mv-favorites-toggle',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, SlideToggleModule],
  template: `
    <mat-slide-toggle labelPosition="before" [checked]="isOn()" (change)="isOnChange.emit($event.checked)">
      <span>
        <mat-icon [svgIcon]="isOn() ? 'kiv-star-favorite-filled' : 'kiv-star-favorite'" />
        <ng-container i18n="@@program_lib.list.favorites">Favourites</ng-container>
      </span>
    </mat-slide-toggle>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      height: 44px;
    }

    span {
      display: flex;
      gap: var(--mv-2);
      align-items: center;
      padding-inline: 6px var(--mv-1);
      color: var(--mv-text);
      font: var(--mv-label);
    }

    mat-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class FavoritesToggleComponent {
  readonly isOn = input.required<boolean>();
  readonly isOnChange = output<boolean>();
}
