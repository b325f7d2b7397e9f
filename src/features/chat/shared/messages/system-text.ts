/*
 * Turns a message that the system has written into an HTML sentence, a click action and, for video
 * calls, the data of the call. systemText is the entry: it compares the accounts that accountsOf
 * lists with the known contacts, picks the sentence by a switch over the blurb type, and derives
 * action and call from the blurb alone. Names and titles go through nameHtml before they enter a
 * template, because the sentences contain markup of their own. Nothing is kept between calls, so a
 * caller who gets isComplete as false has to call again once more contacts are known.
 */
import { ChatType } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import type { Clock } from '@core/time/clock';
import { nameHtml } from '@core/values/escape-html';
import { NO_ACCOUNT_ID } from '@repositories/chat/chat.api';
import { type BlurbModel, hasLeft, type PeriodMoveBlurb } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import type { ContactModel } from '@repositories/contact/contact.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { isVideocall } from '@repositories/organization/event-type';
import type { BlurbAction, ChatCall } from '../chat-view';
import { meetingText, videocallText } from './invitation-text';

/** What somebody has answered to which meeting. The message itself does not say it. */
export interface MeetingAnswer {
  /**
   * When undefined, the sentence falls back to the one that merely says the invitation was
   * answered, and the meeting is not named.
   */
  readonly reply: MeetingReply | undefined;
  readonly meeting: string;
}

/** By account id. */
export type Contacts = ReadonlyMap<string, Pick<ContactModel, 'nameOrEmail' | 'isMyself'>>;

/**
 * Action and call do not depend on names, so they can be set while html is still empty.
 */
export interface SystemText {
  /** Names in it are escaped. */
  readonly html: string;
  /** False while a name is missing. */
  readonly isComplete: boolean;
  /** What a click on the sentence does. */
  readonly action?: BlurbAction;
  /** A video call that has started. */
  readonly call?: ChatCall;
}

/** The accounts whose names the sentence about a message needs. */
export function accountsOf(blurb: BlurbModel): readonly string[] {
  // The kind of message is told by the fields it has, not by its type. A blurb with neither userId
  // nor added needs its author alone; one by a with added [b] and removed [c] gives [a, b, c].
  const others = 'userId' in blurb ? [blurb.userId] : 'added' in blurb ? [...blurb.added, ...blurb.removed] : [];
  // Ids that stand for no account are dropped. Left in, they would keep isComplete false for as
  // long as the contacts had no entry for them.
  return [blurb.accountId, ...others].filter((id) => id && id !== NO_ACCOUNT_ID);
}

/** What a message that the system has written says. `answer` is that of which PAIR_EVENT_RSVP tells. */
export function systemText(blurb: BlurbModel, contacts: Contacts, clock: Clock, answer?: MeetingAnswer): SystemText {
  // An empty list counts as complete, so a message without any account gets its sentence at once,
  // even with no contacts.
  const isComplete = accountsOf(blurb).every((id) => contacts.has(id));
  // A change of members is told as soon as some of them are known.
  const isReadable = isComplete || ('added' in blurb && contacts.has(blurb.accountId));
  // Say a adds b and c, and the contacts hold a and b: html names b, while isComplete stays false
  // because c is still to come. For other messages one unknown name leaves html empty.
  return { html: isReadable ? sentence(blurb, contacts, clock, answer) : '', isComplete, action: actionOf(blurb), call: callOf(blurb) };
}

/**
 * Each case returns, and there is no default: with strict null checks, a new member of BlurbType
 * then fails to compile until it is given a sentence. The switch also narrows the blurb, which
 * lets a case read fields that other types lack.
 */
function sentence(blurb: BlurbModel, contacts: Contacts, clock: Clock, answer?: MeetingAnswer): string {
  // With || instead of ??, a contact whose nameOrEmail is empty becomes "Somebody" too, not just
  // an id without a contact.
  const nameOf = (id: string) => contacts.get(id)?.nameOrEmail || $localize`:@@chat_lib.somebody:Somebody`;
  // Escaped once, here. The helpers below put this name into their text as it is; escaping it
  // there again would show the entities to the reader.
  const name = nameHtml(nameOf(blurb.accountId));
  switch (blurb.blurbType) {
    case BlurbType.SYS_KICK_EVENT: {
      const [member, meeting] = [nameHtml(nameOf(blurb.userId)), nameHtml(blurb.name)];
      return $localize`:@@chat_lib.content.blurb.SYS_KICK_EVENT:${name}:actor: removed <b>${member}:member:</b> from <em>meeting</em> <b>${meeting}:meeting:</b>`;
    }
    case BlurbType.SYS_KICK_GROUP: {
      const [member, group] = [nameHtml(nameOf(blurb.userId)), nameHtml(blurb.name)];
      return $localize`:@@chat_lib.content.blurb.SYS_KICK_GROUP:${name}:actor: removed <b>${member}:member:</b> from <em>group</em> <b>${group}:group:</b>`;
    }
    case BlurbType.SYS_CHANGE_MEMBERS: {
      // Unknown ids are skipped rather than shown as "Somebody", since this sentence may be built
      // before all members are known. Each name is escaped before joining; if none is known, the
      // result is empty and counts as false below.
      const names = (ids: readonly string[]) => ids.flatMap((id) => (contacts.has(id) ? nameHtml(nameOf(id)) : [])).join(', ');
      const [added, removed] = [names(blurb.added), names(blurb.removed)];
      if (added && removed)
        return $localize`:@@chat_lib.blurb.SYS_CHANGE_MEMBERS.both:${name}:actor: added <b>${added}:added:</b> and removed <b>${removed}:removed:</b>.`;
      if (added) return $localize`:@@chat_lib.blurb.SYS_CHANGE_MEMBERS.added:${name}:actor: added <b>${added}:added:</b>.`;
      // Stands before the test of removed: where both hold, the sentence says that the actor left,
      // not that the actor removed somebody.
      if (hasLeft(blurb)) return $localize`:@@chat_lib.blurb.SYS_CHANGE_MEMBERS.left:${name}:actor: left the chat.`;
      if (removed) return $localize`:@@chat_lib.blurb.SYS_CHANGE_MEMBERS.removed:${name}:actor: removed <b>${removed}:removed:</b>.`;
      // More than one account means that members were named but none is known yet, so nothing is
      // said for now. With added [b] and b unknown, accountsOf gives two ids and the text is
      // empty; with both lists empty it gives one, and the general sentence is used.
      return accountsOf(blurb).length > 1 ? '' : $localize`:@@chat_lib.blurb.SYS_CHANGE_MEMBERS.none:${name}:actor: changed the members.`;
    }
    case BlurbType.SYS_PHONE_ACCEPTED:
      return $localize`:@@chat_lib.content.blurb.SYS_PHONE_ACCEPTED:Successful video call from ${name}:name:`;
    case BlurbType.SYS_PHONE_DECLINED:
      return $localize`:@@chat_lib.content.blurb.SYS_PHONE_DECLINED:Rejected video call from ${name}:name:`;
    case BlurbType.SYS_PHONE_MISSED:
      // Both sides read the same message: the caller sees that nobody answered, the others that
      // they missed a call.
      return contacts.get(blurb.accountId)?.isMyself
        ? $localize`:@@chat_lib.content.blurb.SYS_PHONE_MISSED.myself:Unanswered video call from ${name}:name:`
        : $localize`:@@chat_lib.content.blurb.SYS_PHONE_MISSED.other:Missed video call from ${name}:name:`;
    case BlurbType.PHONE_ANON:
    case BlurbType.PHONE_USER:
      // No id is left when the author is empty or NO_ACCOUNT_ID; the sentence then speaks of a
      // chat participant instead of "Somebody".
      return accountsOf(blurb).length
        ? $localize`:@@chat_lib.blurb.phone_anon.system_message.user:<b>${name}:name:</b> has created an instant video call`
        : $localize`:@@chat_lib.blurb.phone_anon.system_message.anonymous:<b>Chat participant</b> has created an instant video call`;
    case BlurbType.SYS_EVENT_RSVP:
      return replyText(blurb.reply, name);
    case BlurbType.PAIR_EVENT_RSVP:
      return answerText(answer, name);
    case BlurbType.SYS_PERIOD_MOVE:
      return moveText(blurb, name, clock);
    case BlurbType.SYS_BALLOT_VOTE:
      return $localize`:@@chat_lib.content.blurb.SYS_BALLOT_VOTE:${name}:name: voted in the <em>meeting</em> poll.`;
    case BlurbType.SYS_DUE_DATE:
      return $localize`:@@chat_lib.content.blurb.SYS_DUE_DATE:${name}:name: changed the deadline of the <em>meeting</em> poll.`;
    case BlurbType.SYS_LOCATION:
    case BlurbType.PAIR_EVENT_LOCATION:
      return $localize`:@@chat_lib.content.blurb.SYS_LOCATION:${name}:name: changed the place of the <em>meeting</em>.`;
    case BlurbType.SYS_CANCEL_EVENT:
    case BlurbType.PAIR_EVENT_CANCEL:
      return $localize`:@@chat_lib.content.blurb.SYS_CANCEL_EVENT:${name}:name: cancelled the <em>meeting</em>.`;
    case BlurbType.SYS_CREATE_EVENT:
      // The four creation messages share two builders. The second argument is true for the plain
      // types and false for the FIX ones; the third is true for all four.
      return meetingText(name, true, true);
    case BlurbType.SYS_CREATE_FIX_EVENT:
      return meetingText(name, false, true);
    case BlurbType.SYS_CREATE_VIDEO:
      return videocallText(name, true, true);
    case BlurbType.SYS_CREATE_FIX_VIDEO:
      return videocallText(name, false, true);
    case BlurbType.SYS_EVENT_STARTED:
    case BlurbType.PAIR_EVENT_REMINDER:
      // Asked before the event type, so in the chat of a session the text says "Session" even if
      // the event is a video call.
      if (blurb.chatId.chatType === ChatType.LECTURE)
        return $localize`:@@chat_lib.blurb.SYS_EVENT_STARTED.lecture:<em>Session</em> has started.`;
      // Without an event type the general sentence is used.
      return blurb.eventType && isVideocall(blurb.eventType)
        ? $localize`:@@chat_lib.blurb.SYS_EVENT_STARTED.video_call:<em>Video call meeting</em> has started.`
        : $localize`:@@chat_lib.blurb.SYS_EVENT_STARTED.generic:<em>Meeting</em> has started.`;
    case BlurbType.SYS_LECTURE_RATE_SPEAKER:
      return $localize`:@@chat_lib.content.blurb.SYS_LECTURE_RATE_SPEAKER:<em>Session</em> has ended. You can now rate its speakers.`;
    case BlurbType.PAIR_EVENT_SCHEDULED:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_SCHEDULED:The date of the <em>meeting</em> is fixed.`;
    case BlurbType.PAIR_EVENT_COUNTER_PROPOSAL:
      return blurb.isPoll
        ? $localize`:@@chat_lib.content.blurb.PAIR_EVENT_COUNTER_PROPOSAL.poll:${name}:name: proposed other times for the <em>meeting</em>.`
        : $localize`:@@chat_lib.content.blurb.PAIR_EVENT_COUNTER_PROPOSAL:${name}:name: proposed another time for the <em>meeting</em>.`;
    case BlurbType.PAIR_EVENT_AUTO_BALLOT_CHANGE:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_AUTO_BALLOT_CHANGE:The proposed times of the <em>meeting</em> have changed.`;
    case BlurbType.PAIR_EVENT_AUTO_LOCATION:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_AUTO_LOCATION:The place of the <em>meeting</em> has changed.`;
    case BlurbType.PAIR_EVENT_LOCATION_UNAVAIL:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_LOCATION_UNAVAIL:The place of the <em>meeting</em> is no longer available.`;
    case BlurbType.PAIR_EVENT_AUTO_CANCEL:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_AUTO_CANCEL:The <em>meeting</em> was cancelled.`;
    case BlurbType.PAIR_EVENT_EXPIRED:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_EXPIRED:The <em>invitation</em> has expired.`;
    // These types have no sentence here. They are listed one by one instead of under a default,
    // which keeps the compiler's check for forgotten types; reaching them logs a warning and gives
    // an empty text.
    case BlurbType.EVENT_INVITATION:
    case BlurbType.PAIR_EVENT_INVITATION:
    case BlurbType.NONE:
    case BlurbType.UNKNOWN:
    case BlurbType.TEXT:
    case BlurbType.LINK:
    case BlurbType.EMAIL:
    case BlurbType.IMAGE:
    case BlurbType.VIDEO:
    case BlurbType.FILE:
      log.warn('no sentence for a message:', blurb.blurbType, blurb.blurbId);
      return '';
  }
}

/** In the chat of two people, who may have several meetings. */
function answerText({ reply, meeting }: Partial<MeetingAnswer> = {}, name: string): string {
  // The default {} above makes a missing answer destructure to undefined fields. The title is then
  // empty, but the fallback below does not use it.
  const title = nameHtml(meeting ?? '');
  switch (reply) {
    case MeetingReply.YES:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_RSVP.yes:${name}:name: will participate in <em>${title}:meeting:</em>.`;
    case MeetingReply.NO:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_RSVP.no:${name}:name: will not participate in <em>${title}:meeting:</em>.`;
    case MeetingReply.MAYBE:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_RSVP.maybe:${name}:name: might participate in <em>${title}:meeting:</em>.`;
    default:
      // No known reply, so the title is dropped and replyText ends in its own default, the
      // sentence about an answered invitation.
      return replyText(reply, name);
  }
}

/**
 * Expects a name that is already escaped. Its default serves a missing reply as well as any value
 * other than the three named ones.
 */
function replyText(reply: MeetingReply | undefined, name: string): string {
  switch (reply) {
    case MeetingReply.YES:
      return $localize`:@@chat_lib.content.blurb.SYS_EVENT_RSVP.yes:${name}:name: will participate.`;
    case MeetingReply.NO:
      return $localize`:@@chat_lib.content.blurb.SYS_EVENT_RSVP.no:${name}:name: will not participate.`;
    case MeetingReply.MAYBE:
      return $localize`:@@chat_lib.content.blurb.SYS_EVENT_RSVP.maybe:${name}:name: might participate.`;
    default:
      return $localize`:@@chat_lib.content.blurb.PAIR_EVENT_RSVP:${name}:name: answered the <em>invitation</em>.`;
  }
}

/**
 * A missing start is dealt with first, because everything after it formats that time. The period
 * type is matched by its ending: FULL_DAY and MULTI_DAY give a date alone, any other ending gives
 * date and time.
 */
function moveText({ newStartTime, periodType }: PeriodMoveBlurb, name: string, clock: Clock): string {
  if (!newStartTime) return $localize`:@@chat_lib.content.blurb.SYS_PERIOD_MOVE.generic:${name}:name: moved the scheduled date.`;
  const date = clock.date(newStartTime);
  if (periodType.endsWith('FULL_DAY'))
    return $localize`:@@chat_lib.content.blurb.SYS_PERIOD_MOVE.full_day:${name}:name: moved the <em>meeting</em> to ${date}:date:.`;
  if (periodType.endsWith('MULTI_DAY'))
    return $localize`:@@chat_lib.content.blurb.SYS_PERIOD_MOVE.multi_day:${name}:name: moved the <em>meeting</em>. New start day: ${date}:date:.`;
  const time = clock.time(newStartTime);
  return $localize`:@@chat_lib.content.blurb.SYS_PERIOD_MOVE.date_time:${name}:name: moved the <em>meeting</em>. New start time: ${date}:date:, ${time}:time:.`;
}

/** These tell of members and calls, even where they stand in the chat of a meeting. */
const aboutPeople: readonly BlurbType[] = [
  BlurbType.SYS_KICK_EVENT,
  BlurbType.SYS_CHANGE_MEMBERS,
  BlurbType.SYS_PHONE_ACCEPTED,
  BlurbType.SYS_PHONE_DECLINED,
  BlurbType.SYS_PHONE_MISSED,
  BlurbType.PHONE_ANON,
  BlurbType.PHONE_USER,
];

/**
 * A message listed in aboutPeople gets no action even where an event id could be found: a change
 * of members in an EVENT chat opens nothing, while a change of place there opens the event.
 */
function actionOf(blurb: BlurbModel): BlurbAction | undefined {
  const eventId = aboutPeople.includes(blurb.blurbType) ? '' : eventIdOf(blurb);
  return eventId ? { type: 'OPEN_EVENT', eventId } : undefined;
}

/**
 * A blurb with a phoneId is a call in itself and is identified by that id. Otherwise just the two
 * messages about a start can carry a call, identified by the event, and then only if there is an
 * event id and its type is a video call.
 */
function callOf(blurb: BlurbModel): ChatCall | undefined {
  if ('phoneId' in blurb) return { chatId: blurb.chatId, phoneId: blurb.phoneId };
  if (blurb.blurbType !== BlurbType.SYS_EVENT_STARTED && blurb.blurbType !== BlurbType.PAIR_EVENT_REMINDER) return undefined;
  const eventId = eventIdOf(blurb);
  return eventId && blurb.eventType && isVideocall(blurb.eventType) ? { chatId: blurb.chatId, eventId } : undefined;
}

/** Empty in the chat of a session, which is beside the session. */
function eventIdOf(blurb: BlurbModel): string {
  // An eventId on the blurb wins over the one in the chat id, even when it is empty.
  return 'eventId' in blurb ? blurb.eventId : blurb.chatId.chatType === ChatType.EVENT ? blurb.chatId.eventId() : '';
}
