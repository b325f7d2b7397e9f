/*
 * Shows the conversation of one session over the full height, with the session's name in the
 * mobile header. The ids come from the route's parameters; the session itself is loaded for the
 * header alone, so the conversation does not wait for it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { ConversationComponent } from '@features/chat/shared/conversation/conversation.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { programScreens } from '@navigation/screens/program-lib-route.service';
import { EventState } from '@repositories/event/event-readers';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { map } from 'rxjs';
import { chatOptions } from './lecture-chat';

/** The chat of a session as a phone's screen of its own, to which links lead. */
@Component({
  selector: 'kiv-program-lib-mobile-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ConversationComponent],
  template: `<kiv-chat-lib-conversation [chatId]="chatId" [options]="options" inputVariant="MOBILE" />`,
  styles: `
    :host {
      display: block;
      height: 100%;
      background: var(--mv-sheet);
    }

    kiv-chat-lib-conversation {
      height: 100%;
    }
  `,
})
export class MobileLectureChatComponent {
  /**
   * Read once, and the fields below build on it in this order, so an instance stays with the
   * session it was created for.
   */
  private readonly params = injectScreen(programScreens.chat).params;
  private readonly orgEventId = OrgEventId.make(this.params.orgId, this.params.eventId);
  /**
   * Undefined until the session has arrived, and also if it is there but not normal. The header
   * treats both alike.
   */
  private readonly lecture = toSignal(
    inject(EventLectureService)
      .lectureModel(this.orgEventId, true)
      .pipe(map((lecture) => (lecture?.isNormal() ? lecture : undefined))),
  );

  protected readonly chatId = ChatId.fromOrgEventId(this.orgEventId);
  protected readonly options = chatOptions;

  constructor() {
    // The header is passed as a function because the session is not there yet when the constructor
    // runs. Until then the title is empty and no subtitle is shown, as an undefined state does not
    // equal CANCELED.
    showMobileHeader(() => {
      const lecture = this.lecture();
      const isCancelled = lecture?.eventState === EventState.CANCELED;
      return {
        showGoBackButton: true,
        title: lecture?.name ?? '',
        subtitle: isCancelled ? $localize`:@@lecture_list_lib.card.cancelled:Cancelled` : undefined,
      };
    });
  }
}
