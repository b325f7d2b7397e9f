/*
 * Writes the HTML line about a chat's latest message. `previewAccounts` tells which names are
 * needed, and `previewHtml` takes the contacts found, even if some are missing. For the user's own
 * messages `ownAction` is asked first, and what it leaves open goes through the general `switch`.
 * Texts and files get a sender prefix, while most other lines are whole sentences. Names are
 * escaped before they enter a line, as `$localize` inserts values as they are.
 */
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { escapeHtml } from '@core/values/escape-html';
import { FormattedText } from '@core/values/formatted-text';
import { hasLeft } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import { NO_ACCOUNT_ID } from '@repositories/chat/chat.api';
import type { BlurbPreviewModel } from '@repositories/chat/chat-model';
import { messageMarkup } from '@repositories/chat/message-markup';
import type { ContactModel } from '@repositories/contact/contact.service';
import { EventType, isVideocall } from '@repositories/organization/event-type';

/**
 * Narrowed to the two fields that are read here, so plain objects will do, as in the tests.
 */
type Person = Pick<ContactModel, 'firstName' | 'nameOrEmail'>;

/** What the lines are written with. */
export interface PreviewData {
  /** By account id. */
  readonly contacts: ReadonlyMap<string, Person>;
  /** The user's account. */
  readonly ownId?: string;
  /** The meeting that the message is about. */
  readonly event?: { readonly eventType: EventType };
}

/** The accounts whose names the line needs. */
export function previewAccounts({ blurbType, accountId, preview, added, removed }: BlurbPreviewModel): readonly string[] {
  // In a kick, `preview` holds the account id of the removed person instead of a text.
  const isKick = blurbType === BlurbType.SYS_KICK_EVENT || blurbType === BlurbType.SYS_KICK_GROUP;
  // Duplicates stay: when kim has left, she is both author and removed, and the result is 'kim'
  // twice. Empty ids and the one for senders without an account are filtered out, as there is no
  // contact to look up.
  return [accountId, ...added, ...removed, ...(isKick ? [preview] : [])].filter((id) => id && id !== NO_ACCOUNT_ID);
}

/** A line about a chat's latest message, as HTML. Names and texts in it are escaped. */
export function previewHtml(latest: BlurbPreviewModel, { contacts, ownId, event }: PreviewData): string {
  const { accountId, added, blurbType, preview, removed } = latest;
  // The result is escaped already and must not be escaped again. An unknown id gives an empty
  // string.
  const nameOf = (id: string) => escapeHtml(contacts.get(id)?.nameOrEmail ?? '');
  // Unknown members are left out before joining, so no stray comma remains.
  const namesOf = (ids: readonly string[]) => ids.map(nameOf).filter(Boolean).join(', ');
  const name = nameOf(accountId);
  const text = escapeHtml(preview);
  // Without an `ownId` a message from an account is not own, and the user's messages read like
  // those of others.
  const isOwn = accountId === ownId;
  const ownLine = isOwn ? ownAction(latest, namesOf) : undefined;
  // An empty string is a finished answer too, for a kick of somebody unknown. Undefined alone
  // leads on to the general lines, as for an own TEXT or a cancelled meeting.
  if (ownLine !== undefined) return ownLine;
  // Expects a line that is escaped already and escapes just the prefix. An empty line stays empty,
  // so that a message without text does not end up as a lone 'Ben: '.
  const written = (line: string) => line && escapeHtml(senderPrefix(latest.chatId, isOwn, contacts.get(accountId))) + line;

  // There is no `default`: a kind without a case yields undefined, which the test over
  // `BlurbType.values` catches.
  switch (blurbType) {
    case BlurbType.NONE:
      return '';
    case BlurbType.TEXT:
    case BlurbType.LINK:
      return written(withoutFormats(preview));
    case BlurbType.EMAIL:
      // `plain` turns encoded characters back into real ones, so a less-than sign in the mail has
      // to be escaped once more before it goes into the HTML.
      return written(escapeHtml(FormattedText.fromHtml(preview).plain));
    case BlurbType.IMAGE:
      // Photos, videos and files do not use `preview`; in a group the line becomes 'Ben: Sent a
      // photo'.
      return written($localize`:@@inbox_lib.preview.image:Sent a photo`);
    case BlurbType.VIDEO:
      return written($localize`:@@inbox_lib.preview.video:Sent a video`);
    case BlurbType.FILE:
      return written($localize`:@@inbox_lib.preview.file:Sent a file`);

    case BlurbType.SYS_CREATE_FIX_EVENT:
      // The title is optional, and each form is a message of its own, so that no dot is left
      // hanging without one. The words between colons after an expression name the placeholder for
      // translators and are not shown.
      return text
        ? $localize`:@@chat_lib.content.preview.SYS_CREATE_FIX_EVENT.text:<b>${name}:sender:</b> created an event · ${text}:preview:`
        : $localize`:@@chat_lib.content.preview.SYS_CREATE_FIX_EVENT.none:<b>${name}:sender:</b> created an event`;
    case BlurbType.SYS_CREATE_EVENT:
      return text
        ? $localize`:@@chat_lib.content.preview.SYS_CREATE_EVENT.text:<b>${name}:sender:</b> started a meeting poll · ${text}:preview:`
        : $localize`:@@chat_lib.content.preview.SYS_CREATE_EVENT.none:<b>${name}:sender:</b> started a meeting poll`;
    case BlurbType.SYS_CREATE_VIDEO:
      return text
        ? $localize`:@@chat_lib.content.preview.SYS_CREATE_VIDEO.text:<b>${name}:sender:</b> started a video call time poll · ${text}:preview:`
        : $localize`:@@chat_lib.content.preview.SYS_CREATE_VIDEO.none:<b>${name}:sender:</b> started a video call time poll`;
    case BlurbType.SYS_CREATE_FIX_VIDEO:
      return text
        ? $localize`:@@chat_lib.content.preview.SYS_CREATE_FIX_VIDEO.text:<b>${name}:sender:</b> created a video call · ${text}:preview:`
        : $localize`:@@chat_lib.content.preview.SYS_CREATE_FIX_VIDEO.none:<b>${name}:sender:</b> created a video call`;

    case BlurbType.SYS_PHONE_ACCEPTED:
    case BlurbType.PHONE_USER:
      return $localize`:@@chat_lib.content.preview.SYS_PHONE_ACCEPTED:Video call from <b>${name}:sender:</b>`;
    case BlurbType.SYS_PHONE_DECLINED:
      return $localize`:@@chat_lib.content.preview.SYS_PHONE_DECLINED:Declined call from <b>${name}:sender:</b>`;
    case BlurbType.SYS_PHONE_MISSED:
      return $localize`:@@chat_lib.content.preview.SYS_PHONE_MISSED:Missed call from <b>${name}:sender:</b>`;

    case BlurbType.SYS_CHANGE_MEMBERS:
      // Has to come before the other two forms: somebody who leaves is recorded as removing
      // themselves, and the line would otherwise say that kim removed kim.
      if (hasLeft(latest)) return $localize`:@@inbox_lib.preview.left:<b>${name}:sender:</b> left the chat`;
      // If members were both added and removed, the line tells of the added ones alone.
      return added.length
        ? $localize`:@@chat_lib.content.preview.SYS_CHANGE_MEMBERS.added:<b>${name}:sender:</b> added ${namesOf(added)}:names:`
        : $localize`:@@chat_lib.content.preview.SYS_CHANGE_MEMBERS.removed:<b>${name}:sender:</b> removed ${namesOf(removed)}:names:`;
    case BlurbType.SYS_KICK_EVENT:
    case BlurbType.SYS_KICK_GROUP: {
      const other = nameOf(preview);
      // The sentence makes sense with both names only, so it stays empty until the contacts have
      // them.
      if (!name || !other) return '';
      return blurbType === BlurbType.SYS_KICK_EVENT
        ? $localize`:@@chat_lib.content.preview.SYS_KICK_EVENT:<b>${name}:sender:</b> removed <b>${other}:removed:</b> from an event`
        : $localize`:@@chat_lib.content.preview.SYS_KICK_GROUP:<b>${name}:sender:</b> removed <b>${other}:removed:</b> from a group`;
    }

    case BlurbType.EVENT_INVITATION:
    case BlurbType.PAIR_EVENT_INVITATION:
      return invitation(latest, name);
    case BlurbType.PAIR_EVENT_REMINDER:
      // The wording depends on the meeting, which the caller hands in; until then the row has no
      // preview.
      return event ? started(event.eventType) : '';
    case BlurbType.SYS_EVENT_STARTED:
      // Needs no `event`: the type of the chat tells a session from a meeting, and any other chat
      // gets the wording for GENERIC.
      return latest.chatId.chatType === ChatType.LECTURE
        ? $localize`:@@inbox_lib.preview.session_started:Session started`
        : started(EventType.GENERIC);
    case BlurbType.PAIR_EVENT_SCHEDULED:
      return $localize`:@@inbox_lib.preview.scheduled:Meeting scheduled`;
    case BlurbType.PAIR_EVENT_COUNTER_PROPOSAL:
      return $localize`:@@inbox_lib.preview.counter_proposal:<b>${name}:sender:</b> suggested another time`;
    case BlurbType.PAIR_EVENT_RSVP:
    case BlurbType.SYS_EVENT_RSVP:
      return $localize`:@@inbox_lib.preview.rsvp:<b>${name}:sender:</b> answered an invitation`;
    case BlurbType.SYS_BALLOT_VOTE:
      return $localize`:@@inbox_lib.preview.vote:<b>${name}:sender:</b> voted in a meeting poll`;
    case BlurbType.PAIR_EVENT_AUTO_BALLOT_CHANGE:
    case BlurbType.SYS_DUE_DATE:
      return $localize`:@@inbox_lib.preview.poll_changed:A meeting poll has changed`;
    case BlurbType.SYS_PERIOD_MOVE:
      return $localize`:@@inbox_lib.preview.moved:<b>${name}:sender:</b> moved a meeting`;
    case BlurbType.PAIR_EVENT_LOCATION:
    case BlurbType.PAIR_EVENT_AUTO_LOCATION:
    case BlurbType.SYS_LOCATION:
      return $localize`:@@inbox_lib.preview.location:A meeting has a new place`;
    case BlurbType.PAIR_EVENT_LOCATION_UNAVAIL:
      return $localize`:@@inbox_lib.preview.no_location:The place of a meeting is no longer free`;
    case BlurbType.PAIR_EVENT_CANCEL:
    case BlurbType.PAIR_EVENT_AUTO_CANCEL:
    case BlurbType.SYS_CANCEL_EVENT:
      // Serves the user's own cancellations as well, since `ownAction` has no case for them and
      // the line names nobody.
      return $localize`:@@inbox_lib.preview.cancelled:Meeting cancelled`;
    case BlurbType.PAIR_EVENT_EXPIRED:
      return $localize`:@@inbox_lib.preview.expired:An invitation has expired`;
    case BlurbType.SYS_LECTURE_RATE_SPEAKER:
      return $localize`:@@inbox_lib.preview.rate:How did you like the speakers?`;

    case BlurbType.PHONE_ANON:
    case BlurbType.UNKNOWN:
      // Says nothing of the content and has no prefix, as a message of an unknown kind may hold
      // anything in `preview`.
      return $localize`:@@inbox_lib.preview.unknown:New message`;
  }
}

/** What the user has done; undefined for everything else. */
function ownAction(latest: BlurbPreviewModel, namesOf: (ids: readonly string[]) => string): string | undefined {
  const { added, blurbType, preview, removed } = latest;
  // `preview` arrives raw here and is escaped in this place; `line` is fixed wording. 'R&D' after
  // a poll gives 'You started a meeting poll · R&D', with the ampersand encoded.
  const withTitle = (line: string) => (preview ? `${line} · ${escapeHtml(preview)}` : line);
  switch (blurbType) {
    case BlurbType.SYS_CREATE_FIX_EVENT:
      return withTitle(created.meeting);
    case BlurbType.SYS_CREATE_EVENT:
      return withTitle(created.poll);
    case BlurbType.SYS_CREATE_FIX_VIDEO:
      return withTitle(created.call);
    case BlurbType.SYS_CREATE_VIDEO:
      return withTitle(created.callPoll);
    case BlurbType.EVENT_INVITATION:
    case BlurbType.PAIR_EVENT_INVITATION:
      return ownInvitation(latest);

    case BlurbType.SYS_PHONE_ACCEPTED:
    case BlurbType.PHONE_USER:
      return $localize`:@@inbox_lib.preview.own_call:Your video call`;
    case BlurbType.SYS_PHONE_DECLINED:
      return $localize`:@@inbox_lib.preview.own_call_declined:Your call was declined`;
    case BlurbType.SYS_PHONE_MISSED:
      return $localize`:@@inbox_lib.preview.own_call_missed:Your call was not answered`;

    case BlurbType.SYS_CHANGE_MEMBERS:
      // As in `previewHtml`, leaving is checked before added and removed.
      if (hasLeft(latest)) return $localize`:@@inbox_lib.preview.own.left:You left the chat`;
      return added.length
        ? $localize`:@@inbox_lib.preview.own.added:You added ${namesOf(added)}:names:`
        : $localize`:@@inbox_lib.preview.own.removed:You removed ${namesOf(removed)}:names:`;
    case BlurbType.SYS_KICK_EVENT:
    case BlurbType.SYS_KICK_GROUP: {
      // Looks up a single id through `namesOf`, so the name is escaped. If it is unknown, the
      // empty line is final and `previewHtml` does not go on.
      const other = namesOf([preview]);
      if (!other) return '';
      return blurbType === BlurbType.SYS_KICK_EVENT
        ? $localize`:@@inbox_lib.preview.own.kick_event:You removed <b>${other}:removed:</b> from an event`
        : $localize`:@@inbox_lib.preview.own.kick_group:You removed <b>${other}:removed:</b> from a group`;
    }

    case BlurbType.PAIR_EVENT_COUNTER_PROPOSAL:
      return $localize`:@@inbox_lib.preview.own.counter_proposal:You suggested another time`;
    case BlurbType.PAIR_EVENT_RSVP:
    case BlurbType.SYS_EVENT_RSVP:
      return $localize`:@@inbox_lib.preview.own.rsvp:You answered an invitation`;
    case BlurbType.SYS_BALLOT_VOTE:
      return $localize`:@@inbox_lib.preview.own.vote:You voted in a meeting poll`;
    case BlurbType.SYS_PERIOD_MOVE:
      return $localize`:@@inbox_lib.preview.own.moved:You moved a meeting`;
    default:
      // `previewHtml` then writes the line itself: with the prefix 'You: ' for texts, photos and
      // files, or in words that name nobody.
      return undefined;
  }
}

/**
 * Evaluated once, when the module loads; translations that are loaded at run time have to be there
 * before. Shared by the messages about a new meeting and by invitations in groups, so a change
 * here shows in both.
 */
const created = {
  meeting: $localize`:@@inbox_lib.preview.own.meeting:You created an event`,
  poll: $localize`:@@inbox_lib.preview.own.poll:You started a meeting poll`,
  call: $localize`:@@inbox_lib.preview.own.call:You created a video call`,
  callPoll: $localize`:@@inbox_lib.preview.own.call_poll:You started a video call poll`,
};

function ownInvitation({ blurbType, eventType, isPoll }: BlurbPreviewModel): string {
  const isCall = eventType === EventType.VIDEOCALL;
  // Applications and bookings are worded alike for groups and pairs, so they return before
  // `isPoll` is looked at.
  switch (eventType) {
    case EventType.VIP_SPOT:
    case EventType.PHONE_VIP_SPOT:
      return $localize`:@@inbox_lib.preview.own.vip_spot:★ You applied`;
    case EventType.BOOTH:
    case EventType.PHONE_BOOTH:
      return $localize`:@@inbox_lib.preview.own.booth:★ You booked a meeting`;
    case EventType.GENERIC:
    case EventType.VIDEOCALL:
      // Leaves the `switch` for the lines below it. A VIDEOCALL poll sent to one person thus
      // becomes 'You started a video call request', while in a group it is 'You started a video
      // call poll'.
      if (blurbType === BlurbType.PAIR_EVENT_INVITATION) break;
      if (isPoll) return isCall ? created.callPoll : created.poll;
      return isCall ? created.call : created.meeting;
    default:
  }
  // Reached by invitations to one person, by SPOT and PHONE_SPOT and by types without a case.
  // Unlike `invitation`, this logs nothing for the latter.
  if (!isPoll) return $localize`:@@inbox_lib.preview.own.invitation:You sent an invitation`;
  return isCall
    ? $localize`:@@inbox_lib.preview.own.call_request:You started a video call request`
    : $localize`:@@inbox_lib.preview.own.request:You started a meeting request`;
}

/** A message on one line, without what stands for bold text, lists and the like. */
function withoutFormats(text: string): string {
  // The order matters. Tags for formats vanish without a gap, so that a word with one bold letter
  // stays whole; the remaining ones, as those of lists, then become a blank, so that neighbouring
  // words do not run together. The word boundary keeps a br tag from being taken for b. Angle
  // brackets typed by a user are expected to arrive encoded from `messageMarkup`, and so survive
  // as text.
  return messageMarkup(text)
    .replace(/<\/?(?:b|i|u|s|kiv-chat-\w+)\b[^>]*>/g, '')
    .replace(/<[^>]*>/g, ' ')
    .trim();
}

/** How a line begins: it says who has written it, unless that is the other one of two people. */
export function senderPrefix({ chatType }: ChatId, isOwn: boolean, sender?: Person): string {
  // With two people, a line without a prefix means the other one, so just the user's own lines are
  // marked.
  const isPrivate = chatType === ChatType.PAIR || chatType === ChatType.PROFILE;
  if (isPrivate && !isOwn) return '';
  // `||` also passes over an empty first name: for kim the result is the address. The name is not
  // escaped here; `previewHtml` does that with the whole prefix.
  const name = isOwn ? $localize`:@@you:You` : sender?.firstName || sender?.nameOrEmail;
  // The first two colons enclose the name of the placeholder and the third is the visible one, so
  // 'Ben' gives 'Ben: '. An unknown sender gets no prefix instead of a lone colon.
  return name ? $localize`:@@inbox_lib.preview.by:${name}:name:: ${''}:text:` : '';
}

function started(eventType: EventType): string {
  // By the tests, PHONE_SPOT counts as a video call and GENERIC does not.
  return isVideocall(eventType)
    ? $localize`:@@chat_lib.content.preview.PAIR_EVENT_REMINDER.video:Video call started`
    : $localize`:@@chat_lib.content.preview.PAIR_EVENT_REMINDER:Meeting started`;
}

function invitation({ blurbType, chatId, eventType, isPoll }: BlurbPreviewModel, name: string): string {
  // Taken from the kind of message, not from `chatId`, which is used for the log alone. `name`
  // comes in escaped.
  const isGroup = blurbType === BlurbType.EVENT_INVITATION;
  switch (eventType) {
    case EventType.GENERIC:
      if (isGroup)
        return isPoll
          ? $localize`:@@chat_lib.content.preview.EVENT_INVITATION.generic_poll_group:<b>${name}:name:</b> started a meeting poll`
          : $localize`:@@chat_lib.content.preview.EVENT_INVITATION.generic_fix_group:<b>${name}:name:</b> created an event`;
      // One person gets a 'request' where a group gets a 'poll', and 'sent an invitation' where a
      // group reads 'created an event'.
      return isPoll
        ? $localize`:@@chat_lib.content.preview.EVENT_INVITATION.generic_poll_2:<b>${name}:name:</b> started a meeting request`
        : $localize`:@@chat_lib.content.preview.EVENT_INVITATION.generic_fix_2:<b>${name}:name:</b> sent an invitation`;
    case EventType.VIDEOCALL:
      if (isGroup)
        return isPoll
          ? $localize`:@@chat_lib.content.preview.EVENT_INVITATION.video_poll_group:<b>${name}:name:</b> started a video call poll`
          : $localize`:@@chat_lib.content.preview.EVENT_INVITATION.video_fix_group:<b>${name}:name:</b> created a video call`;
      return isPoll
        ? $localize`:@@chat_lib.content.preview.EVENT_INVITATION.video_poll_2:<b>${name}:name:</b> started a video call request`
        : $localize`:@@chat_lib.content.preview.EVENT_INVITATION.video_fix_2:<b>${name}:name:</b> sent an invitation`;
    case EventType.SPOT:
    case EventType.PHONE_SPOT:
      // Worded alike for groups and pairs; `isGroup` plays no part from here on.
      return isPoll
        ? $localize`:@@chat_lib.content.preview.EVENT_INVITATION.spot_poll:<b>${name}:name:</b> started a meeting request`
        : $localize`:@@chat_lib.content.preview.EVENT_INVITATION.spot_fix:<b>${name}:name:</b> sent an invitation`;
    case EventType.VIP_SPOT:
    case EventType.PHONE_VIP_SPOT:
      return $localize`:@@chat_lib.content.preview.EVENT_INVITATION.vip_spot:★ <b>${name}:name:</b> applied`;
    case EventType.BOOTH:
    case EventType.PHONE_BOOTH:
      return $localize`:@@chat_lib.content.preview.EVENT_INVITATION.booth:★ <b>${name}:name:</b> booked a meeting`;
    default:
      // Type and chat id are enough to find the case; name and text stay out of the log, which a
      // test checks.
      log.error('no preview for an invitation:', eventType, `${chatId}`);
      // Has the same message id as the GENERIC case above, so both texts must be changed together.
      // The row still gets a sensible line although the type was not foreseen.
      return $localize`:@@chat_lib.content.preview.EVENT_INVITATION.generic_fix_2:<b>${name}:name:</b> sent an invitation`;
  }
}
