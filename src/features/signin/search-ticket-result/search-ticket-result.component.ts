import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { TermsAndConditionsComponent } from '../widgets/terms-and-conditions.component';
import { TicketComponent } from '../tickets/ticket.component';
import { SearchTicketResultViewModel } from './search-ticket-result.view-model';

@Component({
  selector: 'kiv-login-signin-lib-search-ticket-result-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatProgressSpinner, RenderedMarkdownComponent, StartFrameComponent, TermsAndConditionsComponent, TicketComponent],
  providers: [SearchTicketResultViewModel],
  templateUrl: './search-ticket-result.component.html',
  styleUrl: './search-ticket-result.component.scss',
})
export class SearchTicketResultViewComponent {
  protected readonly viewModel = inject(SearchTicketResultViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
