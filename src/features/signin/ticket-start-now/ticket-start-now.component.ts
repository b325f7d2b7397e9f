/*
 * Screen for somebody who has opened an invitation link. It holds no logic: the view model,
 * provided here so that every instance gets its own, supplies the observable that becomes the
 * `view` signal, and decides what happens on a user's event.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { TicketObstacleComponent } from '../tickets/ticket-obstacle.component';
import { TicketComponent } from '../tickets/ticket.component';
import { TermsAndConditionsComponent } from '@navigation/layouts/terms-and-conditions.component';
import { TicketStartNowViewModel } from './ticket-start-now.view-model';

@Component({
  selector: 'kiv-login-signin-lib-ticket-start-now-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    MatButton,
    MatProgressSpinner,
    RenderedMarkdownComponent,
    StartFrameComponent,
    TermsAndConditionsComponent,
    TicketComponent,
    TicketObstacleComponent,
  ],
  providers: [TicketStartNowViewModel],
  templateUrl: './ticket-start-now.component.html',
  styles: `
    mat-spinner {
      margin: auto;
    }

    .mv-large,
    h1 ~ * {
      margin-top: 20px;
    }
  `,
})
export class TicketStartNowViewComponent {
  protected readonly viewModel = inject(TicketStartNowViewModel);
  /**
   * `requireSync` makes `toSignal` throw unless a value arrives during subscription. The view
   * model's `startWith` guarantees that, so the signal's type has no `undefined` and the first
   * rendering has a status.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
