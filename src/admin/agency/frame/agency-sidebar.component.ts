/*
 * Connects the desktop sidebar to the agency menu: the view flows in as a signal, and chosen items
 * go back to the view model. It provides its own view model, so it does not depend on the frame
 * beside it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SidebarComponent } from '../../frame/sidebar.component';
import { AgencyMenuViewModel } from './agency-menu.view-model';

/** The sidebar of an agency's back office. */
@Component({
  selector: 'kiv-agency-lib-agency-sidebar-view',
  imports: [SidebarComponent],
  template: `<mv-admin-sidebar [menu]="view()" (action)="viewModel.handle($event)" />`,
  styles: ':host { display: contents; }',
  providers: [AgencyMenuViewModel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgencySidebarComponent {
  protected readonly viewModel = inject(AgencyMenuViewModel);
  protected readonly view = toSignal(this.viewModel.view);
}
