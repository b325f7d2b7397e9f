import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { OrgProfileId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { StatusArray } from '@core/store/status-array';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import { isSameArray } from '@core/values/same-array';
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
import {
  combineLatest,
  concatMap,
  distinctUntilChanged,
  map,
  type Observable,
  shareReplay,
  skipWhile,
  startWith,
  switchMap,
  throttle,
  timer,
} from 'rxjs';
import type { EventSource } from '../../frame/console-page';

/** After a change, the table waits so long for further ones, in milliseconds: thousands of records may be on their way. */
const PAUSE = 1000;

/** What the rows of the table look up. A record that is not there yet is left out of the texts. */
export interface SessionContext {
  readonly event: EventSource;
  readonly formats: readonly FormatModel[];
  readonly rooms: readonly RoomModel[];
  readonly forms: ReadonlyMap<OrgEventId, LectureFormModel>;
  readonly sources: ReadonlyMap<OrgEventId, LectureSource>;
  readonly people: ReadonlyMap<OrgProfileId, OrgProfileProjection>;
  readonly vendors: ReadonlyMap<OrgVendorId, VendorProjection>;
}

/** A session, with what the table says of it. */
export type SessionRow = ReturnType<ReturnType<typeof sessionRow>>;

/** `clock` is that of the event. */
export function sessionRow({ event, formats, rooms, forms, sources, people, vendors }: SessionContext, clock: Clock) {
  const formatsById = new Map(formats.map((it) => [it.extId, it]));
  const roomsById = new Map(rooms.map((it) => [it.getId(), it]));
  const named = (labels: ReadonlyMap<string, string>, ids: readonly string[]) => ids.map((id) => labels.get(id) || id);

  return (lecture: LectureModel) => {
    const { orgEventId, speedDate, course, partCollection } = lecture;
    const [form, read] = [forms.get(orgEventId), sources.get(orgEventId)];
    const source = read?.isSpecialNetwork() ? undefined : read;
    const format = formatsById.get(lecture.orgFormat);
    const parts = [partCollection, form?.partCollection];
    return {
      lecture,
      /** Until it is read in all languages, the name in the user's own stands for the first. */
      nameIn: (locale: Locale) => source?.nameSource.getText(locale) ?? (locale === event.locales[0] ? lecture.name : ''),
      clock,
      format: format?.name || event.formatLabels.get(lecture.orgFormat ?? '') || '',
      type: lectureTypes[speedDate.isEnabled ? 'SPEED_DATE' : Course.toJson(course)].label,
      topics: named(event.topicLabels, lecture.orgTopics),
      tags: named(event.tagLabels, lecture.orgTags),
      room: (lecture.orgRoomId && roomsById.get(lecture.orgRoomId)?.name) || '',
      speakers: lecture.speakers.flatMap((id) => people.get(OrgProfileId.make(orgEventId.orgId, id))?.fullName || []),
      vendors: lecture.vendors.flatMap((id) => vendors.get(id)?.name || []),
      isPublished: !!form && (form.isPublished || lecture.orgIsPublished),
      needsApproval: !!form?.needsApproval,
      isCancelled: lecture.eventState === 'EventState.CANCELED',
      /** Participants have chosen one of the times that its format offers. */
      isBooking: format?.lectureCreationMode === LectureCreationMode.UNCONFERENCE,
      hasSlides: !!form && parts.some((it) => it?.hasAdminDeckOrFiles),
      hasHandout: !!form && parts.some((it) => it?.hasAnyDeck),
      hasRequirements: !!form && parts.some((it) => it?.hasCustomData),
      isPublic: !!source?.orgIsPublic,
      video: lecture.video?.urlSource.getText(event.locales[0] ?? Locale.EN_US) ?? '',
    };
  };
}

/**
 * All sessions of an event: first those that need approval, and otherwise by their start. They show once that is known of each, so that no
 * row moves away under a click, and are completed as the rest arrives. Needs an injection context.
 */
export function sessionRows(orgId: string): Observable<StatusArray<SessionRow>> {
  const lectures = inject(EventLectureService);
  const forms = inject(LectureFormService);
  const people = inject(OrgProfileService);
  const vendors = inject(VendorService);
  const clocks = inject(ClockService);

  const list = lectures.list(orgId, true).pipe(shareReplay({ bufferSize: 1, refCount: true }));
  /** The records that the sessions name. */
  const mapOf = <Id, M>(idsOf: (lecture: LectureModel) => readonly Id[], read: (ids: readonly Id[]) => Observable<ReadonlyMap<Id, M>>) =>
    list.pipe(
      map(({ array }) => [...new Set(array.flatMap(idsOf))]),
      distinctUntilChanged(isSameArray),
      switchMap(read),
      startWith<ReadonlyMap<Id, M>>(new Map()),
    );

  const context = combineLatest({
    event: inject(OrganizationService)
      .organizationSource(orgId, true)
      .pipe(concatMap((it) => (it?.isNormal() ? [it] : []))),
    formats: inject(FormatService)
      .list(orgId, true)
      .pipe(map(({ array }) => array)),
    rooms: inject(RoomService)
      .list(orgId, true)
      .pipe(map(({ array }) => array)),
    forms: mapOf(
      ({ orgEventId }) => [orgEventId],
      (ids) => forms.lectureFormMap(ids, true),
    ),
    sources: mapOf(
      ({ orgEventId }) => [orgEventId],
      (ids) => lectures.lectureSourceMap(ids, true),
    ),
    people: mapOf(
      ({ speakers }) => speakers.map((id) => OrgProfileId.make(orgId, id)),
      (ids) => people.orgProfileProjectionMap(ids, true),
    ),
    vendors: mapOf(
      (it) => it.vendors,
      (ids) => vendors.vendorProjectionMap(ids, true),
    ),
  });
  return combineLatest([list, context]).pipe(
    skipWhile(([{ array, status, isLoading }, found]) => {
      return status !== 'ERROR' && (isLoading || !array.every(({ orgEventId }) => found.forms.has(orgEventId)));
    }),
    throttle(() => timer(PAUSE), { leading: true, trailing: true }),
    map(([{ array, status }, found]) => {
      const rows = array.map(sessionRow(found, clocks.of(found.event)));
      rows.sort(
        (a, b) => Number(b.needsApproval) - Number(a.needsApproval) || a.lecture.period.start.getTime() - b.lecture.period.start.getTime(),
      );
      const isAnyUnknown = [...found.forms.values()].some((it) => it.isSpecialNetwork());
      return new StatusArray(rows, isAnyUnknown ? 'ERROR' : status);
    }),
    takeUntilDestroyed(inject(DestroyRef)),
    shareReplay(1),
  );
}
