import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ChatId } from '@core/ids/chat-id';
import { HistoryService } from '@navigation/history/history.service';
import { closeMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { createEventScreens } from '@navigation/screens/create-event-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { EventType } from '@repositories/organization/event-type';
import { CreateEventComponent } from './create-event.component';
import { type CreateEventEvent, CreateEventViewModel } from './create-event.view-model';

/** A new meeting or video call on a phone. */
@Component({
  selector: 'kiv-create-event-lib-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreateEventComponent],
  providers: [CreateEventViewModel],
  template: `
    @if (view(); as view) {
      <kiv-create-event-lib-tab [inert]="view.inProgress" [view]="view" (action)="viewModel.handle($event)" />
      @if (view.error) {
        <p class="mv-error-note" role="alert">{{ view.error }}</p>
      }
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class CreateEventPageComponent {
  protected readonly viewModel = inject(CreateEventViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    const { chatId, eventType } = injectScreen(createEventScreens.generic).params;
    const hasReturned = inject(HistoryService).hasReturned; // and may have chosen the other type
    this.viewModel.params.set({
      chatId: ChatId.parse(chatId),
      eventType: hasReturned ? undefined : EventType.fromJsonOr(eventType, undefined),
    });
    showMobileHeader<CreateEventEvent>(
      () => {
        const view = this.view();
        if (!view) return undefined;
        const { title, isVideoCall, canSend, inProgress } = view;
        const send = { ...submitMobileHeaderButton($localize`:@@send:Send`, inProgress || !canSend), event: { type: 'SEND' as const } };
        return {
          title,
          svgIcon: { name: isVideoCall ? 'kiv-videocam' : 'kiv-calendar' },
          leftButtons: [closeMobileHeaderButton()],
          rightButtons: [send],
          hidesTabBar: true,
        };
      },
      (event) => this.viewModel.handle(event),
    );
  }
}
