import type { Injector, ProviderToken } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { LoginService } from '@core/session/login.service';
import { ballotApi } from '@repositories/ballot/ballot.api';
import { PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import { chatApi, type ChatPageJson } from '@repositories/chat/chat.api';
import { contactApi } from '@repositories/contact/contact.api';
import { ContactService } from '@repositories/contact/contact.service';
import { eventApi } from '@repositories/event/event.api';
import { EventService } from '@repositories/event/event.service';
import { signedUrlApi } from '@repositories/file/signed-url.api';
import { groupApi } from '@repositories/group/group.api';
import { GroupService } from '@repositories/group/group.service';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { profileApi } from '@repositories/org-profile/profile.api';
import { ProfileService } from '@repositories/org-profile/profile.service';
import { postApi } from '@repositories/post/post.api';
import { PostService } from '@repositories/post/post.service';
import { productApi } from '@repositories/product/product.api';
import { ProductService } from '@repositories/product/product.service';
import { roomApi } from '@repositories/room/room.api';
import { RoomService } from '@repositories/room/room.service';
import { LocalAnswers, type Reads } from '../console/local-answers';
import { post, product, room } from './content';
import { emptyBallotOf, events, group, unreadableEvents, withGuest } from './events';
import { messages } from './messages';
import { people, profileOf } from './people';

/**
 * Puts the samples into the stores as if they had been read: the content into the given event, and the meetings and chats among those of the
 * user. They are gone when the page is loaded anew.
 */
export function putSamples(injector: Injector, orgId: string): void {
  const accountId = injector.get(LoginService).accountId() ?? people.guest.accountId;
  const contacts = Object.values(people);
  put(injector, ContactService, contactApi, '', contacts);
  put(injector, ProfileService, profileApi, '', contacts.map(profileOf));
  put(injector, OrgProfileService, orgProfileApi, orgId, [{ ...profileOf(people.speaker), isSpeaker: true, tickets: [] }]);
  put(injector, GroupService, groupApi, '', [group]);
  put(injector, PostService, postApi, orgId, [post]);
  put(injector, ProductService, productApi, orgId, [product]);
  put(injector, RoomService, roomApi, orgId, [room]);
  putMeetings(injector, accountId);
  putChats(injector, accountId);
}

/** To all of them, the account is invited. */
export function putMeetings(injector: Injector, accountId: string): void {
  const meetings = Object.values(events).map((event) => withGuest(event, accountId));
  put(injector, PeriodBallotService, ballotApi, '', meetings.map(emptyBallotOf));
  put(injector, EventService, eventApi, '', meetings);
  injector.get(LocalAnswers).addRecords(eventApi, '', unreadableEvents);
}

/** A store forgets what the backend does not list, and reads the rest again after an outage. */
function put<R extends object>(
  injector: Injector,
  store: ProviderToken<{ put(orgId: string, records: readonly R[], reply: object): unknown }>,
  api: Reads,
  orgId: string,
  records: readonly R[],
): void {
  const answers = records.map((model) => [Reflect.get(model, api.names.id), { success: true, model }]);
  injector.get(LocalAnswers).addRecords(api, orgId, Object.fromEntries(answers));
  injector.get(store).put(orgId, records, {});
}

/** The messages of chats come in pages, so the store reads them. */
function putChats(injector: Injector, accountId: string): void {
  const members = [people.host, people.assistant].map((it) => it.accountId).concat(accountId);
  const latest = messages.at(-1)!;
  const chats = [ChatId.fromPairId(people.host.accountId, accountId), ChatId.fromGroupId(group.groupId)].map((chatId): ChatPageJson => ({
    ...{
      chatId: `${chatId}`,
      newsCount: messages.length,
      newsTime: latest.time,
      time: latest.time,
      sortTime: latest.time,
      isVisible: true,
    },
    ...{ latest, members, more: false, blurbs: messages },
  }));
  injector.get(LocalAnswers).add<{ readonly chatId: string; readonly blurbType: string | null }>((url, { chatId, blurbType }) => {
    const chat = chats.find((it) => it.chatId === chatId);
    if (chat && url === signedUrlApi.blurb.url) return { file: { filename: 'depot.jpg', url: '/sample/media/photos/depot.jpg' } };
    if (!chat || url !== chatApi.blurbs.url) return undefined;
    return { chat: { ...chat, blurbs: messages.filter((it) => !blurbType || it.blurbType === blurbType) } };
  });
  injector.get(IncomingMessageService).handleReply(chats.map(({ chatId }) => ({ type: 'CHAT_CHANGE', data: { chatId } })));
}
