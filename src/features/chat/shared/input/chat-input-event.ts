import type { ChatId } from '@core/ids/chat-id';

/** WIDE: under a chat on a desktop. CONDENSED: in a narrow column. MOBILE: on a phone. */
export type ChatInputVariant = 'WIDE' | 'CONDENSED' | 'MOBILE';

/** What the user does in the input of a chat; `ChatInputActionService` carries it out. */
export type ChatInputEvent =
  | { readonly type: 'TEXT'; readonly chatId: ChatId; readonly text: string }
  | ChatFileEvent
  | { readonly type: 'MEET_SCHEDULE' | 'CALL_SCHEDULE' | 'CALL_NOW'; readonly chatId: ChatId };

/** The user has chosen files for the chat. */
export interface ChatFileEvent {
  readonly type: 'FILE';
  readonly chatId: ChatId;
  readonly files: readonly File[];
  /** What stands in the input. */
  readonly message: string;
  /** Called when the files are on their way, and the message with them. */
  readonly sent: () => void;
}
