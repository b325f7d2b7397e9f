import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { movePeriod } from '@core/time/move-period';
import type { Period, TimedPeriod } from '@core/time/period.api';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { filter, firstValueFrom, map } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import { BulkChanges } from '../../table/bulk-changes';
import { type DatedPart, DatedPartsService } from './dated-parts.service';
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
  readonly isOver: boolean;
}

/** An event has got other days. Its sessions do not follow by themselves. */
@Injectable({ providedIn: 'root' })
export class MovedEventService extends BulkChanges<OrgEventId> {
  private readonly lectures = inject(EventLectureService);
  private readonly dated = inject(DatedPartsService);
  private readonly clocks = inject(ClockService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly dialogs = inject(ConfirmationDialogService);

  private orgId = '';
  private last: Promise<void> = Promise.resolve();
  /** Those that were not moved before the user has stopped it, or given the event other days again. They are still that many days behind. */
  private leftBehind: ReadonlyMap<OrgEventId, Move> = new Map();

  constructor() {
    super('moved-event');
  }

  /** Offers to take the sessions along, and says what else keeps its dates. */
  follow(event: MovedEvent, before: readonly Period[], after: readonly Period[]): void {
    const days = newDays(before, after, event.timezone);
    if (!days.left.size) return;
    if (days.shifts && event.orgId === this.orgId) this.stop();
    this.last = this.last.catch(() => undefined).then(() => this.offer(event, days));
  }

  private async offer({ orgId, timezone, isOrganiser }: MovedEvent, days: NewDays): Promise<void> {
    this.orgId = orgId;
    this.closeReport();
    if (!isOrganiser) {
      return this.sayWhatStays(
        $localize`:@@org_admin.moved_event.others_text:Sessions, ticket sales and other dates stay as they are. The event's organisers can change them.`,
      );
    }
    const moves = await this.movesTo(days, orgId, this.clocks.of({ timezone }));
    let staying = await this.dated.notOn(days.all, orgId);
    if (moves.size) {
      await this.moveSessions(moves, listed(staying.filter(({ page }) => page !== 'LECTURES_LIST')));
      staying = await this.dated.notOn(days.all, orgId);
    } else if (staying.length) this.sayWhatStays(listed(staying));
    if (staying.length) this.say({ orgId, text: [this.report(orgId)?.text, notTaken].filter(Boolean).join('. '), links: staying });
  }

  private async movesTo({ left, shifts }: NewDays, orgId: string, clock: Clock): Promise<ReadonlyMap<OrgEventId, Move>> {
    const { array, status } = await firstValueFrom(this.lectures.list(orgId, true).pipe(filter(({ isLoading }) => !isLoading)));
    const daysBehind = ({ orgEventId, period }: LectureModel) => {
      const move = this.leftBehind.get(orgEventId);
      return move?.start === period.start.getTime() ? move.days : 0;
    };
    const dayOf = (it: LectureModel) => Day.makeFutureDay(clock.dayOf(it.period.start), daysBehind(it)).key;
    if (status !== 'COMPLETE' || !shifts || !array.some((it) => left.has(dayOf(it)))) return new Map();
    return new Map(
      array.flatMap((lecture) => {
        const shift = shifts.get(dayOf(lecture));
        const days = shift === undefined ? 0 : shift + daysBehind(lecture);
        if (!days) return [];
        const { start, end } = lecture.period;
        const day = Day.makeFutureDay(clock.dayOf(start), days);
        const period = movePeriod(lecture.period, { start: clock.instantAt(day, clock.minute(start)) }, clock);
        return [[lecture.orgEventId, { start: start.getTime(), days, period, isOver: end <= this.time.now }] as const];
      }),
    );
  }

  /** `staying` names what is not taken along. */
  private async moveSessions(moves: ReadonlyMap<OrgEventId, Move>, staying: string): Promise<void> {
    const text = $localize`:@@org_admin.moved_event.text:The event has new days, but participants still find its sessions on the old ones. Sessions to move: ${numberText(moves.size)}:count:. They keep their rooms and their times of day.`;
    const over = [...moves.values()].filter(({ isOver }) => isOver).length;
    const seats = $localize`:@@org_admin.moved_event.seats:People with a seat keep it. Some may have other plans on the new days.`;
    const past = $localize`:@@org_admin.moved_event.over:Already over: ${numberText(over)}:count:. They take their participants, check-ins and chats along. For a new edition, it is better to give this event its old days back and use a new event.`;
    const rest = await this.run([...moves.keys()], {
      question: {
        title: $localize`:@@org_admin.moved_event.title:Take the sessions along?`,
        text: [`${text} ${seats}`, over && past, staying].filter(Boolean).join('\n\n'),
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
    this.leftBehind = new Map(rest?.map((id) => [id, moves.get(id)!]));
  }

  protected namesOf(ids: readonly OrgEventId[]) {
    return this.lectures.lectureModelArray(ids, false).pipe(map((lectures) => lectures.flatMap((it) => it?.name || [])));
  }

  private sayWhatStays(text: string): void {
    void this.dialogs.open({
      title: $localize`:@@org_admin.moved_event.stay:The dates inside the event stay`,
      text,
      hideCancel: true,
    });
  }
}

const notTaken = $localize`:@@org_admin.moved_event.not_taken:Not taken along:`;

function listed(parts: readonly DatedPart[]): string {
  return parts.length ? `${notTaken} ${parts.map(({ label }) => label).join(', ')}.` : '';
}
