import { inject, Injectable } from '@angular/core';
import { OrgEventId } from '@core/ids/org-ids';
import { makeProgressId } from '@core/ids/progress-id';
import { type Absence, absenceOf } from '@core/store/absence';
import { type Outcome, refusalText } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { EventState } from '@repositories/event/event-fields';
import { EventService } from '@repositories/event/event.service';
import { type FormatModel, FormatService } from '@repositories/format/format.service';
import { type LectureFormModel, LectureFormService } from '@repositories/lecture-form/lecture-form.service';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService, type LectureSource } from '@repositories/lecture/lecture.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { combineLatest, first, map, type Observable, of, scan, switchMap, takeLast } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import type { EventSource } from '../../frame/console-page';
import { changesOf, initialValue, type LectureFormValue } from './lecture-form-model';

export interface LectureFormParams {
  readonly orgId: string;
  /** Absent for a new session. */
  readonly eventId?: string;
}

export type LectureFormView =
  | { readonly absence: Absence }
  | {
      readonly absence?: undefined;
      readonly event: EventSource;
      readonly rooms: readonly RoomModel[];
      readonly formats: readonly FormatModel[];
      /** As it is stored; absent for a new session. */
      readonly lecture?: LectureSource;
      /** What speakers have changed, and no organiser has approved. */
      readonly edit?: LectureFormModel;
      readonly isCanceled: boolean;
      readonly isCancellable: boolean;
    };

const incomplete = $localize`:@@lecture_table_lib.lecture_form.incomplete:The session exists now, but not everything was saved. Please save again.`;

@Injectable()
export class LectureFormViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly rooms = inject(RoomService);
  private readonly formats = inject(FormatService);
  private readonly lectures = inject(EventLectureService);
  private readonly lectureForms = inject(LectureFormService);
  private readonly events = inject(EventService);
  private readonly progressId = makeProgressId();
  /** A new session that the backend has, though perhaps without all of its fields. */
  private created?: OrgEventId;

  readonly params = new WidgetParams<LectureFormParams>();

  readonly view: Observable<LectureFormView> = this.params.changes.pipe(
    switchMap(({ orgId, eventId }) => {
      const id = eventId ? OrgEventId.make(orgId, eventId) : undefined;
      return combineLatest([
        this.organizations.organizationSource(orgId, true),
        this.rooms.list(orgId, true),
        this.formats.list(orgId, true),
        id ? this.lectures.lectureSource(id, true) : of(undefined),
        id ? this.lectureForms.lectureFormModel(id, true) : of(undefined),
      ]).pipe(
        map(([event, rooms, formats, lecture, form]): LectureFormView => {
          if (!event?.isNormal()) return { absence: absenceOf(event) };
          if (id && !lecture?.isNormal()) return { absence: absenceOf(lecture) };
          const edit = form?.isNormal() && form.needsApproval && form.editor ? form : undefined;
          const isCanceled = lecture?.eventState === EventState.CANCELED;
          const isCancellable = !!lecture && !isCanceled && lecture.eventState !== EventState.PAST;
          return { event, rooms: rooms.array, formats: formats.array, lecture, edit, isCanceled, isCancellable };
        }),
        // When the session is deleted meanwhile, what was typed stays on the screen.
        scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
      );
    }),
  );

  /** Sends the changes; with `markAsApproved`, the speakers' edit counts as approved. */
  update(changes: LectureFields, markAsApproved: boolean): Observable<Outcome> {
    const { orgId, eventId } = this.params.value;
    const update = markAsApproved ? { ...changes, markAsApproved } : changes;
    if (!Object.keys(update).length) return of(undefined);
    return this.lectures.update(OrgEventId.make(orgId, eventId!), update).pipe(map((change) => refusalText(change, refusedChange)));
  }

  /** Creates the session with what it needs, and then adds the rest. When that fails, the next attempt completes the same session. */
  create(value: LectureFormValue): Observable<Outcome> {
    return this.createBasics(value).pipe(
      switchMap((created) => {
        if (!(created instanceof OrgEventId)) return of(refusalText(created, refusedChange));
        return this.lectures.lectureSource(created, true).pipe(
          first((lecture) => !!lecture),
          switchMap((lecture) =>
            lecture!.isNormal() ? this.lectures.update(created, changesOf(initialValue(lecture!), value)) : of(incomplete),
          ),
          map((change) => (typeof change === 'object' && change.status === 'ERROR' ? (change.message ?? incomplete) : change)),
        );
      }),
    );
  }

  retry(): void {
    const { orgId, eventId } = this.params.value;
    this.organizations.reload([orgId]);
    if (eventId) this.lectures.reload([OrgEventId.make(orgId, eventId)]);
  }

  cancel(): Observable<Outcome> {
    return this.events.cancel(this.params.value.eventId!);
  }

  remove(): Observable<Outcome> {
    return this.events.remove(this.params.value.eventId!);
  }

  private createBasics({ basic: { name, period, roomId } }: LectureFormValue) {
    if (this.created) return of(this.created);
    const { orgId } = this.params.value;
    const basics = { name: name.trim().toJson(), period: period!.toDateTimeRange().toJson(), roomId };
    return this.lectures.create({ orgId, progressId: this.progressId, eventType: 'EventType.LECTURE', ...basics }).pipe(
      takeLast(1),
      map((change) => (change.status === 'SUCCESS' ? (this.created = change.model.orgEventId) : change)),
    );
  }
}
