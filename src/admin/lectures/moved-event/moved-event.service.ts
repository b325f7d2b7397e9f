import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { Day } from '@core/time/day.api';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { instantIn, wallTime } from '@core/time/wall-time';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { addDays } from 'date-fns';
import { filter, firstValueFrom, map } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import { BulkChanges } from '../../table/bulk-changes';
import { newDays } from './new-days';

interface MovedEvent {
  readonly orgId: string;
  readonly timezone: string;
  /** Whether the user may move its sessions. */
  readonly isOrganiser: boolean;
}

/** An event has got other days. Its sessions do not follow by themselves. */
@Injectable({ providedIn: 'root' })
export class MovedEventService extends BulkChanges<OrgEventId> {
  private readonly lectures = inject(EventLectureService);
  private readonly dialogs = inject(ConfirmationDialogService);

  constructor() {
    super('moved-event');
  }

  /** Offers to take the sessions along, or says that they stay. */
  async follow({ orgId, timezone, isOrganiser }: MovedEvent, before: readonly Period[], after: readonly Period[]): Promise<void> {
    const { left, shifts } = newDays(before, after, timezone);
    if (!left.size) return;
    // Whoever corrects the new days at once finds the sessions still on their way to the wrong ones.
    if (this.progress()) await firstValueFrom(this.ended);
    const { array, status } = await firstValueFrom(this.lectures.list(orgId, true).pipe(filter(({ isLoading }) => !isLoading)));
    const dayOf = ({ period }: LectureModel) => Day.fromDate(period.start, timezone).key;
    if (status === 'COMPLETE' && !array.some((it) => left.has(dayOf(it)))) return;
    if (status !== 'COMPLETE' || !isOrganiser || !shifts) return this.sayThatTheyStay();

    const moves = new Map(
      array.flatMap((lecture) => {
        const days = shifts.get(dayOf(lecture));
        if (!days) return [];
        const start = addDays(wallTime(lecture.period.start, timezone), days);
        return [[lecture.orgEventId, TimedPeriod.fromStartDate(instantIn(timezone, start, start), lecture.period.duration)] as const];
      }),
    );
    await this.run([...moves.keys()], {
      question: {
        title: $localize`:@@org_admin.moved_event.title:Take the sessions along?`,
        text: $localize`:@@org_admin.moved_event.text:The event has new days, but participants still find its sessions on the old ones. Sessions to move: ${moves.size}:count:. They keep their rooms and their times of day.`,
        ok: $localize`:@@org_admin.moved_event.move:Move the sessions`,
        cancel: $localize`:@@org_admin.moved_event.leave:Leave them there`,
      },
      change: (id) => this.lectures.update(id, { period: moves.get(id)!.toJson() }),
      done: (moved, count) => $localize`:@@org_admin.moved_event.done:Moved to the new days: ${moved}:moved: of ${count}:count:`,
      failed: (failed, count) => $localize`:@@org_admin.moved_event.failed:Not moved: ${failed}:failed: of ${count}:count:`,
      refused: refusedChange,
      unsure: (name) =>
        $localize`:@@org_admin.moved_event.unsure:It is not certain whether “${name}:session:” was moved. Please check the schedule.`,
    });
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
