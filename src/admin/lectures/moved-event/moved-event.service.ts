/*
 * Follows a change of an event's days through to its sessions. `follow` compares the days, stores
 * those that are lost and queues an offer; the offer works out a new period for each session
 * concerned, asks the user, runs the updates and finally counts what still lies on lost days.
 * Offers run one after another, because each starts from the `leftBehind` that the one before it
 * wrote. `report` joins the result of the run with that last count.
 */
import { inject, Injectable, signal } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { AccountStorageService } from '@core/session/account-storage.service';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day, type DayJson } from '@core/time/day.api';
import { movePeriod } from '@core/time/move-period';
import type { Period, TimedPeriod } from '@core/time/period.api';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { filter, firstValueFrom, map } from 'rxjs';
import { mailText } from '../../card/loss-of';
import { refusedChange } from '../../card/refused-change';
import { BulkChanges, type Report } from '../../table/bulk-changes';
import { DatedPartsService } from './dated-parts.service';
import { type NewDays, newDays, shiftsBetween } from './new-days';

type MovedEvent = Pick<OrganizationModel, 'orgId' | 'timezone'>;

/** Where a session belongs, while it still starts where it did. */
interface Move {
  /**
   * In milliseconds. If the session starts at another time by now, this entry no longer applies to
   * it.
   */
  readonly start: number;
  /**
   * Counted from where the session starts now, so it can add up several changes of the event.
   */
  readonly days: number;
  readonly period: TimedPeriod;
  readonly isOver: boolean;
}

/**
 * An event has got other days. Its sessions do not follow by themselves, and neither does anything else in it. What is still on a day that the
 * event no longer has, its organisers read on this device, for as long as there is any.
 */
@Injectable({ providedIn: 'root' })
export class MovedEventService extends BulkChanges<OrgEventId> {
  private readonly lectures = inject(EventLectureService);
  private readonly dated = inject(DatedPartsService);
  private readonly clocks = inject(ClockService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly account = inject(AccountStorageService);

  private readonly staying = signal<Report | undefined>(undefined);
  private orgId = '';
  /**
   * The end of the queue of offers. A new one is chained to it.
   */
  private last: Promise<void> = Promise.resolve();
  /** Those that were not moved before the user has stopped it, or given the event other days again. They are still that many days behind. */
  private leftBehind: ReadonlyMap<OrgEventId, Move> = new Map();

  constructor() {
    super('moved-event');
  }

  /** Offers to take the sessions along, and then says what is still on the old days. */
  follow({ orgId, timezone }: MovedEvent, before: readonly Period[], after: readonly Period[]): void {
    // The stored days must be read before they are overwritten below. Those that the event has
    // again drop out here.
    const days = newDays(before, after, timezone, this.leftDays(orgId));
    // Undefined shifts mean that the number of days has changed, so that goes on. This return
    // comes before anything is stored or stopped, so a run that is under way continues.
    if (days.shifts && ![...days.shifts.values()].some((it) => it)) return; // only its hours are other ones
    this.account.set(
      `Mivora-left-days-${orgId}`,
      days.left.map((day) => day.toJson()),
    );
    // A running move now has outdated goals. It is stopped only if it belongs to the same event
    // and each old day has a new one.
    if (days.shifts && orgId === this.orgId) this.stop();
    // A failed offer must not keep later ones from running, hence the catch before the next link.
    this.last = this.last.catch(() => undefined).then(() => this.offer(orgId, days, this.clocks.of({ timezone })));
  }

  /** Counts anew what is on days that the event no longer has. */
  async count(orgId: string): Promise<void> {
    const links = await this.dated.on(this.leftDays(orgId), orgId);
    this.staying.set({ orgId, text: $localize`:@@org_admin.moved_event.staying:Still on days that the event no longer has:`, links });
  }

  override report(orgId: string): Report | undefined {
    const [done, staying] = [super.report(orgId), this.staying()];
    // Without links there is nothing left to report, even though a count was made. An empty
    // `orgId` accepts the count of any event.
    if (!staying?.links?.length || (orgId && staying.orgId !== orgId)) return done;
    // The full stop is taken off first, so that the joined sentence has exactly one: "1 of 1" and
    // "1 of 1." both become "1 of 1. Still on days …".
    return { ...staying, text: done ? `${done.text.replace(/\.$/, '')}. ${staying.text}` : staying.text };
  }

  override closeReport(): void {
    super.closeReport();
    // Only the display is cleared. The stored days remain, and `count` can bring the report back.
    this.staying.set(undefined);
  }

  private leftDays(orgId: string): readonly Day[] {
    return (this.account.get<readonly DayJson[]>(`Mivora-left-days-${orgId}`) ?? []).map((it) => Day.fromJson(it));
  }

  private async offer(orgId: string, days: NewDays, clock: Clock): Promise<void> {
    this.orgId = orgId;
    this.closeReport();
    // This still needs the old `leftBehind`, so it has to come before the reset. `moveSessions`
    // fills it again.
    const moves = await this.movesTo(days, orgId, clock);
    this.leftBehind = new Map(); // whoever gives the event the same days once more is asked again
    if (moves.size) await this.moveSessions(moves);
    await this.count(orgId);
  }

  /**
   * Finds the sessions to move and where to. Empty if the list of sessions is incomplete, if the
   * old and new days cannot be paired, or if no session lies on a lost day that has a new date.
   */
  private async movesTo({ left, added, shifts }: NewDays, orgId: string, clock: Clock): Promise<ReadonlyMap<OrgEventId, Move>> {
    const { array: sessions, status } = await firstValueFrom(this.lectures.list(orgId, true).pipe(filter(({ isLoading }) => !isLoading)));
    const daysBehind = ({ orgEventId, period }: LectureModel) => {
      const move = this.leftBehind.get(orgEventId);
      // The remembered days count only while the session starts where it did then. Once it was
      // moved in some other way, it is behind by 0.
      return move?.start === period.start.getTime() ? move.days : 0;
    };
    // The day on which the session would be if all earlier moves had been finished: one that
    // starts on the 18th and is 7 days behind counts as on the 25th.
    const dayOf = (it: LectureModel) => Day.makeFutureDay(clock.dayOf(it.period.start), daysBehind(it)).key;
    const leftWith = (some: readonly LectureModel[]) => left.filter(({ key }) => some.some((it) => dayOf(it) === key));
    // A day that was put off before gets its new date.
    const goals = shifts ?? shiftsBetween(leftWith(sessions.filter(({ period }) => period.end > this.time.now)), added);
    // When 18 and 19 become 19 and 20, only the 18th is lost. If all sessions are on the 19th,
    // they still lie on a day of the event, and nothing is offered.
    if (status !== 'COMPLETE' || !goals || !leftWith(sessions).some(({ key }) => goals.has(key))) return new Map();
    return new Map(
      sessions.flatMap((lecture) => {
        const shift = goals.get(dayOf(lecture));
        // An event that moved by 7 days and then by 1 more gives 1 + 7 = 8 for a session that
        // never followed. If it goes back by 7 instead, -7 + 7 = 0 leaves the session alone.
        const days = shift === undefined ? 0 : shift + daysBehind(lecture);
        if (!days) return [];
        const { start, end } = lecture.period;
        const day = Day.makeFutureDay(clock.dayOf(start), days);
        // Day and minute are put together by the event's own clock. Adding multiples of 24 hours
        // would change the time of day when the clocks change in between.
        const period = movePeriod(lecture.period, { start: clock.instantAt(day, clock.minute(start)) }, clock);
        return [[lecture.orgEventId, { start: start.getTime(), days, period, isOver: end <= this.time.now }] as const];
      }),
    );
  }

  private async moveSessions(moves: ReadonlyMap<OrgEventId, Move>): Promise<void> {
    const text = $localize`:@@org_admin.moved_event.text:The event has new days, but participants still find its sessions on the old ones. Sessions to move: ${numberText(moves.size)}:count:. They keep their rooms and their times of day.`;
    // With 0 the paragraph about past sessions is filtered out of the question.
    const over = [...moves.values()].filter(({ isOver }) => isOver).length;
    const seats = $localize`:@@org_admin.moved_event.seats:People with a seat keep it. Some may have other plans on the new days.`;
    const past = $localize`:@@org_admin.moved_event.over:Already over: ${numberText(over)}:count:. They take their participants, check-ins and chats along. For a new edition, it is better to give this event its old days back and use a new event.`;
    const rest = await this.run([...moves.keys()], {
      question: {
        title: $localize`:@@org_admin.moved_event.title:Take the sessions along?`,
        text: [`${text} ${seats} ${mailText(true)}`, over && past].filter(Boolean).join('\n\n'),
        ok: $localize`:@@org_admin.moved_event.move:Move the sessions`,
        cancel: $localize`:@@org_admin.moved_event.leave:Leave them there`,
      },
      // The ids are the keys of `moves`, so there is an entry for each.
      change: (id) => this.lectures.update(id, { period: moves.get(id)!.period.toJson() }),
      done: (moved, count) => $localize`:@@org_admin.moved_event.done:Moved to the new days: ${moved}:moved: of ${count}:count:`,
      failed: (failed, count) => $localize`:@@org_admin.moved_event.failed:Not moved: ${failed}:failed: of ${count}:count:`,
      refused: refusedChange,
      unsure: (name) =>
        $localize`:@@org_admin.moved_event.unsure:We could not confirm whether “${name}:session:” was moved. Please check the schedule.`,
    });
    // What was not moved keeps its entry for the next offer. Without a `rest` the map becomes
    // empty.
    this.leftBehind = new Map(rest?.map((id) => [id, moves.get(id)!]));
  }

  protected namesOf(ids: readonly OrgEventId[]) {
    // Sessions that are not found or have no name are left out, so there can be fewer names than
    // ids.
    return this.lectures.lectureModelArray(ids, false).pipe(map((lectures) => lectures.flatMap((it) => it?.name || [])));
  }
}
