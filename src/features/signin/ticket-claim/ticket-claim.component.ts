/*
 * Shows the claim screen with the same view model class as the start-now screen, so a change to
 * that class affects both. The component adds no logic: it passes the view on to the template as a
 * signal.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { TicketStartNowViewModel } from '../ticket-start-now/ticket-start-now.view-model';
import { TicketObstacleComponent } from '../tickets/ticket-obstacle.component';
import { TicketComponent } from '../tickets/ticket.component';

/** Offers to take one more ticket for an event into the account that has one already. */
@Component({
  selector: 'kiv-login-signin-lib-claim-additional-ticket-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatProgressSpinner, StartFrameComponent, TicketComponent, TicketObstacleComponent],
  providers: [TicketStartNowViewModel],
  templateUrl: './ticket-claim.component.html',
  styles: `
    mat-spinner {
      margin: auto;
    }

    h1 ~ * {
      margin-top: 20px;
    }
  `,
})
export class ClaimAdditionalTicketViewComponent {
  protected readonly viewModel = inject(TicketStartNowViewModel);
  /**
   * With `requireSync` the template never sees undefined, but the stream has to emit while it is
   * being subscribed to, or else creating the component throws.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
