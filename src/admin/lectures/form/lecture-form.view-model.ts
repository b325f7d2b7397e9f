/*
 * Joins the event, its rooms, formats and sessions, the credit settings and the stored session
 * into one stream for the form of a session. Each usable view that passes through this stream is
 * also handed to the form versions, so the form has no source until somebody subscribes. Saving a
 * new session first creates it and records its id, which restarts the stream with the stored
 * session; what is left to change then goes out as an update. The warnings about time, room and
 * people are computed from the values being edited.
 */
import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NewRecord } from '@core/forms/new-record';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { LectureLanguageLabelService } from '@core/locale/lecture-language-label.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import { inWords, type Outcome } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { CreditConfigService } from '@repositories/credit/credit-config.service';
import { isPriced } from '@repositories/credit/credit-price';
import { EventState } from '@repositories/event/event-readers';
import { EventService } from '@repositories/event/event.service';
import { type FormatModel, FormatService } from '@repositories/format/format.service';
import { type LectureFormModel, LectureFormService } from '@repositories/lecture-form/lecture-form.service';
import { inTheWay } from '@repositories/lecture/in-the-way';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService, type LectureSource } from '@repositories/lecture/lecture.service';
import { type LectureContent, newLecture } from '@repositories/lecture/new-lecture';
import { constrainedCourse } from '@repositories/lecture/read-lecture';
import { Course } from '@repositories/organization/course';
import { outsideOf } from '@repositories/organization/event-days';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { combineLatest, first, firstValueFrom, lastValueFrom, map, type Observable, of, scan, switchMap, tap } from 'rxjs';
import { FormVersions } from '../../card/form-versions';
import { refusedForm } from '../../card/refused-change';
import { othersDuring, samePeopleText } from '../planning/same-people';
import { SessionLossesService } from '../session-losses.service';
import { firstPeriod, LAST_PERIODS } from './first-period';
import { lectureFields, type LectureRecord, unsavedLecture, withLectureProposal } from './lecture-fields';

export interface LectureFormParams {
  readonly orgId: string;
  /** Absent for a new session. */
  readonly eventId?: string;
  /** What is known of a new session. */
  readonly start?: (event: LectureRecord['event'], formats: readonly FormatModel[]) => Partial<LectureRecord['lecture']>;
}

export type LectureFormView =
  | { readonly absence: Absence }
  | (LectureRecord & {
      readonly absence?: undefined;
      readonly rooms: readonly RoomModel[];
      /**
       * False while the list of rooms is partial. A chosen room that is missing from a partial
       * list does not count as deleted.
       */
      readonly hasAllRooms: boolean;
      readonly formats: readonly FormatModel[];
      /** As it is stored; absent for a new session. */
      readonly stored?: LectureSource;
      /** What speakers have changed, and no organiser has approved. */
      readonly edit?: LectureFormModel;
      readonly isCanceled: boolean;
      readonly isCancellable: boolean;
    });

/** What speaks against the time, the room or the people that are chosen. */
export interface LectureClashes {
  readonly isOutside: boolean;
  /** The names of the sessions there at the same time. */
  readonly inRoom: string;
  /** A sentence. */
  readonly withPeople: string;
}

const incomplete = $localize`:@@lecture_table_lib.lecture_form.incomplete:The session exists now, but not everything was saved. Please save again.`;
const roomGone = $localize`:@@org_admin.lecture_form.room_gone:The room that you have chosen no longer exists. Please choose another one.`;

@Injectable()
export class LectureFormViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly rooms = inject(RoomService);
  private readonly formats = inject(FormatService);
  private readonly credits = inject(CreditConfigService);
  private readonly lectures = inject(EventLectureService);
  private readonly lectureForms = inject(LectureFormService);
  private readonly events = inject(EventService);
  private readonly deletion = inject(DeletionService);
  private readonly losses = inject(SessionLossesService);
  private readonly languageLabels = inject(LectureLanguageLabelService);
  private readonly clocks = inject(ClockService);
  private readonly languages = this.languageLabels.sorted().map((value) => ({ value, label: this.languageLabels.single(value) }));
  private readonly time = inject(CurrentTimeFacade);
  private readonly lastPeriods = inject(LAST_PERIODS);
  /** That of a new session. */
  private firstPeriod?: Period;
  /**
   * Kept for the life of the view model, so that a repeated attempt goes through the same record.
   * Creating reads the form's source and therefore needs a view to have arrived first.
   */
  private readonly lecture = new NewRecord({
    create: (content: LectureContent, progressId) => {
      const { event, lecture } = this.form.source!;
      return this.lectures.create(newLecture({ orgId: event.orgId, course: lecture.course }, progressId, content));
    },
    change: (made, changes) => this.lectures.update(made.orgEventId, changes),
  });
  /** A new session that the backend has, though perhaps without all of its fields. */
  private readonly created = new ViewState<{ readonly id?: OrgEventId }>({});

  readonly params = new WidgetParams<LectureFormParams>();
  readonly versions = new FormVersions<LectureRecord, LectureFields, typeof lectureFields>(lectureFields);
  readonly form = this.versions.official;
  private readonly refused = refusedForm(this.form);

  /**
   * Listens to created as well as to the parameters: once a new session has its id, the inner
   * stream starts again and loads what is stored.
   */
  readonly view: Observable<LectureFormView> = combineLatest([this.params.changes, this.created]).pipe(
    switchMap(([{ orgId, eventId, start }]) => {
      const { id } = this;
      // Nothing is emitted until each of these has a value, so a new session gets of(undefined) in
      // the last two places. The programme is taken once, because it only serves to propose a
      // period; clashes follow the sessions through their own subscription.
      return combineLatest([
        this.organizations.organizationSource(orgId, true),
        this.rooms.list(orgId, true),
        this.formats.list(orgId, true),
        this.lectures.held(orgId).pipe(first()),
        this.credits.creditConfigModel(orgId, true).pipe(map((config) => !!config?.isNormal() && isPriced(config.enrollment.price))),
        id ? this.lectures.lectureSource(id, true) : of(undefined),
        id ? this.lectureForms.lectureFormModel(id, true) : of(undefined),
      ]).pipe(
        map(([event, rooms, formats, programme, isCharged, stored, form]): LectureFormView => {
          if (!event?.isNormal()) return { absence: absenceOf(event) };
          if (id && !stored?.isNormal()) return { absence: absenceOf(stored) };
          // An edit that waits for approval must not be overlooked.
          if (eventId && (!form || form.isSpecialNetwork())) return { absence: absenceOf(form) };
          // A form without an editor, or one that needs no approval, is no proposal. For a session
          // just created here, a form that cannot be read means no edit, whereas for one opened by
          // its eventId it has already ended in an absence.
          const edit = form?.isNormal() && form.needsApproval && form.editor ? form : undefined;
          // Worked out once and then kept. Otherwise a later emission could propose another
          // period, since the clock moves on and create() changes the last period.
          this.firstPeriod ??= firstPeriod(event, programme, this.lastPeriods.get(orgId), this.time.now);
          const isCanceled = stored?.eventState === EventState.CANCELED;
          const isCancellable = !!stored && !isCanceled && stored.eventState !== EventState.PAST;
          // What is stored wins. For a new session the later spreads win, so start() can replace
          // the proposed period as well as the defaults.
          const record = {
            event,
            clock: this.clocks.of(event),
            lecture: stored ?? { ...unsavedLecture(event), period: this.firstPeriod, ...start?.(event, formats.array) },
            languages: this.languages,
            isCharged,
            hasStreams: rooms.array.some(({ video, orgLivestreamId }) => video || orgLivestreamId),
          };
          return {
            ...record,
            rooms: rooms.array,
            hasAllRooms: rooms.status === 'COMPLETE',
            formats: formats.array,
            stored,
            edit,
            isCanceled,
            isCancellable,
          };
        }),
      );
    }),
    // When the session is deleted meanwhile, what was typed stays on the screen.
    scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
    tap((view) => {
      // An absence gets this far only if no usable view came before it, as the scan above repeats
      // the last usable one. That also bridges the moment after a creation in which the stored
      // session is not loaded yet.
      if (view.absence) return;
      const { edit, lecture } = view;
      const proposal = edit && { record: { ...view, lecture: withLectureProposal(lecture, edit) }, editor: edit.editor, time: edit.mtime };
      this.versions.follow(view, proposal);
    }),
  );

  private readonly sessions = toSignal(this.params.select('orgId').pipe(switchMap((orgId) => this.lectures.held(orgId))), {
    initialValue: [],
  });
  /**
   * With requireSync, toSignal throws unless edits emits at once on subscription.
   */
  private readonly values = toSignal(this.versions.edits, { requireSync: true });
  /**
   * Compares the edited values with the sessions held at the same time, leaving out this session
   * by its id. Without a source or a period, and for a canceled session, it reports no clash. Only
   * the start of the period decides whether it is outside the event.
   */
  readonly clashes = computed((): LectureClashes => {
    const { period, roomId, isBlocker, speakers, moderators } = this.values();
    const { event, lecture } = this.form.source ?? {};
    if (!event || !period || lecture?.eventState === EventState.CANCELED) return { isOutside: false, inRoom: '', withPeople: '' };
    const others = othersDuring(period.toTimed(), this.sessions(), this.id);
    const inRoom = inTheWay(others, { orgIsBlocker: isBlocker }, roomId ? OrgRoomId.make(event.orgId, roomId) : undefined);
    return {
      isOutside: outsideOf(event)(period.start),
      inRoom: inRoom.map(({ name }) => name).join(', '),
      withPeople: samePeopleText(others, [...speakers, ...moderators]),
    };
  });

  /**
   * Stays undefined for a new session until create() has recorded the id that the backend gave.
   */
  get id(): OrgEventId | undefined {
    const { orgId, eventId } = this.params.value;
    return eventId ? OrgEventId.make(orgId, eventId) : this.created.value.id;
  }

  /**
   * Makes the version that shows the official one. A new session is created, and then published if it should be. When that fails, the next
   * attempt completes the same session.
   */
  async save(): Promise<Outcome> {
    if (this.isRoomGone) return roomGone;
    // Must be read before create(), which sets the id. It still decides below how a failure is
    // worded.
    const isNew = !this.id;
    if (isNew) {
      const refusal = await this.create();
      if (refusal) return refusal;
    }
    const update = this.versions.save((changes, isApproval) => {
      // A session created unpublished with nothing else to change ends here without a second
      // request. An approval is sent even without changes, because its mark is the point.
      if (!isApproval && !Object.keys(changes).length) return of(undefined);
      return this.deletion.saveIfAgreed(
        () => this.describeLosses(changes),
        () => this.lectures.update(this.id!, { ...changes, ...(isApproval && { markAsApproved: true }) }),
        () => this.versions.isOvertaken,
      );
    });
    // After a creation in this call, a failure without a message of its own has to say that the
    // session exists already. On the next attempt isNew is false and the usual wording applies.
    return inWords(await lastValueFrom(update), isNew ? ({ message }) => message ?? incomplete : this.refused);
  }

  private async describeLosses(changes: LectureFields): Promise<string> {
    const approval = this.versions.lossByApproval();
    // Either text can be missing; the filter then also avoids a stray blank line between them.
    return [await this.losses.ofChange(this.id!, changes), approval].filter(Boolean).join('\n\n');
  }

  /** A format says which tags its sessions have, and how people take part in new ones. */
  takeDefaults({ lectureCreateConfig: config }: FormatModel): void {
    const { tags, type } = this.form.group.controls;
    // A format without tags leaves the chosen ones alone.
    if (config.tags.length) tags.setValue(new Set(config.tags));
    // An event that is HYBRID lets a format's ON_PREMISE stand, while an ONLINE event yields
    // ONLINE.
    if (!this.id) type.setValue(Course.toJson(constrainedCourse(config, this.form.source!.event.course)));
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

  /**
   * Sends the same mark as an approval in save(), but none of the proposed fields.
   */
  reject(): Observable<Outcome> {
    return this.lectures.update(this.id!, { markAsApproved: true });
  }

  /** Somebody else has deleted the room that was chosen. */
  private get isRoomGone(): boolean {
    const { source, stored, values } = this.form;
    // A room that was already stored does not block saving, even if it is gone by now; only a
    // newly chosen one is checked.
    if (!values.roomId || values.roomId === stored.roomId || !source?.hasAllRooms) return false;
    return !source.rooms!.some((it) => it.getId().roomId === values.roomId);
  }

  private async create(): Promise<Outcome> {
    // Taken before the request, so that the steps after it work with what was sent and not with
    // what is typed meanwhile.
    const sent = this.form.values;
    const change = await lastValueFrom(this.lecture.save(contentOf(this.form.all())));
    if (change.status !== 'SUCCESS') return inWords(change, this.refused);
    const id = change.model.orgEventId;
    this.lastPeriods.set(id.orgId, sent.period!);
    // The creation went out without isPublished, so the form must count it as false. If the user
    // has set it to true, it remains a change, and the update in save() publishes the session.
    this.form.settle({ ...sent, isPublished: false });
    this.created.update({ id });
    // Waits for the stored session before save() goes on to the update. If it cannot be read, the
    // id is already recorded, so the next save updates this session and does not create another.
    const stored = await firstValueFrom(this.lectures.lectureSource(id, true).pipe(first((lecture) => !!lecture)));
    return stored!.isNormal() ? undefined : incomplete;
  }
}

/** A session is published when it is complete. */
function contentOf({ isPublished: _, ...content }: LectureFields): LectureContent {
  return content as LectureContent;
}
