import type { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import type { Clock } from '@core/time/clock';
import { type DayPart, timesOnDay } from '@core/time/day-parts';
import type { TimedPeriod } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import { EventState } from '@repositories/event/event-readers';
import { constrainedCourse } from '@repositories/lecture/read-lecture';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { Course } from '@repositories/organization/course';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { type ProgramData, type ProgramItem, sessionParts } from '@repositories/program/lecture-program-data.service';
import type { RoomModel } from '@repositories/room/room.service';
import type { LectureActionEvent } from '../participation/lecture-action-event';
import {
  type LectureEnrollmentView,
  type LectureEnrollmentViewOptions,
  makeLectureEnrollmentView,
  type ProgramContext,
} from '../participation/lecture-enrollment-view';
import type { SpeakerData } from '../speakers/speaker-items';

export type RoomClickEvent =
  | { readonly type: 'ROOM_CLICK'; readonly orgRoomId: OrgRoomId }
  | { readonly type: 'ROOM_MAP_CLICK'; readonly orgRoomId: OrgRoomId; readonly mapUrl: string };

/** The events that a card can emit. */
export type ProgramItemEvent =
  { readonly type: 'LECTURE_CLICK'; readonly orgEventId: OrgEventId; readonly isInFuture: boolean } | RoomClickEvent | LectureActionEvent;

export interface LectureFormatView {
  readonly label: string;
  readonly color?: string;
}

export interface LectureRoomView {
  readonly name: string;
  /** Absent if nobody knows where the room is. */
  readonly event?: RoomClickEvent;
}

export interface LectureCardView {
  readonly orgEventId: OrgEventId;
  readonly name: string;
  readonly format?: LectureFormatView;
  readonly room?: LectureRoomView;
  readonly period: TimedPeriod;
  /** That of the programme. */
  readonly clock: Clock;
  /** Counts as upcoming, which a session still does for a while after its end. */
  readonly isInFuture: boolean;
  readonly isCancelled: boolean;
  readonly course: Course;
  readonly speakerData: SpeakerData;
  readonly enrollment: LectureEnrollmentView;
}

/** A session as lists show it. */
export interface UpcomingProgramItemView extends LectureCardView {
  /** What is shown of a session that lasts several days. */
  readonly part: DayPart;
  /** The day of that part, for lists without day headings. */
  readonly date: string;
  readonly isLive: boolean;
  readonly isOver: boolean;
  /** How much of a live session is over, from 0 to 1. */
  readonly progress: number;
}

/** A session of a list or a table. Its view is created when it is first rendered: only about a dozen of thousands of sessions are. */
export class ProgramCard {
  private view?: UpcomingProgramItemView;

  constructor(
    readonly item: ProgramItem,
    private readonly data: ProgramData,
    /** Without it, a session of several days is shown as it is today. */
    readonly part?: DayPart,
  ) {}

  get card(): UpcomingProgramItemView {
    return (this.view ??= makeUpcomingProgramItemView(this.item, this.data, this.part));
  }
}

/** A cancelled session never counts as running. */
export function isRunning({ period, eventState }: LectureModel, { now }: ReferenceDate): boolean {
  return eventState !== EventState.CANCELED && period.contains(now);
}

/** Label and colour come from the event, as in the filter. The list of formats is the fallback. */
export function makeLectureFormatView({ lecture, format }: ProgramItem, org: OrganizationModel): LectureFormatView | undefined {
  const key = lecture.orgFormat ?? '';
  const label = org.formatLabels.get(key) || format?.name;
  return label ? { label, color: org.formatColors.get(key) ?? format?.color } : undefined;
}

export function makeLectureRoomView(room?: RoomModel): LectureRoomView | undefined {
  if (!room) return undefined;
  const { name, mapUrl, canBeFound } = room;
  const orgRoomId = room.getId();
  if (mapUrl) return { name, event: { type: 'ROOM_MAP_CLICK', orgRoomId, mapUrl } };
  return canBeFound ? { name, event: { type: 'ROOM_CLICK', orgRoomId } } : { name };
}

export function makeLectureCardView(item: ProgramItem, context: ProgramContext, options?: LectureEnrollmentViewOptions): LectureCardView {
  const { lecture, clock, isInFuture, room } = item;
  const { orgEventId, name, course, speakers, speakerRoles } = lecture;
  return {
    orgEventId,
    name,
    format: makeLectureFormatView(item, context.org),
    // Nobody has to come to the hall from which a session is streamed.
    room: course === Course.ONLINE && room?.canBeFound ? undefined : makeLectureRoomView(room),
    period: lecture.period,
    clock,
    isInFuture,
    isCancelled: lecture.eventState === EventState.CANCELED,
    course,
    speakerData: { orgId: orgEventId.orgId, speakers, speakerRoles },
    enrollment: makeLectureEnrollmentView(item, context, options),
  };
}

/** On the day that is shown. */
export function shownTimes({ clock, period, part }: UpcomingProgramItemView): string {
  return timesOnDay(period, part, clock);
}

export function makeUpcomingProgramItemView(item: ProgramItem, context: ProgramContext, shown?: DayPart): UpcomingProgramItemView {
  const { org, referenceDate } = context;
  const today = item.clock.dayOf(referenceDate.now);
  const parts = shown ? [shown] : sessionParts(item, today);
  const part = parts.find(({ day }) => !day.isEarlierThan(today)) ?? parts.at(-1)!;
  const card = makeLectureCardView(item, context, { hideICalButton: true, hideSurveyButton: true });
  const { period } = item.lecture;
  const isLive = isRunning(item.lecture, referenceDate) && (!part.dayOf || part.day.equals(today));
  const [start, end, now] = [period.start.getTime(), period.end.getTime(), referenceDate.now.getTime()];
  return {
    ...card,
    part,
    date: item.clock.shortDate(part.day, today),
    course: constrainedCourse(item.lecture, org.course),
    isLive,
    isOver: referenceDate.isPast(period.end),
    progress: isLive && end > start ? (now - start) / (end - start) : 0,
  };
}
