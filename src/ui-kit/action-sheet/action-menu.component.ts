import { InputModalityDetector } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, inject, input, output, viewChild } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { MatMenuTrigger, MenuModule } from '../material/menu';
import type { ActionSheetAction } from './action-sheet.component';

/** The menu of `ActionMenuService`. It opens from an invisible trigger placed over the button. */
@Component({
  selector: 'mv-action-menu',
  imports: [MatIcon, MenuModule],
  template: `
    <span
      aria-hidden="true"
      [style.top.px]="area().top"
      [style.left.px]="area().left"
      [style.width.px]="area().width"
      [style.height.px]="area().height"
      [matMenuTriggerFor]="menu"
      [matMenuTriggerRestoreFocus]="false"
      (menuClosed)="closed.emit()"
    ></span>
    <mat-menu #menu [xPosition]="direction()" [aria-label]="label()">
      @for (action of actions(); track action) {
        <button
          mat-menu-item
          [class.destructive]="action.isDestructive"
          [attr.aria-current]="action.isSelected ? 'true' : null"
          (click)="chosen.emit(action.event)"
        >
          @if (action.icon; as icon) {
            <mat-icon [svgIcon]="icon" />
          }
          {{ action.label }}
        </button>
      }
    </mat-menu>
  `,
  styles: `
    span[aria-hidden] {
      position: fixed;
      padding-block: 4px;
      margin-top: -4px;
      pointer-events: none;
    }

    [aria-current] {
      --mat-menu-item-label-text-color: var(--mv-accent);
      --mat-menu-item-icon-color: var(--mv-accent);
    }

    .destructive {
      --mat-menu-item-label-text-color: var(--mv-error);
      --mat-menu-item-icon-color: var(--mv-error);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ActionMenuComponent<Event> {
  private readonly trigger = viewChild.required(MatMenuTrigger);

  /** Where the button is in the window. */
  readonly area = input.required<DOMRect>();
  readonly label = input.required<string>();
  /** The side of the button to which the menu is wider than it. */
  readonly direction = input<'before' | 'after'>('before');
  readonly actions = input.required<readonly ActionSheetAction<Event>[]>();
  readonly chosen = output<Event>();
  readonly closed = output();

  private readonly openedBy = inject(InputModalityDetector).mostRecentModality;

  /** To be called once it is drawn. */
  open(): void {
    this.trigger().openMenu();
    // After a click, the first action must not be highlighted.
    this.trigger().menu?.focusFirstItem(this.openedBy ?? 'mouse');
  }
}
