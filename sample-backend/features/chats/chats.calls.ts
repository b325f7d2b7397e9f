/*
 * Serves the calls on chats: listing them, paging through their messages, writing, deleting,
 * copying, and subscribing to changes. `findChat` throws if a chat is unknown or closed to the
 * caller, and `findMessage` if a message is unknown or hidden from them. Changes go through `send`
 * and `redact`, whose results are returned as `channel`. `findMessage` also finds deleted
 * messages, so each handler that uses it decides about these itself: reading and copying refuse
 * them, deleting accepts them.
 */
import { ChatId } from '../../../src/core/ids/chat-id';
import { channelApi } from '../../../src/core/push/channel.api';
import { FileType } from '../../../src/core/values/mime-type';
import { blurbTypeOf, shareable, written } from '../../../src/repositories/chat/blurb-type';
import { chatApi, type FileBlurbRequest, type TextBlurbRequest } from '../../../src/repositories/chat/chat.api';
import { moderatorsOf } from '../../../src/repositories/chat/moderators.api';
import { newId, pageOf } from '../../records/entities';
import { uploadedFile } from '../../records/media';
import { only } from '../../records/present';
import { type Caller, on, refuse } from '../../server/protocol';
import { fileTypeOf } from '../../records/files';
import { addInvited } from '../contacts/contacts.calls';
import { findEvent, rightsOf } from '../../records/event-access';
import { findChat, findMessage, ownChats, readerOf, receivedBy } from './chat-access';
import { fileFields, type Message, pictureFields } from './chats.data';
import { linkPreview } from './link-previews';
import { enterChat, openChat, redact, send } from './sending';
import { showChat, showListed, showMessage } from './show-chat';

/**
 * Holds for texts and for captions; exactly 20,000 still passes. `length` counts UTF-16 units, so
 * one emoji can take two or more.
 */
const LONGEST_TEXT = 20_000;

on(chatApi.list, ['LOGIN'], ({ cursor, since, limit }, caller) => {
  const { account, world } = caller;
  // A chat that changed at the very moment of `since` is included. The filter goes by the last
  // change, but the order below by `sortTime`.
  const own = ownChats(caller).filter((it) => it.mtime >= (since ?? 0));
  const listed = own.map((it) => showListed(world, account.id, it)).sort((a, b) => b.sortTime - a.sortTime);
  const { page, rest } = pageOf(listed, { limit, cursor });
  return { chats: page, cursor: rest.more ? rest.cursor : null };
});

/** The cursor is the time of the oldest message so far, so new messages do not shift the pages. */
on(chatApi.blurbs, ['LOGIN', 'ORG_ANON'], ({ chatId, cursor, blurbType, limit }, caller) => {
  const reader = readerOf(caller);
  const chat = enterChat(caller, chatId);
  const before = Number(cursor ?? Infinity);
  // `receivedBy` keeps deleted messages, because they still count for those who have seen them, so
  // they are taken out here.
  const isWanted = (it: Message) => !it.isDeleted && it.time < before && (!blurbType || it.blurbType === blurbType);
  const found = receivedBy(reader, chat).filter(isWanted);
  // Messages are kept with the oldest first, so the end of the list is the newest page. With 25
  // found and a limit of 10, it holds the 16th to the 25th, and the cursor is the time of the
  // 16th; the next call takes only what is older, the 6th to the 15th.
  const page = found.slice(-limit);
  const more = page.length < found.length;
  const blurbs = page.map((it) => showMessage(reader, it, true));
  return { chat: { ...showChat(caller.world, reader, chat), more, cursor: more ? `${page[0]!.time}` : null, blurbs } };
});

on(chatApi.readBlurb, ['LOGIN', 'ORG_ANON'], ({ chatId, blurbId }, caller) => {
  const message = findMessage(caller, findChat(caller, chatId), blurbId);
  return message.isDeleted ? refuse('NOT_FOUND') : { blurb: showMessage(readerOf(caller), message, false) };
});

on(chatApi.addBlurb, ['LOGIN', 'ORG_ANON'], ({ chatId, blurb, progressId }, caller) => ({
  channel: send(caller, chatId, progressId, () => [textContent(caller, blurb)]),
}));

on(chatApi.addFilesBlurb, ['LOGIN'], ({ chatId, blurbs, progressId }, caller) => {
  if (!blurbs.length) return refuse('BAD_REQUEST');
  // Nothing is checked or built until `send` calls this. One bad item throws and takes the whole
  // list with it, so there is no half of a message with several files.
  const contents = () => blurbs.map((it) => (it.blurbType === 'TEXT' ? textContent(caller, it) : fileContent(caller, it)));
  return { channel: send(caller, chatId, progressId, contents) };
});

function textContent({ world }: Caller, { preview: text }: TextBlurbRequest) {
  if (!text.trim() || text.length > LONGEST_TEXT) throw refuse('BAD_REQUEST');
  const preview = linkPreview(world, text);
  return { blurbType: preview ? 'LINK' : 'TEXT', text, ...preview };
}

function fileContent(caller: Caller, { blurbType, caption, fileId }: FileBlurbRequest) {
  if (caption.length > LONGEST_TEXT) throw refuse('BAD_REQUEST');
  const file = uploadedFile(caller, fileId);
  if (file.isOriginal === undefined) throw refuse('NOT_FOUND'); // it was uploaded for something else
  const fileType = fileTypeOf(file.mimeType);
  // `FILE` takes a file of any type, also a picture, which then carries its file name but no width
  // and height. Any other kind has to match the type of the uploaded file.
  if (blurbType !== 'FILE' && blurbType !== FileType.toJson(fileType)) throw refuse('BAD_REQUEST');
  const picture = blurbType === 'IMAGE' && { ...pictureFields(file), isOriginal: file.isOriginal };
  return { blurbType, caption, fileId, ...(blurbType === 'FILE' && fileFields(file)), ...picture };
}

/** A message that is gone already is deleted again, so that the call can be repeated. */
on(chatApi.deleteBlurb, ['LOGIN'], ({ chatId, blurbId }, caller) => {
  const chat = findChat(caller, chatId);
  const message = findMessage(caller, chat, blurbId);
  // This binds moderators as well: a kind that is not in `written` cannot be deleted by anybody
  // through this call.
  const isWritten = written.includes(blurbTypeOf(message.blurbType));
  const mayDelete = isWritten && (message.accountId === caller.account.id || isModerator(caller, chatId));
  return mayDelete ? { channel: redact(caller, chat, blurbId) } : refuse('FORBIDDEN');
});

/**
 * A group is moderated by its own admins, and the rights in an event do not matter there.
 * Otherwise the organisers of the event moderate, and where `moderatorsOf` names neither, nobody
 * does.
 */
function isModerator(caller: Caller, chatId: string): boolean {
  const { groupId, orgId } = moderatorsOf(ChatId.parse(chatId));
  if (groupId) return !!caller.world.group.get(groupId)?.admins.includes(caller.account.id);
  return !!orgId && rightsOf(caller, orgId).isOrganiser;
}

/** Each of the people gets the message in their chat with the caller. */
on(chatApi.copyBlurb, ['LOGIN'], ({ chatId, blurbId, participants }, caller) => {
  const message = findMessage(caller, findChat(caller, chatId), blurbId);
  // The set drops duplicates, so somebody who is named twice gets one copy. For a participant
  // without an account id, `addInvited` supplies it.
  const ids = new Set(participants.map((it) => `${ChatId.fromPairId(caller.account.id, it.accountId ?? addInvited(caller, it))}`));
  if (message.isDeleted || !ids.size) return refuse('NOT_FOUND');
  if (!shareable.includes(blurbTypeOf(message.blurbType))) return refuse('BAD_REQUEST');
  ids.forEach((it) => openChat(caller, it)); // refuses before anybody gets it
  // Both fields belong to the message in its old chat: the id marks a repeated sending there, and
  // the hidden accounts are those of its readers. Each copy gets a new id below.
  const content = only(message, (field) => field !== 'progressId' && field !== 'hiddenFrom');
  return { channel: [...ids].flatMap((id) => send(caller, id, newId(), () => [content])) };
});

// `findChat` throws first for a caller who may not read the chat, so they do not learn its
// address.
on(chatApi.email, ['LOGIN'], ({ chatId }, caller) => ({ email: `${findChat(caller, chatId).id.toLowerCase()}@chats.sample.test` }));

/** Everybody online hears of changes in an event anyway, also that it opens, so only the chats are kept. */
on(channelApi.subscribe, ['LOGIN', 'ORG_ANON'], ({ chatIds, orgIds }, caller) => {
  orgIds.forEach((it) => findEvent(caller, it));
  // The chats are looked up only for the refusal. All of them are checked before the subscription,
  // so one that is closed to the caller prevents it as a whole.
  chatIds.forEach((it) => findChat(caller, it));
  caller.backend.channels.subscribe(caller.claims!, chatIds);
  return {};
});
