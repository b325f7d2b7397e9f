import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { AgendaLibRouteService, agendaScreens } from '@navigation/screens/agenda-lib-route.service';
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
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class PollVotePageComponent {
  private readonly historyRoutes = inject(HistoryRouteService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly params = injectScreen(agendaScreens.timePoll).params;

  protected readonly viewModel = inject(PollVoteViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.set(this.params);
    this.viewModel.sent.pipe(takeUntilDestroyed()).subscribe(() => this.leave());
    showMobileHeader<PollVoteEvent>(
      () => {
        const votes = this.view()?.votes;
        const send = submitMobileHeaderButton($localize`:@@send:Send`, !votes);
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

  /** After a reload there is no earlier screen. */
  private leave(): void {
    void this.historyRoutes.back(() => this.agenda.gotoDetail(this.params.eventId));
  }
}
