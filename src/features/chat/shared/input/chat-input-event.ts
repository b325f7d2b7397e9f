import type { ChatId } from '@core/ids/chat-id';

/** WIDE: under a chat on a desktop. CONDENSED: in a narrow column. MOBILE: on a phone. */
export type ChatInputVariant = 'WIDE' | 'CONDENSED' | 'MOBILE';

/** What the user does in the input of a chat; `ChatInputActionService` carries it out. */
export type ChatInputEvent =
  | { readonly type: 'TEXT'; readonly chatId: ChatId; readonly text: string }
  | { readonly type: 'MEET_SCHEDULE' | 'CALL_SCHEDULE'; readonly chatId: ChatId };
