/*
 * Displays the outcome of a ticket search, with child components for found tickets, for a list
 * that was sent and for a new link. The state and the decisions lie in
 * `SearchTicketResultViewModel`, which is provided here and so lives exactly as long as the
 * screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { NewLinkComponent } from '../expired-link/new-link.component';
import { FoundTicketsComponent } from '../tickets/found-tickets.component';
import { TicketListSentComponent } from '../tickets/ticket-list-sent.component';
import { SearchTicketResultViewModel } from './search-ticket-result.view-model';

@Component({
  selector: 'kiv-login-signin-lib-search-ticket-result-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FoundTicketsComponent, MatButton, MatProgressSpinner, NewLinkComponent, StartFrameComponent, TicketListSentComponent],
  providers: [SearchTicketResultViewModel],
  templateUrl: './search-ticket-result.component.html',
  styles: `
    mat-spinner {
      margin: auto;
    }

    h1 ~ * {
      margin-top: 20px;
    }
  `,
})
export class SearchTicketResultViewComponent {
  protected readonly viewModel = inject(SearchTicketResultViewModel);
  /**
   * The view model has to emit synchronously on subscription, or `toSignal` throws; a search still
   * under way is therefore a state of its own, `LOADING`, and not a missing value. The
   * subscription ends with the component.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
