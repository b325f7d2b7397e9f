import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { registerConsoleIcons } from './console-icons';
import { ConsoleMenuViewModel } from './console-menu.view-model';
import { leaveWithoutRights } from './console-rights';

/** The areas of the console. */
@Component({
  selector: 'kiv-org-admin-menu-lib-menu-view',
  imports: [MatIcon],
  template: `
    <nav i18n-aria-label="@@screens.admin" aria-label="Administration">
      @for (area of view()?.areas; track area.event) {
        <button role="link" type="button" [attr.aria-current]="area.isActive || null" (click)="viewModel.handle(area.event)">
          <mat-icon [svgIcon]="area.isActive ? area.icon + '-filled' : area.icon" />
          {{ area.label }}
        </button>
      }
    </nav>
  `,
  styleUrl: './sidebar.component.scss',
  providers: [ConsoleMenuViewModel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SidebarComponent {
  protected readonly viewModel = inject(ConsoleMenuViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    registerConsoleIcons();
    leaveWithoutRights();
  }
}
