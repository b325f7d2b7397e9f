/*
 * Sums up in one badge how a meeting stands for one account, or gives undefined where there is
 * nothing to tell. The first check that applies decides, so their order matters: a cancellation
 * comes before the replies, the replies before the question whether the meeting is past. The
 * agenda is compared last, and only for an invited account that has said neither yes nor no.
 */
import type { StatusArray } from '@core/store/status-array';
import type { EventModel } from '@repositories/event/event.service';
import { EventState } from '@repositories/event/event-fields';
import { Reply } from '@repositories/event/meeting-fields';
import { EventType } from '@repositories/organization/event-type';
import type { icons } from '@ui-kit/icons/icons';

export interface StatusBadge {
  readonly message: string;
  readonly tone: 'success' | 'warning' | 'error';
  readonly icon?: keyof typeof icons;
  /** What the user is asked to do. */
  readonly request?: string;
}

export type AgendaEntry = Pick<EventModel, 'eventId' | 'period'>;
export type Meeting = AgendaEntry & Pick<EventModel, 'eventType' | 'eventState' | 'creator' | 'rsvp'>;

/** How a meeting stands for the user. `members` are the accounts of its chat, `agenda` what the user has planned. */
export function statusBadge(
  meeting: Meeting,
  accountId: string | undefined,
  members: readonly string[],
  agenda: StatusArray<AgendaEntry>,
): StatusBadge | undefined {
  const { eventId, eventType, eventState, creator, rsvp, period } = meeting;
  if (!accountId || eventType === EventType.LECTURE) return undefined;

  const others = members.filter((id) => id !== accountId);
  // The length check is needed because every() is true for an empty list: a creator alone in the
  // chat would read that the meeting is cancelled. A member without an entry in rsvp matches no
  // reply, so one missing answer is enough for false.
  const haveAllSaid = (reply: Reply) => others.length > 0 && others.every((id) => rsvp.get(id) === reply);
  if (eventState === EventState.CANCELED || haveAllSaid(Reply.NO)) {
    const message = $localize`:@@chat_lib.event-invitation-blurb.event_box.meeting_rejected:Meeting cancelled`;
    return { message, tone: 'error', icon: 'kiv-close' };
  }

  const confirmed: StatusBadge = {
    message: $localize`:@@chat_lib.event-invitation-blurb.event_box.meeting_confirmed:Meeting confirmed`,
    tone: 'success',
    icon: 'kiv-check',
  };
  if (creator === accountId) {
    // Comes after the check for a cancellation, so a cancelled booth still gets its badge.
    if (eventType === EventType.BOOTH || eventType === EventType.PHONE_BOOTH) return undefined;
    if (haveAllSaid(Reply.YES)) return confirmed;
    if (eventState === EventState.PAST) return undefined;
    const message = $localize`:@@chat_lib.event-invitation-blurb.event_box.waiting_for_confirmation:Waiting for confirmation`;
    return { message, tone: 'warning' };
  }

  const reply = rsvp.get(accountId);
  if (reply === Reply.YES) return confirmed;
  if (reply === Reply.NO) {
    const message = $localize`:@@chat_lib.event-invitation-blurb.event_box.meeting_cancelled:Meeting cancelled`;
    return { message, tone: 'error', icon: 'kiv-close' };
  }
  if (eventState === EventState.PAST) return undefined;

  // The agenda may hold the meeting itself, so its own eventId is left out. If either side has no
  // period, nothing overlaps.
  const overlapping = period && agenda.array.find((it) => it.eventId !== eventId && it.period && overlap(it.period, period));
  if (overlapping?.period?.isTimed) {
    const message = $localize`:@@chat_lib.event-invitation-blurb.event_box.no_time:You don't seem to have time`;
    return { message, tone: 'error', icon: 'kiv-invitation-no-time' };
  }
  if (overlapping) {
    const message = $localize`:@@chat_lib.event-invitation-blurb.event_box.maybe_have_time:You probably have time`;
    return { message, tone: 'success', icon: 'kiv-invitation-maybe-have-time' };
  }
  // An overlap can be reported from a partly loaded agenda, but free time cannot: an entry still
  // to come might overlap.
  if (agenda.status !== 'COMPLETE') return undefined;
  return {
    message: $localize`:@@chat_lib.event-invitation-blurb.event_box.you_seem_to_have_time:You seem to have time`,
    tone: 'success',
    icon: 'kiv-invitation-have-time',
    request: $localize`:@@chat_lib.event-invitation-blurb.event_box.please_confirm_sec:+ Please confirm!`,
  };
}

function overlap(a: { readonly start: Date; readonly end: Date }, b: { readonly start: Date; readonly end: Date }): boolean {
  // Both comparisons are strict, so periods that only touch do not overlap: 10:00 to 11:00 and
  // 11:00 to 12:00 fail at 11:00 < 11:00.
  return a.start < b.end && b.start < a.end;
}
