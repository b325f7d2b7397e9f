import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { ClockService } from '@core/time/clock.service';
import { Day } from '@core/time/day.api';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { filter, firstValueFrom, map } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import { BulkChanges } from '../../table/bulk-changes';
import { type NewDays, newDays } from './new-days';

interface MovedEvent {
  readonly orgId: string;
  readonly timezone: string;
  /** Whether the user may move its sessions. */
  readonly isOrganiser: boolean;
}

/** Where a session belongs, while it still starts where it did. */
interface Move {
  readonly start: number;
  readonly days: number;
  readonly period: TimedPeriod;
}

/** An event has got other days. Its sessions do not follow by themselves. */
@Injectable({ providedIn: 'root' })
export class MovedEventService extends BulkChanges<OrgEventId> {
  private readonly lectures = inject(EventLectureService);
  private readonly clocks = inject(ClockService);
  private readonly dialogs = inject(ConfirmationDialogService);

  private orgId = '';
  private last: Promise<void> = Promise.resolve();
  /** Those that were not moved before the user has stopped it, or given the event other days again. */
  private late: ReadonlyMap<OrgEventId, Move> = new Map();

  constructor() {
    super('moved-event');
  }

  /** Offers to take the sessions along, or says that they stay. */
  follow(event: MovedEvent, before: readonly Period[], after: readonly Period[]): void {
    const days = newDays(before, after, event.timezone);
    if (!days.left.size) return;
    if (days.shifts && event.orgId === this.orgId) this.stop();
    this.last = this.last.catch(() => undefined).then(() => this.offer(event, days));
  }

  private async offer({ orgId, timezone, isOrganiser }: MovedEvent, { left, shifts }: NewDays): Promise<void> {
    const clock = this.clocks.of({ timezone });
    this.orgId = orgId;
    this.closeReport();
    const { array, status } = await firstValueFrom(this.lectures.list(orgId, true).pipe(filter(({ isLoading }) => !isLoading)));
    const lateness = ({ orgEventId, period }: LectureModel) => {
      const move = this.late.get(orgEventId);
      return move?.start === period.start.getTime() ? move.days : 0;
    };
    const dayOf = (it: LectureModel) => Day.makeFutureDay(clock.dayOf(it.period.start), lateness(it)).key;
    if (status === 'COMPLETE' && !array.some((it) => left.has(dayOf(it)))) return;
    if (status !== 'COMPLETE' || !isOrganiser || !shifts) return this.sayThatTheyStay();

    const moves = new Map(
      array.flatMap((lecture) => {
        const shift = shifts.get(dayOf(lecture));
        const days = shift === undefined ? 0 : shift + lateness(lecture);
        if (!days) return [];
        const { start, duration } = lecture.period;
        const day = Day.makeFutureDay(clock.dayOf(start), days);
        const period = TimedPeriod.fromStartDate(clock.instantAt(day, clock.minute(start)), duration);
        return [[lecture.orgEventId, { start: start.getTime(), days, period }] as const];
      }),
    );
    const rest = await this.run([...moves.keys()], {
      question: {
        title: $localize`:@@org_admin.moved_event.title:Take the sessions along?`,
        text: $localize`:@@org_admin.moved_event.text:The event has new days, but participants still find its sessions on the old ones. Sessions to move: ${numberText(moves.size)}:count:. They keep their rooms and their times of day.`,
        ok: $localize`:@@org_admin.moved_event.move:Move the sessions`,
        cancel: $localize`:@@org_admin.moved_event.leave:Leave them there`,
      },
      change: (id) => this.lectures.update(id, { period: moves.get(id)!.period.toJson() }),
      done: (moved, count) => $localize`:@@org_admin.moved_event.done:Moved to the new days: ${moved}:moved: of ${count}:count:`,
      failed: (failed, count) => $localize`:@@org_admin.moved_event.failed:Not moved: ${failed}:failed: of ${count}:count:`,
      refused: refusedChange,
      unsure: (name) =>
        $localize`:@@org_admin.moved_event.unsure:We could not confirm whether “${name}:session:” was moved. Please check the schedule.`,
    });
    this.late = new Map(rest?.map((id) => [id, moves.get(id)!]));
  }

  protected namesOf(ids: readonly OrgEventId[]) {
    return this.lectures.lectureModelArray(ids, false).pipe(map((lectures) => lectures.flatMap((it) => it?.name || [])));
  }

  private sayThatTheyStay(): void {
    void this.dialogs.open({
      title: $localize`:@@org_admin.moved_event.stay:The sessions stay on their days`,
      text: $localize`:@@org_admin.moved_event.stay_text:Participants still find them there, also on days that the event no longer has. Organisers can move them under “Schedule”, “Table”.`,
      hideCancel: true,
    });
  }
}
