/*
 * Supplies the choices for the form of a new session and saves the result in two steps. The params
 * come first: the view loads the organisation, formats and rooms for their `orgId`, while the
 * initial period and the creation read their current value. `save` creates the session from its
 * name, period and room, then updates it with all fields. The id from the first step stays on the
 * instance, so that another attempt goes straight to the update.
 */
import { inject, Injectable } from '@angular/core';
import { OrgEventId, type OrgRoomId } from '@core/ids/org-ids';
import { makeProgressId } from '@core/ids/progress-id';
import { LocaleService } from '@core/locale/locale.service';
import type { Locale } from '@core/locale/locale.api';
import type { TranslatedText, TranslatedTextJson } from '@core/locale/translated-text.api';
import type { DateTimeRangeJson } from '@core/time/date-time-range.api';
import { type Period, PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { instantIn } from '@core/time/wall-time';
import type { Outcome } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { FormatService } from '@repositories/format/format.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { Course } from '@repositories/organization/course';
import { OrganizationService } from '@repositories/organization/organization.service';
import { RoomService } from '@repositories/room/room.service';
import { combineLatest, filter, map, type Observable, of, switchMap, takeLast, tap } from 'rxjs';
import { type LectureTypeOption, lectureTypeFields, lectureTypesOf } from '../../lecture-type/lecture-type';

export interface NewSessionParams {
  readonly orgId: string;
  /**
   * Without it, the form starts with no room chosen.
   */
  readonly orgRoomId?: OrgRoomId;
  /** As the clocks in `timezone` show it. */
  readonly localized: TimedPeriod;
  readonly timezone: string;
}

export interface NewSessionView {
  readonly locales: readonly Locale[];
  /**
   * Holds only formats that have an external id, as that is what gets saved.
   */
  readonly formats: readonly { readonly extId: string; readonly name: string; readonly color?: string }[];
  readonly types: readonly LectureTypeOption[];
  readonly usualType: LectureTypeOption;
  readonly rooms: readonly { readonly roomId: string; readonly name: string }[];
  readonly timezone: string;
  /** When a session can be. */
  readonly limits: Period;
}

export interface NewSession {
  readonly name: TranslatedText;
  readonly isPublished: boolean;
  /** The external id, or empty. */
  readonly format: string;
  readonly type: LectureTypeOption;
  /** Of a speed date, in minutes. */
  readonly speedDateDuration: number;
  /**
   * Empty for no room.
   */
  readonly roomId: string;
  readonly period: Period;
}

/**
 * Shown when the update fails without a message of its own.
 */
const incomplete = $localize`:@@lecture_table_lib.lecture_form.incomplete:The session exists now, but not everything was saved. Please save again.`;

/**
 * Not provided in root: the progress id and the created session belong to one form, and a shared
 * instance would make the next form change the previous session.
 */
@Injectable()
export class NewSessionViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly formats = inject(FormatService);
  private readonly rooms = inject(RoomService);
  private readonly lectures = inject(EventLectureService);
  private readonly routes = inject(ProgramLibRouteService);
  readonly userLocale = inject(LocaleService).locale;
  /**
   * Made once per instance, so a creation that is tried again after a failure carries the same id.
   */
  private readonly progressId = makeProgressId();
  /** Set once the backend has the session, though perhaps not all of its fields. */
  private created?: OrgEventId;

  readonly params = new WidgetParams<NewSessionParams>();

  /**
   * There is no view until all three sources have emitted, and none while the organisation is
   * missing or not normal. Later emissions of any of them build a new view, and new params drop
   * the subscriptions for the old ones.
   */
  readonly view: Observable<NewSessionView> = this.params.changes.pipe(
    switchMap(({ orgId }) =>
      combineLatest([
        this.organizations.organizationModel(orgId, true).pipe(filter((org) => !!org?.isNormal())),
        this.formats.list(orgId, true),
        this.rooms.list(orgId, true),
      ]),
    ),
    map(([org, formats, rooms]) => {
      const { timezone } = this.params.value;
      // The limits include the proposed period, so that the form does not start with a value
      // outside them. If the event runs from 9:00 to 17:00 and the place chosen is 18:00 to 19:00,
      // they reach from 9:00 to 19:00.
      return {
        locales: org!.locales.length ? org!.locales : [this.userLocale],
        formats: formats.array.flatMap(({ extId, name, color }) => (extId ? { extId, name, color } : [])),
        types: lectureTypesOf(org!),
        usualType: Course.toJson(org!.course),
        rooms: rooms.array.map((room) => ({ roomId: room.getId().roomId, name: room.name })),
        timezone,
        limits: new PeriodCollection([...org!.occurs.periods, this.initialPeriod()]).boundingPeriod(),
      };
    }),
  );

  /**
   * Turns clock times into instants: 10:00 to 11:00 with 'Europe/Berlin' in summer becomes 08:00
   * to 09:00 UTC. Needs the params to be set.
   */
  initialPeriod(): TimedPeriod {
    const { localized, timezone } = this.params.value;
    return TimedPeriod.fromDates(instantIn(timezone, localized.start, localized.start), instantIn(timezone, localized.end, localized.end));
  }

  /** Creates the session with what it needs, and then adds the rest. When that fails, the next attempt changes the same session. */
  save(session: NewSession, opensPage: boolean): Observable<Outcome> {
    const { name, period, roomId, isPublished, format, type, speedDateDuration } = session;
    // Sent with the creation and again with the update, so that a name, period or room edited
    // between two attempts is saved as well. An empty `roomId` becomes null.
    const basics = { name: name.trim().toJson(), period: period.toDateTimeRange().toJson(), roomId: roomId || null };
    const further = { isPublished, format: format || null, ...lectureTypeFields(type, speedDateDuration) };
    return this.create(basics).pipe(
      switchMap((created) => {
        // Anything but an id is the result of a failed creation; it is handed on as the outcome,
        // and no update follows.
        if (!(created instanceof OrgEventId)) return of(created);
        // The page opens only after the update has succeeded. An error becomes its message, or
        // else the text saying that the session exists but is incomplete; other states pass
        // through unchanged.
        return this.lectures.update(created, { ...basics, ...further }).pipe(
          tap(({ status }) => status === 'SUCCESS' && opensPage && void this.routes.gotoDetail(created)),
          map((change) => (change.status === 'ERROR' ? (change.message ?? incomplete) : change)),
        );
      }),
    );
  }

  private create(fields: { readonly name: TranslatedTextJson; readonly period: DateTimeRangeJson; readonly roomId: string | null }) {
    // The session exists from an earlier attempt; creating again would make a duplicate.
    if (this.created) return of(this.created);
    const { orgId } = this.params.value;
    // Only the last state before completion counts, so intermediate ones never reach `save`. On
    // success the assignment both remembers the id and yields it; otherwise the change itself is
    // passed on and `created` stays unset, so the next attempt creates again.
    return this.lectures.create({ orgId, progressId: this.progressId, eventType: 'EventType.LECTURE', ...fields }).pipe(
      takeLast(1),
      map((change) => (change.status === 'SUCCESS' ? (this.created = change.model.orgEventId) : change)),
    );
  }
}
