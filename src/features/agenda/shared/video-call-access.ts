import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** The way into the video call of a meeting. Calls do not exist yet: until then nobody can enter, and no button shows. */
@Injectable({ providedIn: 'root' })
export class VideoCallAccess {
  canEnter(_eventId: string): boolean {
    return false;
  }

  async enter(_chatId: ChatId, _eventId: string): Promise<void> {}
}
