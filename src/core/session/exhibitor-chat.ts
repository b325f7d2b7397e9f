import { ChatId, ChatType } from '../ids/chat-id';
import type { OrgVendorId } from '../ids/org-ids';
import { AccountJwt, type Jwt, OrgAnonJwt } from './jwt';

/** The chat between the user and an exhibitor. Visitors have another one in each visit, and in their account. */
export function exhibitorChat(orgVendorId: OrgVendorId, jwt: Jwt | undefined): ChatId | undefined {
  if (jwt instanceof AccountJwt) return ChatId.fromOrgVendorAccountId(orgVendorId, jwt.accountId);
  return jwt instanceof OrgAnonJwt && jwt.sessionId ? ChatId.fromOrgVendorSessionId(orgVendorId, jwt.sessionId) : undefined;
}

/** The chat in which the user goes on with what they have written there as a visitor. */
export function chatAfterVisit(chatId: string, jwt: Jwt | undefined): string {
  const written = ChatId.parse(chatId);
  return `${(written.chatType === ChatType.VENDOR_ANON && exhibitorChat(written.orgVendorId(), jwt)) || written}`;
}
