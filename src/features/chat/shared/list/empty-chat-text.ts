import { ChatId, ChatType } from '@core/ids/chat-id';
import { type BlurbFilter, BlurbType } from '@repositories/chat/blurb-type';

export interface EmptyChatText {
  readonly heading: string;
  readonly text: string;
}

export const exhibitorChats: readonly ChatType[] = [ChatType.VENDOR, ChatType.VENDOR_ANON, ChatType.VENDOR_USER];

/** What stands in an exhibitor's chat if the user wrote to it before, without an account. */
export const secondChatText: EmptyChatText = {
  heading: $localize`:@@chat_lib.second_chat.heading:This is a new chat`,
  text: $localize`:@@chat_lib.second_chat.text:What you wrote here without an account is in the old chat, which you can no longer open. Please ask again.`,
};

/** What stands in a chat in which nobody has written yet, or nobody has sent what the list is filtered for. */
export function emptyChatText(chatId: ChatId, accountId: string | undefined, blurbFilter?: BlurbFilter): EmptyChatText {
  if (blurbFilter)
    return { heading: nothingSent[blurbFilter], text: $localize`:@@chat_lib.filter.empty:Nobody has sent any in this chat.` };
  if (exhibitorChats.includes(chatId.chatType))
    return {
      heading: $localize`:@@chat_lib.booth_welcome.heading:Welcome to our booth! How can we help?`,
      text: $localize`:@@chat_lib.booth_welcome.text:We are happy to answer your questions or put you in touch with the right employee`,
    };
  return { heading: $localize`:@@chat_lib.blurbs.empty:No messages yet`, text: invitation(chatId, accountId) };
}

const nothingSent: Readonly<Record<NonNullable<BlurbFilter>, string>> = {
  [BlurbType.IMAGE]: $localize`:@@chat_lib.filter.no_images:No pictures`,
  [BlurbType.VIDEO]: $localize`:@@chat_lib.filter.no_videos:No videos`,
  [BlurbType.FILE]: $localize`:@@chat_lib.filter.no_files:No files`,
  [BlurbType.LINK]: $localize`:@@chat_lib.filter.no_links:No links`,
};

function invitation(chatId: ChatId, accountId: string | undefined): string {
  if (accountId && chatId === ChatId.fromPairId(accountId, accountId))
    return $localize`:@@chat_lib.blurbs.empty_notes:Only you can see what you write here.`;
  return $localize`:@@chat_lib.blurbs.empty_text:Write the first one: a short hello is enough.`;
}
