/*
 * Turns an invitation into one sentence of HTML, chosen by event type, by whether it is a poll and
 * by whether it went to a group. The sender's name is escaped once at the entry and then handed on
 * as HTML, so the functions that receive it must not escape it again. Fixed slots have a switch of
 * their own, which also supplies the fallback.
 */
import { log } from '@core/log/logger';
import { nameHtml } from '@core/values/escape-html';
import type { MeetingBlurb } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import { EventType } from '@repositories/organization/event-type';

type Invitation = Pick<MeetingBlurb, 'blurbType' | 'blurbId' | 'eventType' | 'isPoll'>;

/** Who sent what, as HTML. `name` is escaped here, and so is `org`: the event for whose VIP meetings somebody has applied. */
export function invitationText(blurb: Invitation, name: string, org?: string): string {
  const author = nameHtml(name);
  // PAIR_EVENT_INVITATION, like any type other than EVENT_INVITATION, gets the wording for two
  // people.
  const isGroup = blurb.blurbType === BlurbType.EVENT_INVITATION;
  switch (blurb.eventType) {
    case EventType.GENERIC:
      return meetingText(author, blurb.isPoll, isGroup);
    case EventType.VIDEOCALL:
      return videocallText(author, blurb.isPoll, isGroup);
    case EventType.VIP_SPOT:
    case EventType.PHONE_VIP_SPOT:
      // An empty org counts as missing. In these templates, $localize reads the part from :@@ to
      // the next colon as the message id, and :name: or :org: as the name of the placeholder
      // before it. Neither appears in the text, but translations are matched by them.
      return org
        ? $localize`:@@chat_lib.blurb.EVENT_INVITATION.vip_spot.full:${author}:name: has applied for <em>${nameHtml(org)}:org:</em>.`
        : $localize`:@@chat_lib.blurb.EVENT_INVITATION.vip_spot.anon:${author}:name: has applied.`;
    case EventType.SPOT:
    case EventType.PHONE_SPOT:
    case EventType.BOOTH:
    case EventType.PHONE_BOOTH:
      // All four types share one sentence for a poll, so slotText only has to tell the fixed ones
      // apart.
      if (blurb.isPoll) return $localize`:@@chat_lib.blurb.EVENT_INVITATION.spot.poll:${author}:name: started a <em>meeting</em> request.`;
      return slotText(blurb.eventType, author);
    case EventType.INTERVIEW:
    case EventType.MEET:
    case EventType.PHONE_MEET:
    case EventType.LECTURE:
      log.warn('no sentence for an invitation:', blurb.eventType, blurb.blurbId);
      // The warning does not leave the chat without a text: these types borrow the sentence of a
      // SPOT, whatever isPoll says.
      return slotText(EventType.SPOT, author);
  }
}

/** `name` is escaped. */
export function meetingText(name: string, isPoll: boolean, isGroup: boolean): string {
  if (isGroup)
    return isPoll
      ? $localize`:@@chat_lib.blurb.EVENT_INVITATION.generic.poll.group:${name}:name: started a <em>meeting</em> poll.`
      : $localize`:@@chat_lib.blurb.EVENT_INVITATION.generic.fix.group:${name}:name: created an <em>event</em>.`;
  return isPoll
    ? $localize`:@@chat_lib.blurb.EVENT_INVITATION.generic.poll.two:${name}:name: started a <em>meeting</em> request.`
    : $localize`:@@chat_lib.blurb.EVENT_INVITATION.generic.fix.two:${name}:name: sent an <em>invitation</em>.`;
}

/** `name` is escaped. */
export function videocallText(name: string, isPoll: boolean, isGroup: boolean): string {
  if (isGroup)
    return isPoll
      ? $localize`:@@chat_lib.blurb.EVENT_INVITATION.video.poll.group:${name}:name: started a <em>video call</em> poll.`
      : $localize`:@@chat_lib.blurb.EVENT_INVITATION.video.fix.group:${name}:name: created a <em>video call</em>.`;
  return isPoll
    ? $localize`:@@chat_lib.blurb.EVENT_INVITATION.video.poll.two:${name}:name: started a <em>video call</em> request.`
    : $localize`:@@chat_lib.blurb.EVENT_INVITATION.video.fix.two:${name}:name: invited you to a <em>video call</em>.`;
}

function slotText(eventType: EventType, name: string): string {
  switch (eventType) {
    case EventType.PHONE_SPOT:
      return $localize`:@@chat_lib.blurb.EVENT_INVITATION.phone_spot.fix:${name}:name: sent a video call <em>invitation</em>`;
    case EventType.BOOTH:
      return $localize`:@@chat_lib.blurb.EVENT_INVITATION.booth.fix:${name}:name: booked a <em>meeting</em>.`;
    case EventType.PHONE_BOOTH:
      return $localize`:@@chat_lib.blurb.EVENT_INVITATION.phone_booth.fix:${name}:name: booked a video call <em>invitation</em>`;
    // Takes SPOT, and with it the types that invitationText passes on as SPOT.
    default:
      return $localize`:@@chat_lib.blurb.EVENT_INVITATION.spot.fix:${name}:name: sent an <em>invitation</em>.`;
  }
}
