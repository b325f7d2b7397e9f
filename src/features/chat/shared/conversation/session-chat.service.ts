import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { distinctUntilChanged, filter, map, type Observable, of } from 'rxjs';
import { type EngagementTexts, engagementTexts } from './engagement-texts';

/** What organisers have made the chat of a session for. */
@Injectable({ providedIn: 'root' })
export class SessionChatService {
  private readonly lectures = inject(EventLectureService);

  /** Emits once it is known; undefined for all other chats. */
  texts(chatId: ChatId): Observable<EngagementTexts | undefined> {
    if (chatId.chatType !== ChatType.LECTURE) return of(undefined);
    return this.lectures.lectureModel(chatId.orgEventId(), true).pipe(
      filter((lecture) => lecture !== undefined),
      map((lecture) => (lecture.isNormal() ? engagementTexts[lecture.chatEngagement] : undefined)),
      distinctUntilChanged(),
    );
  }
}
