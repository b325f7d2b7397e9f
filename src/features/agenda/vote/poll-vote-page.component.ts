/*
 * Puts the voting form on a page of its own, with the send button in the mobile header instead of
 * below the form. Both the form and the header pass their events to the page's own view model.
 * When that ends, the history service takes over leaving the page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PollVoteComponent } from './poll-vote.component';
import { type PollVoteEvent, PollVoteViewModel } from './poll-vote.view-model';

/** Votes on the time of a meeting, on a phone. */
@Component({
  selector: 'kiv-agenda-lib-mobile-poll-vote',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PollVoteComponent],
  providers: [PollVoteViewModel],
  template: `
    @if (view(); as view) {
      <kiv-agenda-lib-poll-vote [view]="view" (action)="viewModel.handle($event)" />
      @if (view.error) {
        <p class="mv-error-note" role="alert">{{ view.error }}</p>
      }
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class PollVotePageComponent {
  protected readonly viewModel = inject(PollVoteViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    const history = inject(HistoryRouteService);
    // The meeting comes from the parameters of the screen, not from an input.
    this.viewModel.params.set(injectScreen(agendaScreens.timePoll).params);
    // The follow-up navigation is handed over rather than called here, and is undefined once votes
    // were sent.
    this.viewModel.ended.pipe(takeUntilDestroyed()).subscribe((next) => void history.finish(next));
    showMobileHeader<PollVoteEvent>(
      () => {
        const votes = this.view()?.votes;
        const send = submitMobileHeaderButton($localize`:@@send:Send`, !votes);
        // The event holds the votes of the view just read. While there are none, as during sending
        // or in a closed poll, the button has no event to give.
        return {
          title: $localize`:@@agenda_lib.poll.mobile_header:Answer time poll`,
          showGoBackButton: true,
          rightButtons: [{ ...send, event: votes && { type: 'SEND', votes } }],
          hidesTabBar: true,
        };
      },
      (event) => this.viewModel.handle(event),
    );
  }
}
