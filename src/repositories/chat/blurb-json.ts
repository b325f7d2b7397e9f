/*
 * Turns the backend's JSON for messages and chat previews into the models that the app holds. A
 * whole message gets its common fields first, then those of its kind, and an error while reading
 * the latter is caught here, so one bad message cannot break a list. Previews take a shorter way
 * that shares the helpers for kinds, meetings and times. The functions keep no state, and fields
 * absent from the JSON mostly become empty values.
 */
import { plainFileName } from '@core/files/file-name';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { FormattedText } from '@core/values/formatted-text';
import type { MeetingReply } from '../event/read-meeting';
import { EventType } from '../organization/event-type';
import type { BlurbContent, BlurbModel, MeetingBlurb } from './blurb-model';
import { BlurbType, blurbTypeOf } from './blurb-type';
import type { BlurbPreviewModel } from './chat-model';
import { type BlurbJson, type BlurbPreviewJson, NO_ACCOUNT_ID } from './chat.api';
import { messageFontSize, messageMarkup } from './message-markup';

/** A message that cannot be read becomes one of an unknown kind: the rest of the chat is shown all the same. */
export function blurbFromJson(json: BlurbJson, chatId: ChatId, ownAccountId: string | undefined): BlurbModel {
  // Without an id the time stands in for it, so a message with time 5 gets the id "5". Without an
  // account id it is the empty string, which never equals an undefined `myself`, so such a message
  // is not taken for the user's own.
  const { blurbId = `${json.time}`, accountId = '' } = json;
  // A visitor without an account chats with an exhibitor in a chat of their own.
  const myself = ownAccountId ?? (chatId.chatType === ChatType.VENDOR_ANON ? NO_ACCOUNT_ID : undefined);
  const common = {
    ...{ chatId, blurbId, accountId, trackBy: blurbId, isComplete: true },
    isMyself: accountId === myself,
    time: timeOf(json.time),
  };
  // The common fields are built before this, so the fallback below still has its id, time and
  // sender. The content is spread last: its `isComplete: false` must win over the true in
  // `common`.
  try {
    return { ...common, ...contentOf(json) };
  } catch {
    log.error('cannot read a message:', json.blurbType, chatId.toString(), blurbId);
    return { ...common, blurbType: BlurbType.UNKNOWN };
  }
}

/** The kind of a message, and the fields that it has besides those of all messages. */
function contentOf(json: BlurbJson): BlurbContent {
  const blurbType = blurbTypeOf(json.blurbType);
  const { caption = '', imageUrl } = json;
  // Meeting kinds have to leave before the switch, which has no cases for them. The type guard
  // also narrows the kind, so that the compiler can check that the cases cover the rest.
  if (isMeeting(blurbType)) return { blurbType, ...meetingOf(json) };
  switch (blurbType) {
    case BlurbType.TEXT:
      return { blurbType, ...textOf(json) };
    case BlurbType.LINK: {
      const { url, domain = '', title = '', description = '' } = json;
      const link = url ? { url, domain, title, description, imageUrl: imageUrl ?? undefined } : undefined;
      // Without a URL there is no link, and the message counts as incomplete, which lets
      // `BlurbService.complete` ask for the rest.
      return { blurbType, ...textOf(json), link, isComplete: !!link };
    }
    case BlurbType.EMAIL: {
      const { subject, isReply = false, hasAttachments = false } = json;
      // Only an absent subject means that the rest is still to be read; an empty one is a complete
      // email without a subject.
      return { blurbType, ...emailTextOf(json), subject: subject ?? '', isReply, hasAttachments, isComplete: subject !== undefined };
    }
    case BlurbType.IMAGE: {
      const { mobileWidth = 0, mobileHeight = 0, desktopWidth = 0, desktopHeight = 0, isOriginal = false } = json;
      return { blurbType, caption, mobileWidth, mobileHeight, desktopWidth, desktopHeight, isOriginal };
    }
    case BlurbType.VIDEO:
      return { blurbType, caption };
    case BlurbType.FILE: {
      const { filename, mimeType = '', size = 0 } = json;
      const file = filename === undefined ? undefined : { filename: plainFileName(filename), mimeType, size };
      return { blurbType, caption, file, isComplete: !!file };
    }
    case BlurbType.SYS_CHANGE_MEMBERS: {
      const { oldMembers = [], newMembers = [], added = [], removed = [] } = json;
      return { blurbType, oldMembers, newMembers, added, removed };
    }
    case BlurbType.SYS_KICK_EVENT:
    case BlurbType.SYS_KICK_GROUP:
      return { blurbType, userId: json.userId ?? '', name: json.eventName ?? json.groupName ?? '' };
    case BlurbType.SYS_EVENT_RSVP:
      // An unknown reply throws, and the whole message then becomes one of an unknown kind.
      return { blurbType, reply: replyOf(json.reply) };
    case BlurbType.PHONE_ANON:
    case BlurbType.PHONE_USER:
      return { blurbType, phoneId: json.phoneId ?? '' };
    case BlurbType.SYS_PERIOD_MOVE: {
      const { periodType = '', newStartTime } = json;
      // A missing or zero start time stays undefined here, because `timeOf` would make it the
      // epoch.
      return { blurbType, eventType: eventTypeOf(json), periodType, newStartTime: newStartTime ? timeOf(newStartTime) : undefined };
    }
    case BlurbType.NONE:
    case BlurbType.UNKNOWN:
    case BlurbType.SYS_BALLOT_VOTE:
    case BlurbType.SYS_DUE_DATE:
    case BlurbType.SYS_LOCATION:
    case BlurbType.SYS_CANCEL_EVENT:
    case BlurbType.SYS_EVENT_STARTED:
    case BlurbType.SYS_LECTURE_RATE_SPEAKER:
    case BlurbType.SYS_CREATE_EVENT:
    case BlurbType.SYS_CREATE_FIX_EVENT:
    case BlurbType.SYS_CREATE_VIDEO:
    case BlurbType.SYS_CREATE_FIX_VIDEO:
    case BlurbType.SYS_PHONE_ACCEPTED:
    case BlurbType.SYS_PHONE_DECLINED:
    case BlurbType.SYS_PHONE_MISSED:
      return { blurbType, eventType: eventTypeOf(json) };
  }
}

/** The latest message of a chat. */
export function previewFromJson(json: BlurbPreviewJson | undefined, chatId: ChatId): BlurbPreviewModel {
  const blurbType = json ? blurbTypeOf(json.blurbType) : BlurbType.NONE;
  const preview = json?.preview ?? '';
  // For a change of members the preview is a list such as "add,a1,a2": the first part is the
  // change, the others are account ids. For other kinds both lists stay empty.
  const [change, ...accountIds] = blurbType === BlurbType.SYS_CHANGE_MEMBERS ? preview.split(',') : [];
  const { eventType, eventId, isPoll } = meetingOf(json);
  return {
    ...{ blurbType, chatId, preview, accountId: json?.accountId ?? '', time: timeOf(json?.time) },
    added: change === 'add' ? accountIds : [],
    removed: change === 'remove' ? accountIds : [],
    ...(isMeeting(blurbType) ? { eventType, eventId: eventId || undefined, isPoll } : { isPoll: false }),
  };
}

function textOf({ preview, fulltext, markup, fontSize }: BlurbJson) {
  const text = fulltext ?? preview ?? '';
  // An empty `markup` gives way to HTML made from the text, whereas an empty `fulltext` is kept
  // and does not fall back to the preview.
  return { preview: preview ?? '', fulltext: text, html: markup || messageMarkup(text), fontSize: fontSize ?? messageFontSize(text) };
}

/** Its texts are HTML. */
function emailTextOf({ preview, fulltext, markup, fontSize }: BlurbJson) {
  // Here empty strings are skipped too, and `fulltext` goes before `markup`.
  const html = fulltext || markup || preview || '';
  return { preview: preview ?? '', fulltext: FormattedText.fromHtml(html).plain, html, fontSize: fontSize ?? 1 };
}

function meetingOf(json?: BlurbPreviewJson | BlurbJson) {
  const { idType, identifier = '' } = json?.linkId ?? {};
  // A link to anything but an event gives an empty id, which `previewFromJson` turns into
  // undefined.
  return { eventId: idType === 'EVENT' ? identifier : '', eventType: eventTypeOf(json) ?? EventType.GENERIC, isPoll: !!json?.isPoll };
}

function eventTypeOf(json?: BlurbPreviewJson | BlurbJson): EventType | undefined {
  return EventType.fromJsonOr(json?.eventType, undefined);
}

function isMeeting(blurbType: BlurbType): blurbType is MeetingBlurb['blurbType'] {
  return blurbType === BlurbType.EVENT_INVITATION || blurbType.startsWith('BlurbType.PAIR_EVENT_');
}

function replyOf(json: string | undefined): MeetingReply {
  // The prefix is optional: "YES" and "Reply.YES" both give "Reply.YES".
  const name = json?.replace(/^Reply\./, '');
  if (name === 'YES' || name === 'NO' || name === 'MAYBE') return `Reply.${name}`;
  throw new Error('not a reply');
}

/** Without a time it is the epoch, so that lists can still be sorted. */
export function timeOf(json: number | undefined | null): Date {
  return new Date(Number(json) || 0);
}
