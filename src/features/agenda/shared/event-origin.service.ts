import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import type { EventModel } from '@repositories/event/event.service';
import { map, type Observable, of } from 'rxjs';

/** The event or the group in which something was arranged. */
export interface EventOrigin {
  /** Its chat, which has its picture. */
  readonly chatId: ChatId;
  readonly name: string;
}

/** Says where the entries of a calendar come from. */
@Injectable({ providedIn: 'root' })
export class EventOriginService {
  private readonly names = inject(ChatNameService);

  /** Undefined until it is known, and for what people have arranged between themselves. */
  origin(event: EventModel): Observable<EventOrigin | undefined> {
    const chatId = originOf(event);
    return chatId ? this.names.identity(chatId).pipe(map(({ title: name }) => (name ? { chatId, name } : undefined))) : of(undefined);
  }
}

function originOf({ orgId, origin, originKind }: EventModel): ChatId | undefined {
  switch (originKind) {
    case 'ORG':
      return ChatId.fromOrgId(orgId!);
    case 'MEET':
      return ChatId.fromOrgId(origin!.orgEventId().orgId);
    case 'GROUP':
      return origin;
    case 'PAIR':
    case 'STANDALONE':
      return undefined;
  }
}
