import { inject, Injectable } from '@angular/core';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, shareReplay, tap } from 'rxjs';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { wallTime, wallPeriod } from '@core/time/wall-time';
import type { TimedPeriod } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { type FormatModel, FormatService } from '../format/format.service';
import { type OrgAccessPermissions, OrgAccessPermissionsService } from '../org-access/org-access-permissions.service';
import { type OrgProfileModel, OrgProfileService } from '../org-profile/org-profile.service';
import { type OrganizationModel, OrganizationService } from '../organization/organization.service';
import { type RoomModel, RoomService } from '../room/room.service';
import type { VisibleLecture } from './visible-lecture-list.service';

/** How long after its end a lecture still counts as upcoming. */
export const END_GRACE = 10 * MINUTE;

export interface ProgramItem extends VisibleLecture {
  readonly room?: RoomModel;
  readonly format?: FormatModel;
  /** The clock of the programme's time zone, for texts. */
  readonly clock: Clock;
  /** The lecture's period, shifted to that time zone for tables and lists of days. */
  readonly localized: TimedPeriod;
  readonly isInFuture: boolean;
}

/** Everything that a view of the programme is made from. */
export interface ProgramData {
  readonly program: StatusArray<ProgramItem>;
  readonly org: OrganizationModel;
  readonly referenceDate: ReferenceDate;
  readonly localizedDate: Date;
  /** The time zone in which the programme is shown, as in "Europe/Berlin". */
  readonly timezone: string;
  /** False if the user is not a participant; undefined while that is not known. */
  readonly ownProfile?: OrgProfileModel | false;
  readonly orgAccessPermissions?: OrgAccessPermissions;
}

@Injectable({ providedIn: 'root' })
export class LectureProgramDataService {
  private readonly organizations = inject(OrganizationService);
  private readonly rooms = inject(RoomService);
  private readonly formats = inject(FormatService);
  private readonly profiles = inject(OrgProfileService);
  private readonly permissions = inject(OrgAccessPermissionsService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clocks = inject(ClockService);
  /** The rooms and formats for which their lists were read again. */
  private readonly sought = new Set<unknown>();

  programData(
    orgId: string,
    lectures: Observable<StatusArray<VisibleLecture>>,
    { forceOrgTimezone = false } = {},
  ): Observable<ProgramData> {
    const organization = this.organizations.organizationModel(orgId, true).pipe(filter((org) => !!org));
    const clock = combineLatest([organization, forceOrgTimezone ? of(undefined) : this.time.timezoneOverride(orgId)]).pipe(
      map(([org, override]) => this.clocks.of({ timezone: override ?? org.timezone }).timezone),
      distinctUntilChanged(),
      map((zone) => this.clocks.of({ timezone: zone })),
    );
    const located = combineLatest([lectures, this.rooms.list(orgId, true), this.formats.list(orgId, true), clock]).pipe(
      map(([{ array, status }, rooms, formats, clock]) => ({ status, clock, items: locate(array, rooms.array, formats.array, clock) })),
      tap(({ items }) => this.readNew(orgId, items)),
    );
    return combineLatest([
      located,
      organization,
      this.time.referenceDate,
      this.profiles.ownProfileModelIf(orgId, true),
      of(orgId).pipe(this.permissions.permissions()),
    ]).pipe(
      map(([{ items, status, clock }, org, referenceDate, ownProfile, orgAccessPermissions]) => {
        const isInFuture = ({ lecture }: VisibleLecture) => referenceDate.isBeforeEndGrace(lecture.period.end, END_GRACE);
        const program = items.map((item) => ({ ...item, isInFuture: isInFuture(item) }));
        return {
          program: new StatusArray(program, status),
          org,
          referenceDate,
          localizedDate: wallTime(referenceDate.now, clock.timezone),
          timezone: clock.timezone,
          ownProfile,
          orgAccessPermissions,
        };
      }),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }

  /** No message tells of new rooms and formats, only of the lectures that organisers put there. */
  private readNew(orgId: string, items: readonly Pick<ProgramItem, 'lecture' | 'room' | 'format'>[]): void {
    const isNew = (key?: unknown) => !!key && !this.sought.has(key) && !!this.sought.add(key);
    if (items.filter(({ lecture, room }) => !room && isNew(lecture.orgRoomId)).length) this.rooms.reloadList(orgId);
    if (items.filter(({ lecture, format }) => !format && isNew(lecture.orgFormat && `${orgId} ${lecture.orgFormat}`)).length)
      this.formats.reloadList(orgId);
  }
}

/** Sorts by time. Lectures at the same time come in the order of the list of rooms, and those in one room by name, as in their own list. */
function locate(lectures: readonly VisibleLecture[], rooms: readonly RoomModel[], formats: readonly FormatModel[], clock: Clock) {
  const roomById = new Map(rooms.map((room) => [room.getId(), room]));
  const places = new Map(rooms.map((room, place) => [room, place]));
  const placeOf = (room?: RoomModel) => (room && places.get(room)) ?? -1;
  const formatByExtId = new Map(formats.map((format) => [format.extId, format]));
  return lectures
    .map((item) => ({
      ...item,
      room: item.lecture.orgRoomId && roomById.get(item.lecture.orgRoomId),
      format: item.lecture.orgFormat ? formatByExtId.get(item.lecture.orgFormat) : undefined,
      clock,
      localized: localizeOnce(item.lecture.period, clock.timezone),
    }))
    .sort((a, b) => a.localized.start.getTime() - b.localized.start.getTime() || placeOf(a.room) - placeOf(b.room));
}

const localized = new WeakMap<TimedPeriod, { readonly timezone: string; readonly period: TimedPeriod }>();

/** Cached, because computing thousands of time zone offsets is too slow to repeat whenever one lecture changes. */
function localizeOnce(period: TimedPeriod, timezone: string): TimedPeriod {
  if (localized.get(period)?.timezone !== timezone) localized.set(period, { timezone, period: wallPeriod(period, timezone) });
  return localized.get(period)!.period;
}
