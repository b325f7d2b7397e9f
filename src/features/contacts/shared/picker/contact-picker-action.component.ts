/*
 * Draws a button with an icon in a disc and projected text beside it, and passes clicks on to the
 * parent. It keeps no state: the parent owns the busy flag, which reaches the styles only through
 * the aria-busy attribute.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { icons } from '@ui-kit/icons/icons';

/** A button above the people of a contact picker, drawn like one of them. */
@Component({
  selector: 'kiv-contact-picker-action',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <button type="button" [attr.aria-busy]="isBusy()" (click)="pressed.emit()">
      <span class="disc"><mat-icon [svgIcon]="icon()" /></span>
      <ng-content />
    </button>
  `,
  styles: `
    @use '../../../../ui-kit/people/person-row';

    :host {
      display: flex;
      flex: none;
      margin: 0 26px 0 28px; // above the people, beside their letters
    }

    button {
      @include person-row.button;
      gap: var(--mv-4);
      color: var(--mv-accent);
      font: var(--mv-title-s);
      text-align: start;
    }

    button[aria-busy='true'] {
      position: relative;

      &::after {
        inset-inline: calc(var(--mv-2) + 18px) auto; // in the disc
      }
    }

    .disc {
      display: flex;
      flex: none;
      align-items: center;
      justify-content: center;
      width: 48px;
      height: 40px;
      border-radius: var(--mv-r-m);
      background: var(--mv-tint);
      color: var(--mv-on-tint);
    }
  `,
})
export class ContactPickerActionComponent {
  /**
   * Typed by the keys of `icons`, so that an unknown name is a type error.
   */
  readonly icon = input.required<keyof typeof icons>();
  /**
   * Sets aria-busy and not `disabled`, so that the button keeps the focus while the work runs.
   */
  readonly isBusy = input(false);
  readonly pressed = output();
}
