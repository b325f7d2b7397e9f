import { contentReportApi, type ReportedContent } from '../../../src/repositories/content-report/content-report.api';
import { findChat, findMessage } from '../chats/chat-access';
import { visiblePost } from '../news/post-access';
import { findPerson } from '../people/people-access';
import { type Caller, on, refuse } from '../../server/protocol';
import { profileIdOf } from '../../records/event-access';

const LONGEST_MESSAGE = 2000;

/**
 * The profile of who is responsible for what the caller reports. Refuses what the caller may not read. A message can be reported also when
 * its author has deleted it.
 */
function authorOf(caller: Caller, content: ReportedContent): string {
  if ('blurbId' in content) return profileIdOf(findMessage(caller, findChat(caller, content.chatId), content.blurbId).accountId);
  if ('profileId' in content) return findPerson(caller, content.orgId, content.profileId).profileId;
  return visiblePost(caller, content.orgId, content.postId).creator;
}

/** The reports are only recorded in the list of calls. */
on(contentReportApi.add, ['LOGIN'], ({ content, message }, caller) => {
  const author = authorOf(caller, content);
  return author === profileIdOf(caller.account.id) || message.length > LONGEST_MESSAGE ? refuse('BAD_REQUEST') : {};
});
