/*
 * Renders a button for each area of the menu and emits the area's item on a click, leaving
 * navigation to the component around it. The item type is a parameter, so an event's console and
 * an agency's back office can both use it. The active area is marked for screen readers and gets
 * the "-filled" variant of its icon.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { registerConsoleIcons } from './console-icons';
import type { ConsoleMenu } from './console-menu';

/** The areas of the console, or of an agency's back office. */
@Component({
  selector: 'mv-admin-sidebar',
  imports: [MatIcon],
  template: `
    <nav i18n-aria-label="@@screens.admin" aria-label="Administration">
      @for (area of menu()?.areas; track area.event) {
        <button role="link" type="button" [attr.aria-current]="area.isActive || null" (click)="action.emit(area.event)">
          <mat-icon [svgIcon]="area.isActive ? area.icon + '-filled' : area.icon" />
          {{ area.label }}
        </button>
      }
    </nav>
  `,
  styleUrl: './sidebar.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SidebarComponent<Item> {
  readonly menu = input.required<ConsoleMenu<Item> | undefined>();
  /** Emits the page to open. */
  readonly action = output<Item>();

  constructor() {
    // The buttons refer to icons by name, so the names have to be registered before the template
    // renders, including those that end in "-filled".
    registerConsoleIcons();
  }
}
