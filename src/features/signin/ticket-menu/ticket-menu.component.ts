/*
 * Shows the first screen from a view model that lives as long as the component; which buttons and
 * texts there are is decided there.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { TicketMenuViewModel } from './ticket-menu.view-model';

/** Where the app opens for somebody who is not logged in. */
@Component({
  selector: 'kiv-login-signin-lib-ticket-menu-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, StartFrameComponent],
  providers: [TicketMenuViewModel],
  templateUrl: './ticket-menu.component.html',
  styleUrl: './ticket-menu.component.scss',
})
export class TicketMenuViewComponent {
  protected readonly viewModel = inject(TicketMenuViewModel);
  /**
   * The view starts with a value at once, as `requireSync` demands; without that, creating the
   * component would throw.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
