/*
 * Joins the lectures of an event with the records they refer to, and turns each lecture into a row
 * that works out its texts and flags on demand. `sessionRows` collects the lists and the records
 * by id, and hands them as one context to `sessionRow`, which indexes formats and rooms once for
 * all rows. A row never changes its context: when something new arrives, a new set of rows is
 * built. Many getters therefore have to tell "not there yet" from "there is none".
 */
import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { OrgProfileId } from '@core/ids/org-ids';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { TranslatedText } from '@core/locale/translated-text.api';
import { known } from '@core/store/absence';
import { StatusArray } from '@core/store/status-array';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import { lectureTypes } from '@features/programme/shared/lecture-type/lecture-type';
import { LectureCreationMode } from '@repositories/format/format.api';
import { type FormatModel, FormatService } from '@repositories/format/format.service';
import { type LectureFormModel, LectureFormService } from '@repositories/lecture-form/lecture-form.service';
import { EventLectureService, type LectureModel, type LectureSource } from '@repositories/lecture/lecture.service';
import { Course } from '@repositories/organization/course';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, concatMap, map, type Observable, shareReplay, skipWhile } from 'rxjs';
import type { EventSource } from '../../frame/console-page';
import { gathered, namesOf, recordsOf } from '../../table/row-records';

/** What the rows of the table look up. A record that is not there yet is left out of the texts. */
export interface SessionContext {
  readonly event: EventSource;
  readonly formats: readonly FormatModel[];
  /** Undefined until the list is complete. */
  readonly rooms: readonly RoomModel[] | undefined;
  /**
   * A lecture without an entry here has no form yet; `sessionRows` goes by that to tell whether
   * the approvals are known.
   */
  readonly forms: ReadonlyMap<OrgEventId, LectureFormModel>;
  readonly sources: ReadonlyMap<OrgEventId, LectureSource>;
  readonly people: ReadonlyMap<OrgProfileId, OrgProfileProjection>;
  readonly vendors: ReadonlyMap<OrgVendorId, VendorProjection>;
}

/** `clock` is that of the event, and `own` the user's language. */
export function sessionRow(context: SessionContext, clock: Clock, own: Locale): (lecture: LectureModel) => SessionRow {
  // Built once per call and shared by the rows, so pass the returned function to `map` instead of
  // calling `sessionRow` for each lecture.
  const formatsById = new Map(context.formats.map((it) => [it.extId, it]));
  // Stays undefined while the rooms do, so that `room` can tell an unfinished list from a missing
  // room.
  const roomsById = context.rooms && new Map(context.rooms.map((it) => [it.getId(), it]));
  const all = { ...context, clock, own, formatsById, roomsById };
  return (lecture) => new SessionRow(lecture, all);
}

interface Known extends SessionContext {
  readonly clock: Clock;
  readonly own: Locale;
  /**
   * The key may be undefined because a lecture need not have a format; looking that up needs no
   * check of its own.
   */
  readonly formatsById: ReadonlyMap<string | undefined, FormatModel>;
  readonly roomsById: ReadonlyMap<unknown, RoomModel> | undefined;
}

/** A tag or topic that the event no longer has. */
const notAvailable = $localize`:@@paged_select_lib.not_available:Not available`;

/** A session, with what the table says of it. There are thousands, so each looks up only what is asked for. */
export class SessionRow {
  /**
   * Nothing is computed or cached here: each getter looks its records up again whenever it is
   * read.
   */
  constructor(
    readonly lecture: LectureModel,
    private readonly known: Known,
  ) {}

  get clock() {
    return this.known.clock;
  }

  /** Whether it is known what speakers propose, and what depends on that: the approval, the files. */
  get hasForm(): boolean {
    return !!this.form;
  }

  /** Until they have been read, only the one in the user's language. */
  get names(): TranslatedText {
    return this.source?.nameSource ?? TranslatedText.makeSingle(this.known.own, this.lecture.name);
  }

  /**
   * Once the source is there, every language counts as known, even one without a translation.
   * Before that, only the user's own does, which is the one `names` can fill.
   */
  isNameKnown(locale: Locale): boolean {
    return this.hasSource || locale === this.known.own;
  }

  /**
   * Prefers the name in the list of formats, then the label kept by the event. An empty name falls
   * through to the label as well.
   */
  get format(): string {
    return this.formatModel?.name || this.known.event.formatLabels.get(this.lecture.orgFormat ?? '') || '';
  }

  /**
   * Being a speed date wins over whatever course the lecture has.
   */
  get type(): string {
    const { speedDate, course } = this.lecture;
    return lectureTypes[speedDate.isEnabled ? 'SPEED_DATE' : Course.toJson(course)].label;
  }

  /**
   * Keeps the order and number of the ids: with two topics of which the event has dropped one, the
   * result is one label and one "Not available".
   */
  get topics(): readonly string[] {
    return this.lecture.orgTopics.map((id) => this.known.event.topicLabels.get(id) || notAvailable);
  }

  get tags(): readonly string[] {
    return this.lecture.orgTags.map((id) => this.known.event.tagLabels.get(id) || notAvailable);
  }

  /**
   * Undefined only while a room is set and the list of rooms is incomplete. Empty if no room is
   * set, or if the complete list does not have it.
   */
  get room(): string | undefined {
    const [{ orgRoomId }, { roomsById }] = [this.lecture, this.known];
    return orgRoomId ? roomsById && (roomsById.get(orgRoomId)?.name ?? '') : '';
  }

  /**
   * The lecture's speaker ids lack the organization, which has to be added to match the keys under
   * which `sessionRows` requested the people.
   */
  get speakers(): readonly string[] | undefined {
    const { speakers, orgEventId } = this.lecture;
    return namesOf(OrgProfileId.addCommonOrgId(orgEventId.orgId, speakers), this.known.people, (it) => it.fullName);
  }

  get vendors(): readonly string[] | undefined {
    return namesOf(this.lecture.vendors, this.known.vendors, (it) => it.name);
  }

  /**
   * False until the form has arrived, even if the lecture is marked as published. After that,
   * either of the two marks is enough.
   */
  get isPublished(): boolean {
    return !!this.form && (this.form.isPublished || this.lecture.orgIsPublished);
  }

  get needsApproval(): boolean {
    return !!this.form?.needsApproval;
  }

  get isCancelled(): boolean {
    return this.lecture.eventState === 'EventState.CANCELED';
  }

  /** Participants have chosen one of the times that its format offers. */
  get isBooking(): boolean {
    return this.formatModel?.lectureCreationMode === LectureCreationMode.UNCONFERENCE;
  }

  /** Undefined if neither an exhibitor has booked the session nor one is to. */
  get isBookedByExhibitor(): boolean | undefined {
    // A booking counts whatever the format is. Only without one does the format decide between
    // false, still open for an exhibitor, and undefined.
    const { orgVendorId, orgFormat = '' } = this.lecture;
    if (orgVendorId) return true;
    return this.known.event.formatIsVendorSelfService.includes(orgFormat) ? false : undefined;
  }

  /** Undefined if the speakers are not asked for any. */
  get hasSlides(): boolean | undefined {
    // False means asked for but missing, so callers must not treat it like undefined. Files count
    // whether they are on the lecture or on its form.
    return this.form?.isDeckEnabled ? this.parts.some((it) => it?.hasAdminDeckOrFiles) : undefined;
  }

  /**
   * Unlike `hasSlides`, this does not depend on whether a deck was asked for; it is merely false
   * while there is no form.
   */
  get hasHandout(): boolean {
    return this.parts.some((it) => it?.hasAnyDeck);
  }

  /** Undefined if the speakers are not asked for any. */
  get hasRequirements(): boolean | undefined {
    // Both the form and the event must have requirements switched on. If the event has them off,
    // the result is undefined even for a form that asks.
    const isAsked = this.form?.isTechRequirementsEnabled && this.known.event.customFields.groups.hasTech;
    return isAsked ? this.parts.some((it) => it?.hasCustomData) : undefined;
  }

  get hasSource(): boolean {
    return !!this.source;
  }

  get isPublic(): boolean {
    return !!this.source?.orgIsPublic;
  }

  /**
   * Empty if there is no video, or none for the languages of the event.
   */
  get video(): string {
    const { primaryLocale, locales } = this.known.event;
    return this.lecture.video?.urlSource.forReader(primaryLocale, locales) ?? '';
  }

  private get form() {
    return this.known.forms.get(this.lecture.orgEventId);
  }

  private get source() {
    return known(this.known.sources.get(this.lecture.orgEventId));
  }

  private get formatModel() {
    return this.known.formatsById.get(this.lecture.orgFormat);
  }

  /**
   * Empty without a form, so that the checks above give false instead of judging by the lecture
   * alone. Either entry may be missing, hence the `?.` where they are used.
   */
  private get parts() {
    return this.form ? [this.lecture.partCollection, this.form.partCollection] : [];
  }
}

/** All sessions of an event, completed as what belongs to them arrives. Needs an injection context. */
export function sessionRows(orgId: string): Observable<StatusArray<SessionRow>> {
  const lectures = inject(EventLectureService);
  const forms = inject(LectureFormService);
  const people = inject(OrgProfileService);
  const vendors = inject(VendorService);
  const clocks = inject(ClockService);
  const { locale: own } = inject(LocaleService);

  // Used directly and by the four record lookups below, so it is shared to be requested once. With
  // `refCount` it ends when the last of them unsubscribes.
  const list = lectures.list(orgId, true).pipe(shareReplay({ bufferSize: 1, refCount: true }));
  const listed = list.pipe(map(({ array }) => array));

  // Emits only after each part has emitted once. An event that is missing or not normal is
  // dropped, which holds the rows back until a normal one comes. Rooms are passed on as undefined
  // until their list is complete, while formats are used as far as they have come.
  const context = combineLatest({
    event: inject(OrganizationService)
      .organizationSource(orgId, true)
      .pipe(concatMap((it) => (it?.isNormal() ? [it] : []))),
    formats: inject(FormatService)
      .list(orgId, true)
      .pipe(map(({ array }) => array)),
    rooms: inject(RoomService)
      .list(orgId, true)
      .pipe(map(({ array, status }) => (status === 'COMPLETE' ? array : undefined))),
    forms: recordsOf(
      listed,
      ({ orgEventId }) => [orgEventId],
      (ids) => forms.lectureFormMap(ids, true),
    ),
    sources: recordsOf(
      listed,
      ({ orgEventId }) => [orgEventId],
      (ids) => lectures.lectureSourceMap(ids, true),
    ),
    people: recordsOf(
      listed,
      ({ speakers }) => speakers.map((id) => OrgProfileId.make(orgId, id)),
      (ids) => people.orgProfileProjectionMap(ids, true),
    ),
    vendors: recordsOf(
      listed,
      (it) => it.vendors,
      (ids) => vendors.vendorProjectionMap(ids, true),
    ),
  });
  // An empty list is passed on only once loading is over, so "no sessions" is not reported too
  // early. `gathered` is told that all is in when the list has loaded and each lecture has a form,
  // since the order by approval depends on the forms; sources, people and vendors may come later.
  // `takeUntilDestroyed` stands before `shareReplay(1)`, which without `refCount` would otherwise
  // keep its source subscribed after the last reader has left.
  return combineLatest([list, context]).pipe(
    skipWhile(([{ array, isLoading }]) => isLoading && !array.length),
    gathered(([{ array, isLoading }, { forms }]) => !isLoading && array.every(({ orgEventId }) => forms.has(orgEventId))),
    map(([{ array, status }, found]) => {
      const rows = array.map(sessionRow(found, clocks.of(found.event), own));
      // One such form marks the whole result as an error, as its approval cannot be relied on. The
      // rows are still handed over with it.
      const isAnyUnknown = [...found.forms.values()].some((it) => it.isSpecialNetwork());
      return new StatusArray(rows, isAnyUnknown ? 'ERROR' : status);
    }),
    takeUntilDestroyed(inject(DestroyRef)),
    shareReplay(1),
  );
}
