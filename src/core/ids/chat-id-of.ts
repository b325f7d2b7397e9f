import { ChatId } from './chat-id';

/** The chat that a URL names; undefined if it names none. */
export function chatIdOf(text: string): ChatId | undefined {
  try {
    return ChatId.parse(text);
  } catch {
    return undefined;
  }
}
