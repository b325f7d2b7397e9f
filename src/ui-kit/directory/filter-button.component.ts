import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** Shows and hides the filters beside a list on a desktop. */
@Component({
  selector: 'mv-filter-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    <button
      matIconButton
      type="button"
      aria-label="Filters"
      i18n-aria-label="@@mobile_lib.button.filter"
      [attr.aria-expanded]="isOpen()"
      [class.has-dot]="isFiltered()"
      (click)="isOpen.set(!isOpen())"
    >
      <mat-icon svgIcon="kiv-filter" />
    </button>
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
    }

    button {
      --mat-icon-button-container-shape: var(--mv-r-m);
      --mat-icon-button-state-layer-size: 44px;
      background: var(--mv-sheet);
      box-shadow: inset 0 0 0 1px var(--mv-line);

      &[aria-expanded='true'] {
        background: var(--mv-tint);
        box-shadow: none;
        color: var(--mv-on-tint);
      }

      &.has-dot::after {
        position: absolute;
        top: 7px;
        right: 7px;
        width: 8px;
        height: 8px;
        border-radius: 50%;
        background: var(--mv-accent);
        content: '';
      }
    }

    mat-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class FilterButtonComponent {
  readonly isOpen = model.required<boolean>();
  readonly isFiltered = input.required<boolean>();
}
