import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { TermsAndConditionsComponent } from '@navigation/layouts/terms-and-conditions.component';
import { FoundTicketsViewModel } from './found-tickets.view-model';
import { TicketComponent } from './ticket.component';
import { TicketObstacleComponent } from './ticket-obstacle.component';
import type { FoundAccess } from './ticket-view';

/** Lets the user choose one of the tickets that a search has found, and start into its event. */
@Component({
  selector: 'kiv-found-tickets',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    MatButton,
    MatProgressSpinner,
    RenderedMarkdownComponent,
    TermsAndConditionsComponent,
    TicketComponent,
    TicketObstacleComponent,
  ],
  providers: [FoundTicketsViewModel],
  templateUrl: './found-tickets.component.html',
  styleUrl: './found-tickets.component.scss',
})
export class FoundTicketsComponent {
  /** At least one. */
  readonly found = input.required<readonly FoundAccess[]>();
  /** The token of the link that verifies the e-mail address. */
  readonly authLink = input<string>();

  protected readonly viewModel = inject(FoundTicketsViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.bind(() => ({ found: this.found(), authLink: this.authLink() }));
  }
}
