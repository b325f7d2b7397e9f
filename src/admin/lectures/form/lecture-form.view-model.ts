import { inject, Injectable } from '@angular/core';
import { RecordForm } from '@core/forms/record-form';
import { OrgEventId } from '@core/ids/org-ids';
import { makeProgressId } from '@core/ids/progress-id';
import { LectureLanguageLabelService } from '@core/locale/lecture-language-label.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { type Outcome, refusalText } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { EventState } from '@repositories/event/event-fields';
import { EventService } from '@repositories/event/event.service';
import { type FormatModel, FormatService } from '@repositories/format/format.service';
import { type LectureFormModel, LectureFormService } from '@repositories/lecture-form/lecture-form.service';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService, type LectureSource } from '@repositories/lecture/lecture.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { combineLatest, first, firstValueFrom, lastValueFrom, map, type Observable, of, scan, switchMap, tap } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import { lectureFields, type LectureRecord, newLecture, withProposal } from './lecture-fields';

export interface LectureFormParams {
  readonly orgId: string;
  /** Absent for a new session. */
  readonly eventId?: string;
}

export type LectureFormView =
  | { readonly absence: Absence }
  | (LectureRecord & {
      readonly absence?: undefined;
      readonly rooms: readonly RoomModel[];
      readonly formats: readonly FormatModel[];
      /** As it is stored; absent for a new session. */
      readonly stored?: LectureSource;
      /** What speakers have changed, and no organiser has approved. */
      readonly edit?: LectureFormModel;
      readonly isCanceled: boolean;
      readonly isCancellable: boolean;
    });

const incomplete = $localize`:@@lecture_table_lib.lecture_form.incomplete:The session exists now, but not everything was saved. Please save again.`;

@Injectable()
export class LectureFormViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly rooms = inject(RoomService);
  private readonly formats = inject(FormatService);
  private readonly lectures = inject(EventLectureService);
  private readonly lectureForms = inject(LectureFormService);
  private readonly events = inject(EventService);
  private readonly languageLabels = inject(LectureLanguageLabelService);
  private readonly languages = this.languageLabels.sorted().map((value) => ({ value, label: this.languageLabels.single(value) }));
  private readonly progressId = makeProgressId();
  /** A new session that the backend has, though perhaps without all of its fields. */
  private readonly created = new ViewState<{ readonly id?: OrgEventId }>({});

  readonly params = new WidgetParams<LectureFormParams>();
  readonly form = new RecordForm<LectureRecord, LectureFields, typeof lectureFields>(lectureFields);

  readonly view: Observable<LectureFormView> = combineLatest([this.params.changes, this.created]).pipe(
    switchMap(([{ orgId, eventId }]) => {
      const { id } = this;
      return combineLatest([
        this.organizations.organizationSource(orgId, true),
        this.rooms.list(orgId, true),
        this.formats.list(orgId, true),
        id ? this.lectures.lectureSource(id, true) : of(undefined),
        id ? this.lectureForms.lectureFormModel(id, true) : of(undefined),
      ]).pipe(
        map(([event, rooms, formats, stored, form]): LectureFormView => {
          if (!event?.isNormal()) return { absence: absenceOf(event) };
          if (id && !stored?.isNormal()) return { absence: absenceOf(stored) };
          // An edit that waits for approval must not be overlooked.
          if (eventId && (!form || form.isSpecialNetwork())) return { absence: absenceOf(form) };
          const edit = form?.isNormal() && form.needsApproval && form.editor ? form : undefined;
          const isCanceled = stored?.eventState === EventState.CANCELED;
          const isCancellable = !!stored && !isCanceled && stored.eventState !== EventState.PAST;
          const record = { event, lecture: stored ?? newLecture(event), languages: this.languages };
          return { ...record, rooms: rooms.array, formats: formats.array, stored, edit, isCanceled, isCancellable };
        }),
      );
    }),
    // When the session is deleted meanwhile, what was typed stays on the screen.
    scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
    tap((view) => {
      if (!view.absence) this.form.follow(view, view.edit && { ...view, lecture: withProposal(view.lecture, view.edit) });
    }),
  );

  private get id(): OrgEventId | undefined {
    const { orgId, eventId } = this.params.value;
    return eventId ? OrgEventId.make(orgId, eventId) : this.created.value.id;
  }

  /**
   * Makes the version that shows the official one. A new session is created with what it needs, and then gets the rest. When that fails, the
   * next attempt completes the same session.
   */
  async save(): Promise<Outcome> {
    const isNew = !this.id;
    if (isNew) {
      const refusal = await this.create();
      if (refusal) return refusal;
    }
    const update = this.form.save((changes) => {
      const isApproval = this.form.version === 'SUBMITTED';
      if (!isApproval && !Object.keys(changes).length) return of(undefined);
      return this.lectures.update(this.id!, { ...changes, ...(isApproval && { markAsApproved: true }) });
    });
    return refusalText(await lastValueFrom(update), isNew ? ({ message }) => message ?? incomplete : refusedChange);
  }

  retry(): void {
    this.organizations.reload([this.params.value.orgId]);
    if (!this.id) return;
    this.lectures.reload([this.id]);
    this.lectureForms.reload([this.id]);
  }

  cancel(): Observable<Outcome> {
    return this.events.cancel(this.params.value.eventId!);
  }

  remove(): Observable<Outcome> {
    return this.events.remove(this.params.value.eventId!);
  }

  private async create(): Promise<string | undefined> {
    const { name, period, roomId } = this.form.values;
    const { orgId } = this.params.value;
    const basics = { name: name.trim().toJson(), period: period!.toDateTimeRange().toJson(), roomId };
    const creation = this.lectures.create({ orgId, progressId: this.progressId, eventType: 'EventType.LECTURE', ...basics });
    const change = await lastValueFrom(creation);
    if (change.status !== 'SUCCESS') return refusalText(change, refusedChange);
    const id = change.model.orgEventId;
    this.form.settle({ name, period, roomId });
    this.created.update({ id });
    const stored = await firstValueFrom(this.lectures.lectureSource(id, true).pipe(first((lecture) => !!lecture)));
    return stored!.isNormal() ? undefined : incomplete;
  }
}
