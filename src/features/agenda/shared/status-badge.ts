import type { ChatModel } from '@repositories/chat/chat-model';
import { EventState } from '@repositories/event/event-fields';
import { Reply } from '@repositories/event/meeting-fields';
import { EventType } from '@repositories/organization/event-type';
import type { icons } from '@ui-kit/icons/icons';
import {
  type BusyTimes,
  haveOthersReplied,
  isBooth,
  isCancelledFor,
  isHost,
  isReplyAwaited,
  type Meeting,
  ReplyStatus,
  timeStatusOf,
} from './reply-status';

/** How a meeting stands for the user, in words. `kiv-event-lib-event-status-badge` shows it. */
export interface EventStatusBadgeView {
  readonly message: string;
  readonly tone: 'success' | 'warning' | 'error';
  readonly icon?: keyof typeof icons;
  /** What the user is asked to do. */
  readonly request?: string;
}

/** Undefined when there is nothing to say, or not yet. A vote on the time has a line of its own, by `replyStatus`. */
export function statusBadge(
  event: Meeting,
  chat: Pick<ChatModel, 'members'> | undefined,
  upcoming: BusyTimes,
  accountId: string | undefined,
): EventStatusBadgeView | undefined {
  const { eventId, eventType, eventState, rsvp, period } = event;
  if (!accountId || !chat || eventType === EventType.LECTURE) return undefined;
  if (isCancelledFor(event, chat, accountId)) return cancelled;
  if (!period) return undefined;

  if (isHost(event, accountId)) {
    if (isBooth(event)) return undefined;
    if (haveOthersReplied(event, chat, accountId, Reply.YES)) return confirmed;
    return eventState === EventState.PAST ? undefined : waiting;
  }
  const reply = rsvp.get(accountId);
  if (reply === Reply.YES) return confirmed;
  if (reply === Reply.NO) return cancelled;
  if (!isReplyAwaited(event, chat, accountId)) return undefined;
  const status = timeStatusOf(period, upcoming, eventId);
  return status && timeBadges[status];
}

const confirmed: EventStatusBadgeView = {
  message: $localize`:@@chat_lib.event-invitation-blurb.event_box.meeting_confirmed:Meeting confirmed`,
  tone: 'success',
  icon: 'kiv-check',
};

const cancelled: EventStatusBadgeView = {
  message: $localize`:@@chat_lib.event-invitation-blurb.event_box.meeting_cancelled:Meeting cancelled`,
  tone: 'error',
  icon: 'kiv-close',
};

const waiting: EventStatusBadgeView = {
  message: $localize`:@@chat_lib.event-invitation-blurb.event_box.waiting_for_confirmation:Waiting for confirmation`,
  tone: 'warning',
};

const timeBadges = {
  [ReplyStatus.NO_TIME]: {
    message: $localize`:@@chat_lib.event-invitation-blurb.event_box.no_time:You don't seem to have time`,
    tone: 'error',
    icon: 'kiv-invitation-no-time',
  },
  [ReplyStatus.MAYBE_HAVE_TIME]: {
    message: $localize`:@@chat_lib.event-invitation-blurb.event_box.maybe_have_time:You probably have time`,
    tone: 'success',
    icon: 'kiv-invitation-maybe-have-time',
  },
  [ReplyStatus.HAVE_TIME]: {
    message: $localize`:@@chat_lib.event-invitation-blurb.event_box.you_seem_to_have_time:You seem to have time`,
    tone: 'success',
    icon: 'kiv-invitation-have-time',
    request: $localize`:@@chat_lib.event-invitation-blurb.event_box.please_confirm_sec:+ Please confirm!`,
  },
} satisfies Record<string, EventStatusBadgeView>;
