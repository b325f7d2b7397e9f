import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { createEventScreens } from '@navigation/screens/create-event-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ScreenService } from '@navigation/screens/screen.service';
import { EventDraftService } from './event-draft.service';
import { PollOptionsComponent } from './poll-options.component';

/** On a phone: the times on which the participants of a new meeting can vote. */
@Component({
  selector: 'kiv-create-event-lib-mobile-make-suggestions-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PollOptionsComponent],
  template: '<kiv-create-event-lib-make-suggestions (saved)="history.finish()" />',
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class PollOptionsPageComponent {
  protected readonly history = inject(HistoryRouteService);
  private readonly options = viewChild(PollOptionsComponent);

  constructor() {
    const chatId = ChatId.parse(injectScreen(createEventScreens.suggestions).params.chatId);
    // The page was opened by its URL, or again after the meeting was made.
    if (!inject(EventDraftService).isKeptFor(chatId)) void inject(ScreenService).replace(createEventScreens.generic, chatId);
    showMobileHeader(
      () => {
        const save = { ...submitMobileHeaderButton($localize`:@@save:Save`, !this.options()?.canSave()), event: 'SAVE' };
        return {
          title: $localize`:@@create_event_lib.make_suggestions:Make suggestions`,
          showGoBackButton: true,
          rightButtons: [save],
          hidesTabBar: true,
        };
      },
      () => this.options()?.save(),
    );
  }
}
