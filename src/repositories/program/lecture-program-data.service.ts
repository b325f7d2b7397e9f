import { inject, Injectable } from '@angular/core';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, shareReplay, tap } from 'rxjs';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Day } from '@core/time/day.api';
import { type DayPart, dayParts } from '@core/time/day-parts';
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
  /** That of the programme. */
  readonly clock: Clock;
  readonly isInFuture: boolean;
}

/** Everything that a view of the programme is made from. */
export interface ProgramData {
  readonly program: StatusArray<ProgramItem>;
  readonly org: OrganizationModel;
  readonly referenceDate: ReferenceDate;
  /** That of the time zone in which the programme is shown. */
  readonly clock: Clock;
  /** By that clock. */
  readonly today: Day;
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
          clock,
          today: clock.dayOf(referenceDate.now),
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
    }))
    .sort((a, b) => a.lecture.period.start.getTime() - b.lecture.period.start.getTime() || placeOf(a.room) - placeOf(b.room));
}

/** The days on which a session is listed, by the programme's clock. */
export function sessionParts({ lecture, clock }: ProgramItem, today: Day): readonly DayPart[] {
  return dayParts(lecture.period, today, clock);
}

/** What the list of one day has of a session. Today's has also what has run on since the evening before. */
export function sessionPartsOn(
  day: Day,
  item: ProgramItem,
  { today, referenceDate }: Pick<ProgramData, 'today' | 'referenceDate'>,
): readonly DayPart[] {
  const runsOn = (part: DayPart) => day.equals(today) && part.day.isEarlierThan(today) && referenceDate.isFuture(part.until);
  return sessionParts(item, day).filter((part) => part.day.equals(day) || runsOn(part));
}
