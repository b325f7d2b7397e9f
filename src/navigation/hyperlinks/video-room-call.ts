import { InjectionToken } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import type { PersonalRoom } from '@repositories/phone/phone.service';

export type VideoRoomCall = (chatId: ChatId, personalRoom: PersonalRoom) => Promise<unknown>;

/** For links into somebody's own video room. If the call cannot start, the user is told. */
export const VIDEO_ROOM_CALL = new InjectionToken<VideoRoomCall>('VIDEO_ROOM_CALL');
