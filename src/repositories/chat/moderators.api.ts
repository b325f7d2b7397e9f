import { type ChatId, ChatType } from '@core/ids/chat-id';

/**
 * The group or the event whose admins may delete what others have written in a chat. Organisers keep order in what everybody of their
 * event can read.
 */
export function moderatorsOf(chatId: ChatId): { readonly groupId?: string; readonly orgId?: string } {
  switch (chatId.chatType) {
    case ChatType.GROUP:
      return { groupId: chatId.groupId() };
    case ChatType.LECTURE:
      return { orgId: chatId.orgEventId().orgId };
    case ChatType.ORGA:
      return { orgId: chatId.orgId() };
    case ChatType.POST:
      return { orgId: chatId.orgPostId().orgId };
    default:
      return {};
  }
}
