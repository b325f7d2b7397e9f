/*
 * Turns a drag, a key press or the choice of another day into a new period and room for a session,
 * and saves it once the organiser agrees. While a session is on the move, drag and step put a Move
 * into the state, with the time that was asked for and the nearest free slot; drop saves that
 * slot, and giveUp discards it. A move to another day skips the state and goes straight to the
 * shared save. The session boxes are snapshots, so save compares them with the store and with the
 * last change made here to notice what others have done meanwhile.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
import { inject, Injectable } from '@angular/core';
import { isSame } from '@core/forms/merge';
import type { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import type { Clock } from '@core/time/clock';
import type { Day } from '@core/time/day.api';
import { movePeriod } from '@core/time/move-period';
import { TimedPeriod } from '@core/time/period.api';
import { SECOND } from '@core/time/time-units';
import { ViewState } from '@core/view-model/view-state';
import type { GridView, Placeholder, SessionBox } from '@features/programme/shared/grid/grid-layout';
import { EventState } from '@repositories/event/event-readers';
import { inTheWay } from '@repositories/lecture/in-the-way';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { RoomService } from '@repositories/room/room.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { addMinutes, differenceInMinutes } from 'date-fns';
import { refusedChange } from '../../../card/refused-change';
import { SessionLossesService } from '../../session-losses.service';
import { othersDuring, samePeopleText } from '../same-people';
import { closestFreeSlot, QUARTER, toQuarter } from './free-slot';

/** The table on which a session is moved. */
export interface MoveContext {
  /**
   * The whole program, from which the sessions in the way and the clashes are found.
   */
  readonly data: ProgramData;
  /**
   * Gives the columns with their rooms, and the hours between which drag and step may place a
   * session.
   */
  readonly grid: GridView;
}

/**
 * The part of a session that a move can change, in the form in which it is saved.
 */
type SessionPlace = Pick<LectureFields, 'period' | 'roomId'>;

/** `null` for none. */
interface NewRoom {
  /**
   * Has to be told apart from an absent NewRoom: null takes the session out of its room, while no
   * NewRoom leaves the room out of the update.
   */
  readonly roomId: string | null;
}

/**
 * One state of a move in progress. Each drag or step makes a new object, and drop relies on that
 * identity to see whether the move has been replaced while it was saving.
 */
interface Move {
  readonly data: ProgramData;
  readonly session: SessionBox;
  /**
   * A whole index into the columns of the grid, unlike the column of a session box, which can lie
   * in between.
   */
  readonly column: number;
  /** The room of that column; undefined while the session stays in its own. */
  readonly room?: NewRoom;
  readonly roomName?: string;
  /** When the organiser wants it to start. */
  readonly wanted: Date;
  /** Where it would land; absent in a room without a free place. */
  readonly slot?: TimedPeriod;
  readonly placeholder?: Placeholder;
}

const noSlot = $localize`:@@org_admin.planning.no_slot:Nothing is free there on this day.`;

/** Finds a free place for a session that is moved, and takes it there. */
@Injectable()
export class SessionMover {
  private readonly lectures = inject(EventLectureService);
  private readonly deletion = inject(DeletionService);
  private readonly losses = inject(SessionLossesService);
  private readonly rooms = inject(RoomService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);
  private readonly announcer = inject(LiveAnnouncer);

  /**
   * Empty unless a session is being moved or its drop is still being saved.
   */
  readonly state = new ViewState<{ readonly move?: Move }>({});
  /** The last change of each session. Whoever moves it on before they are asked means only that one. */
  private readonly last = new Map<OrgEventId, SessionPlace>();

  /** Whoever drags it to another room only keeps its time, also one between the quarters. */
  drag({ data, grid }: MoveContext, session: SessionBox, column: number, row: number): void {
    const { start } = session.item.lecture.period;
    // A row is an hour. The position is held between the top and a quarter of an hour before the
    // bottom, so with 10 rows the latest start is at row 9.75.
    const top = addMinutes(grid.timeAxis.roundedFirst, Math.min(Math.max(row, 0), grid.rows.length - 0.25) * 60);
    // For a session at 14:05, a pointer at 14:10 is within half a quarter of the start and keeps
    // 14:05; one at 14:20 is not, and is rounded to 14:15.
    const wanted = Math.abs(differenceInMinutes(top, start)) < QUARTER / 2 ? start : toQuarter(top, Math.round);
    this.state.update({ move: moveTo({ data, grid }, session, Math.min(Math.max(column, 0), grid.columns.length - 1), wanted) });
  }

  /** To the next room, or to the next time that is free. */
  step({ data, grid }: MoveContext, session: SessionBox, rooms: number, times: number): void {
    const { period } = session.item.lecture;
    const { move: last } = this.state.value; // can be of another session, which is still being saved
    const isGoingOn = last?.session.trackBy === session.trackBy;
    // Repeated steps go on from the time wanted last, not from the slot that was found for it. The
    // first step of a session begins at its own place, with the fractional column rounded down to
    // an index.
    const before = isGoingOn ? last : { session, column: Math.floor(session.column), wanted: period.start, slot: period };
    const limits = limitsOf(grid);
    const roomOf = (column: number) => grid.columns[column]?.orgRoomId;
    let { column, wanted } = before;
    // A blocker spans all columns, so there is no room to step to.
    if (rooms && !session.isBlocker) {
      // Neighbouring columns can belong to the same room, and a step has to leave all of them.
      // With the columns Loft, none, none, a step left from the third passes the second and ends
      // at the Loft. A step right from the second finds no other room and returns to where it
      // began.
      while (grid.columns[column + rooms] && roomOf(column + rooms) === roomOf(before.column)) column += rooms;
      if (grid.columns[column + rooms]) column += rooms;
      else column = before.column;
    }
    let move = moveTo({ data, grid }, session, column, wanted);
    // A wanted time in an occupied stretch can lead back to the slot the session already has, so
    // the key would seem dead. For an hour-long session at 10:00 with its room taken from 11:00 to
    // 12:00, 10:15 still yields 10:00; the search goes on until the nearest slot is another one.
    while (times && (!move.slot || move.slot.start.getTime() === before.slot?.start.getTime())) {
      // Rounding against the direction stops at the next quarter instead of skipping it: from
      // 14:05, later gives 14:20 and then 14:15, earlier gives 13:50 and then 14:00.
      wanted = toQuarter(addMinutes(wanted, times * QUARTER), times > 0 ? Math.floor : Math.ceil);
      // Past the hours of the table the step is dropped, and the state stays as it was. This also
      // ends the loop on a day without a free place.
      if (wanted < limits.start || wanted >= limits.end) return;
      move = moveTo({ data, grid }, session, column, wanted);
    }
    this.state.update({ move });
    const { slot } = move;
    // The state changes without moving the focus, so the new place has to be spoken.
    void this.announcer.announce(
      `${session.isBlocker ? '' : (grid.columns[column]!.name ?? '')} ${slot ? data.clock.times(slot) : noSlot}`,
    );
  }

  /**
   * Clears the state alone; a save that has already begun carries on.
   */
  giveUp(): void {
    this.state.update({ move: undefined });
  }

  /**
   * The move stays in the state until the save has ended, so its placeholder can remain in view
   * during the question.
   */
  async drop(): Promise<void> {
    const { move } = this.state.value;
    if (!move) return;
    const { data, session, room, roomName, wanted, slot } = move;
    if (await this.save(session, slot, room, roomName)) {
      const text = this.movedText(session, slot!, wanted, roomName);
      const clash = clashText(data, session, slot!);
      // Elsewhere, it can be out of sight.
      if (clash || !isAt(slot!, wanted)) this.tell(text, clash);
      else void this.announcer.announce(text);
    }
    // Another session may have been picked up while this one was being saved; clearing the state
    // then would take that move away.
    if (this.state.value.move === move) this.giveUp();
  }

  /** To the same time and room on another day. */
  async toDay({ data }: MoveContext, session: SessionBox, day: Day): Promise<void> {
    this.giveUp();
    const { lecture, clock } = session.item;
    // Same minute of the day by the clock of the event, so 10:00 stays 10:00 even if the clocks
    // change between the two days.
    const wanted = clock.instantAt(day, clock.minute(lecture.period.start));
    // Worked out anew for the new start, as the same times of day can be an hour more or less
    // apart there.
    const { duration } = movePeriod(lecture.period, { start: wanted }, clock);
    const taken = takenBy(data, session, lecture.orgRoomId);
    // The whole day in the zone of the event, not just the hours of the table as in drag and step.
    const limits = TimedPeriod.fromDates(day.startDate(clock.timezone), day.endDate(clock.timezone));
    const slot = closestFreeSlot(wanted, duration, taken, limits);
    if (!(await this.save(session, slot))) return;
    this.tell(this.movedText(session, slot!, wanted), clashText(data, session, slot!));
  }

  private tell(text: string, clash: string): void {
    void (clash ? this.toasts.simple(`${text}. ${clash}`, 8 * SECOND) : this.toasts.simple(text));
  }

  /** With the reason, if it is not there at the time that was wanted. */
  private movedText({ item }: SessionBox, slot: TimedPeriod, wanted: Date, newRoom?: string): string {
    const place = placeText(item.clock, slot, newRoom);
    return isAt(slot, wanted)
      ? $localize`:@@org_admin.planning.moved:Moved “${item.lecture.name}:session:” to ${place}:time:`
      : $localize`:@@org_admin.planning.moved_elsewhere:Moved “${item.lecture.name}:session:” to ${place}:time:, because ${item.clock.time(wanted)}:wanted: is not free there`;
  }

  /** What this move would undo, as others have moved the session since it began; empty if nobody has. */
  private movedMeanwhile({ orgEventId, period, orgRoomId }: LectureModel, clock: Clock): string {
    const now = this.lectures.now(orgEventId);
    const before = { period: period.toJson(), roomId: orgRoomId?.roomId };
    // A session without a room has undefined here while a change that removes the room has null,
    // so both are brought to undefined before comparing.
    const isThere = (to: SessionPlace) => isSame(now?.period.toJson(), to.period) && now?.orgRoomId?.roomId === (to.roomId ?? undefined);
    // Silent if the session is no longer in the store, is still where the box shows it, or is
    // where the last change took it. That change holds just what differed, so it is laid over the
    // old place to get a full one.
    if (!now || isThere(before) || isThere({ ...before, ...this.last.get(orgEventId) })) return '';
    const room = now.orgRoomId && this.rooms.now(now.orgRoomId)?.name;
    return $localize`:@@org_admin.planning.moved_meanwhile:Meanwhile, it was moved to ${placeText(clock, now.period, room)}:time:.`;
  }

  /** Returns whether it is there now. Otherwise it stays where it was, and the organiser learns why. */
  private async save({ item: { lecture, clock } }: SessionBox, slot?: TimedPeriod, room?: NewRoom, roomName?: string): Promise<boolean> {
    if (!slot) {
      void this.toasts.simple(noSlot);
      return false;
    }
    // True for an earlier start as well; it means that the time differs at all.
    const isLater = slot.start.getTime() !== lecture.period.start.getTime();
    if (!isLater && !room) return false;
    // Holds only what changes, so a move to another room does not write the period again.
    const changes = { ...(isLater && { period: slot.toJson() }), ...room };
    const { orgEventId: id, name } = lecture;
    const undone = this.movedMeanwhile(lecture, clock);
    // Recorded before the first wait, so that a second press can replace it while the losses are
    // being counted.
    this.last.set(id, changes);
    const loss = [undone, await this.losses.ofChange(id, changes)].filter(Boolean).join(' ');
    // Compares the object, not its content: two presses with the same target still make two
    // changes, and just the later one goes on to the question.
    if (this.last.get(id) !== changes) return false;
    const question = $localize`:@@org_admin.planning.move:Move “${name}:session:” to ${placeText(clock, slot, roomName)}:time:?`;
    return (await this.deletion.maySave(loss, question)) && this.errors.follow(this.lectures.update(id, changes), refusedChange);
  }
}

function isAt({ start }: TimedPeriod, wanted: Date): boolean {
  return start.getTime() === wanted.getTime();
}

function placeText(clock: Clock, slot: TimedPeriod, newRoom?: string): string {
  return [clock.day(slot.start), clock.times(slot), newRoom].filter(Boolean).join(', ');
}

function moveTo({ data, grid }: MoveContext, session: SessionBox, column: number, wanted: Date): Move {
  const { orgRoomId, name } = grid.columns[column]!;
  // Compared with the room of the session's own column, so another column of the same room does
  // not count as a change of room.
  const isElsewhere = !session.isBlocker && orgRoomId !== grid.columns[Math.floor(session.column)]!.orgRoomId;
  const room = isElsewhere ? { roomId: orgRoomId?.roomId ?? null } : undefined;
  const taken = takenBy(data, session, orgRoomId);
  const { lecture, clock } = session.item;
  const { duration } = movePeriod(lecture.period, { start: wanted }, clock);
  // Undefined if the room has no free place within the hours of the table. The move then has no
  // placeholder, and dropping it says so.
  const slot = closestFreeSlot(wanted, duration, taken, limitsOf(grid));
  const placeholder = slot && placeholderAt(grid, session.isBlocker ? undefined : column, slot);
  return { data, session, column, room, roomName: room && name, wanted, slot, placeholder };
}

/**
 * The session itself is left out, or it could not be moved by less than its own length. Cancelled
 * sessions leave their place free.
 */
function takenBy({ program }: ProgramData, { item }: SessionBox, room?: OrgRoomId): readonly TimedPeriod[] {
  const others = program.array
    .map(({ lecture }) => lecture)
    .filter(({ orgEventId, eventState }) => orgEventId !== item.lecture.orgEventId && eventState !== EventState.CANCELED);
  return inTheWay(others, item.lecture, room).map(({ period }) => period);
}

/** The sessions that need some of the same people at that time, in words; empty if none does. */
function clashText({ program }: ProgramData, { item: { lecture } }: SessionBox, slot: TimedPeriod): string {
  // Takes the whole program, whatever the room, since people can be needed in two rooms at once.
  const sessions = program.array.map((it) => it.lecture);
  return samePeopleText(othersDuring(slot, sessions, lecture.orgEventId), lecture.speakers);
}

/** The hours that the table shows. */
function limitsOf({ timeAxis: { roundedFirst, roundedLast } }: GridView): TimedPeriod {
  return TimedPeriod.fromDates(roundedFirst, roundedLast);
}

function placeholderAt({ timeAxis, rows, columns }: GridView, column: number | undefined, period: TimedPeriod): Placeholder {
  const { position: row, length } = timeAxis.placeOf(period);
  // A blocker has no column of its own and covers the full width.
  const place = column === undefined ? { column: 0, width: columns.length } : { column, width: 1 };
  // Cut off at the bottom of the table: with 10 rows, a period of 3 hours from row 9 gets a height
  // of 1.
  return { itemType: 'PLACEHOLDER', trackBy: 'PLACEHOLDER', ...place, row, height: Math.min(length, rows.length - row), period };
}
