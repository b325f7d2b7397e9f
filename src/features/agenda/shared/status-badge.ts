import type { Period } from '@core/time/period.api';
import { MeetingReply } from '@repositories/event/read-meeting';
import { isBooth, type Meeting, type MeetingStatus, replyOf } from '@repositories/event/meeting-status';
import type { icons } from '@ui-kit/icons/icons';
import { type BusyTimes, plannedOnDaysOf, timeStatusOf } from './busy-times';

/** How a meeting stands for the user, in words. `kiv-event-lib-event-status-badge` shows it. */
export interface EventStatusBadgeView {
  readonly message?: string;
  readonly tone?: 'success' | 'warning' | 'error';
  readonly icon?: keyof typeof icons;
  /** What the user is asked to do. */
  readonly request?: string;
}

/** Undefined when there is nothing to say, or not yet. Those who show a vote on the time say themselves how it stands. */
export function statusBadge(
  event: Meeting,
  upcoming: BusyTimes,
  accountId: string | undefined,
  status: MeetingStatus | undefined,
): EventStatusBadgeView | undefined {
  switch (status) {
    case 'CANCELED':
      return cancelled;
    case 'CONFIRMED':
      return confirmed;
    case 'WAITING':
      return waiting;
    case 'DECLINED':
      return declined;
    case 'ASKED':
    case 'MAYBE':
      if (isBooth(event)) return { request: pleaseConfirm };
      return event.period && timeBadge(event.period, upcoming, event.eventId);
    case 'OVER':
      return pastBadge(event, accountId!);
    default:
      return undefined;
  }
}

/** Nothing of a meeting that nobody else has agreed to, or of which that is not known. */
function pastBadge(event: Meeting, accountId: string): EventStatusBadgeView | undefined {
  const reply = replyOf(event, accountId);
  const hasCompany = [...event.rsvp].some(([id, it]) => id !== accountId && it === MeetingReply.YES);
  return !reply || isBooth(event) || (reply === MeetingReply.YES && !hasCompany) ? undefined : pastBadges[reply];
}

/** Whether the user has time, in the same words wherever a time is proposed. Undefined while that is not known. */
export function timeBadge(period: Period, upcoming: BusyTimes, exceptEventId?: string): EventStatusBadgeView | undefined {
  switch (timeStatusOf(period, upcoming, exceptEventId)) {
    case 'NO_TIME':
      return noTime;
    case 'MAYBE_HAVE_TIME': {
      const message = appointmentsOn(period, plannedOnDaysOf(period, upcoming, exceptEventId).length);
      return { message, tone: 'warning', icon: 'kiv-invitation-maybe-have-time' };
    }
    case 'HAVE_TIME':
      return haveTime;
    case undefined:
      return undefined;
  }
}

function appointmentsOn(period: Period, count: number): string {
  if (!period.isSingleDay()) return $localize`:@@agenda_lib.own_day.several_days:You have something planned on these days`;
  return count === 1
    ? $localize`:@@agenda_lib.own_day.one_appointment:You have 1 appointment on this day`
    : $localize`:@@agenda_lib.own_day.appointments:You have ${count}:count: appointments on this day`;
}

const confirmed: EventStatusBadgeView = {
  message: $localize`:@@chat_lib.event-invitation-blurb.event_box.meeting_confirmed:Meeting confirmed`,
  tone: 'success',
  icon: 'kiv-check',
};

export const cancelled: EventStatusBadgeView = {
  message: $localize`:@@chat_lib.event-invitation-blurb.event_box.meeting_cancelled:Meeting cancelled`,
  tone: 'error',
  icon: 'kiv-close',
};

/** Of a meeting with an exhibitor that was deleted. Nobody is left to confirm it, or to come. */
export const withoutExhibitor: EventStatusBadgeView = {
  message: $localize`:@@agenda_lib.status_badge.no_exhibitor:This exhibitor no longer exists`,
  tone: 'error',
  icon: 'kiv-close',
};

const declined: EventStatusBadgeView = {
  message: $localize`:@@agenda_lib.detail.declined:You have declined`,
  tone: 'error',
  icon: 'kiv-close',
};

const waiting: EventStatusBadgeView = {
  message: $localize`:@@chat_lib.event-invitation-blurb.event_box.waiting_for_confirmation:Waiting for confirmation`,
  tone: 'warning',
};

const pastBadges: Readonly<Record<MeetingReply, EventStatusBadgeView>> = {
  [MeetingReply.YES]: { message: $localize`:@@agenda_lib.past.attended:You attended` },
  [MeetingReply.NO]: { message: $localize`:@@agenda_lib.past.not_attended:You did not attend` },
  [MeetingReply.MAYBE]: { message: $localize`:@@agenda_lib.past.maybe_attended:You might have attended` },
  [MeetingReply.NONE]: { message: $localize`:@@agenda_lib.past.not_replied:You did not reply` },
};

const noTime: EventStatusBadgeView = {
  message: $localize`:@@chat_lib.event-invitation-blurb.event_box.no_time:You do not seem to have time`,
  tone: 'error',
  icon: 'kiv-invitation-no-time',
};

const pleaseConfirm = $localize`:@@chat_lib.event-invitation-blurb.event_box.please_confirm_sec:+ Please confirm!`;

const haveTime: EventStatusBadgeView = {
  message: $localize`:@@chat_lib.event-invitation-blurb.event_box.you_seem_to_have_time:You seem to have time`,
  tone: 'success',
  icon: 'kiv-invitation-have-time',
  request: pleaseConfirm,
};
