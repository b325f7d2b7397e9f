/*
 * Connects the desktop sidebar to a menu view model that this component provides for itself. The
 * model's view flows into the sidebar as a signal, and the item of a clicked area flows back into
 * the model's handle method.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ConsoleMenuViewModel } from './console-menu.view-model';
import { leaveWithoutRights } from './console-rights';
import { SidebarComponent } from './sidebar.component';

/** The sidebar of an event's console. */
@Component({
  selector: 'kiv-org-admin-menu-lib-menu-view',
  imports: [SidebarComponent],
  template: `<mv-admin-sidebar [menu]="view()" (action)="viewModel.handle($event)" />`,
  styles: ':host { display: contents; }',
  providers: [ConsoleMenuViewModel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsoleSidebarComponent {
  protected readonly viewModel = inject(ConsoleMenuViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // Has to run in the constructor: it injects services and ties its subscription to the
    // destruction of this component.
    leaveWithoutRights();
  }
}
