/*
 * Finds, counts or dates the booked meetings of an event that are not cancelled or past. They come
 * from two sources: spot reservations among participants, kept in one list for spots and one for
 * networking tables, and the grid of meetings with exhibitors, one per booth type. The public
 * methods query the sources they need in parallel and combine them with `joined` or `sum`. If one
 * part cannot be read, the whole result is undefined, so a partial number never looks like a full
 * one.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgProfileId, OrgSpotId, OrgVendorId } from '@core/ids/org-ids';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import type { BoothEventType } from '../event/event-booth.api';
import { EventGridService } from '../event/event-grid.service';
import { EventState } from '../event/event-readers';
import type { EventModel } from '../event/event.service';
import type { GridCondition, GridFilter } from '../grid/grid-state.api';
import { boothEventTypes, EventType } from '../organization/event-type';
import { type SpotEvent, SpotService } from './spot.service';

/** In one table of meetings with exhibitors. */
const MOST = 10_000;
/** A request that names more people takes too long. */
const MOST_PEOPLE = 100;

/**
 * An empty list means that there are no meetings, which callers must keep apart from undefined.
 */
type Meetings<T> = Promise<readonly T[] | undefined>;

/**
 * Knows the meetings that are booked in an event and still lie ahead, so that its organisers read of them before they change anything. Undefined
 * stands for what cannot be read.
 */
@Injectable({ providedIn: 'root' })
export class MeetingsAheadService {
  private readonly spots = inject(SpotService);
  private readonly booths = inject(EventGridService);
  private readonly time = inject(CurrentTimeFacade);

  /**
   * Both lists are loaded whole and then narrowed to the spot. The comparison by `===` relies on
   * equal ids being the same instance.
   */
  async atSpot(id: OrgSpotId): Meetings<SpotEvent> {
    const meetings = await joined([false, true].map((isVip) => this.amongParticipants(id.orgId, isVip)));
    return meetings?.filter(({ orgSpotId }) => orgSpotId === id);
  }

  ofExhibitor({ orgId, vendorId }: OrgVendorId): Promise<number | undefined> {
    return sum(
      this.countAmongParticipants(orgId, ({ vendors }) => vendors.includes(vendorId)),
      this.countWithExhibitors(orgId, { field: 'vendorId', operator: 'eq', value: vendorId }),
    );
  }

  /** Of people in the same event. */
  async ofPeople(people: readonly OrgProfileId[]): Promise<number | undefined> {
    // Too many people give an unknown count, not one for the first hundred.
    if (people.length > MOST_PEOPLE) return undefined;
    // The list must not be empty, as this line would throw, and all people must belong to the
    // event of the first.
    const { orgId } = people[0]!;
    // The set names each person once in the filter. A meeting between two of them also counts
    // once, since `some` only asks whether anybody fits.
    const ids = new Set(people.map(({ profileId }) => profileId));
    const filters = [...ids].map((value) => ({ field: 'profileId', operator: 'eq', value }) as const);
    return sum(
      this.countAmongParticipants(orgId, ({ profiles }) => profiles.some((it) => ids.has(it))),
      this.countWithExhibitors(orgId, { logic: 'or', filters }),
    );
  }

  /** When those of these kinds take place. */
  async times(orgId: string, types: readonly EventType[]): Promise<readonly Period[] | undefined> {
    const times = await joined(types.map((type) => this.timesOf(orgId, type)));
    // Meetings without a period are dropped, as are those that have ended; one that is running now
    // stays.
    return times?.filter((it) => !!it && it.end > this.time.now) as readonly Period[] | undefined;
  }

  private async timesOf(orgId: string, type: EventType): Meetings<Period | undefined> {
    if (boothEventTypes.includes(type)) {
      const meetings = await this.withExhibitors(orgId, type as BoothEventType);
      // Without a fixed period the first of the collection stands in, which may be undefined and
      // is then removed in `times`.
      return meetings?.map(({ period, periodCollection }) => period ?? periodCollection.periods[0]);
    }
    // This picks the list that holds the type. The list mixes meetings in person with video calls,
    // so the exact type is still checked afterwards.
    const meetings = await this.amongParticipants(orgId, type === EventType.VIP_SPOT || type === EventType.PHONE_VIP_SPOT);
    return meetings?.filter(({ eventType }) => eventType === type).map(({ time }) => time);
  }

  private countAmongParticipants(orgId: string, isCounted: (meeting: SpotEvent) => boolean): Promise<number | undefined> {
    const count = async (isVip: boolean) => (await this.amongParticipants(orgId, isVip))?.filter(isCounted).length;
    return sum(count(false), count(true));
  }

  private countWithExhibitors(orgId: string, condition: GridCondition | GridFilter): Promise<number | undefined> {
    // Goes by the start, so unlike in `times` a meeting with an exhibitor that is already running
    // is not counted.
    const filters = [condition, { field: 'periodStart', operator: 'gte', value: this.time.now.getTime() } as const];
    const count = async (type: BoothEventType) => (await this.withExhibitors(orgId, type, { logic: 'and', filters }))?.length;
    return sum(count(EventType.BOOTH), count(EventType.PHONE_BOOTH));
  }

  /** At spots or, with `isVip`, at networking tables, video calls included. */
  private async amongParticipants(orgId: string, isVip: boolean): Meetings<SpotEvent> {
    const meetings = await completeOrLatest(this.spots.reservations(orgId, isVip), () => true);
    return meetings?.filter(isAhead);
  }

  private async withExhibitors(orgId: string, type: BoothEventType, filter?: GridFilter): Meetings<EventModel> {
    const page = await completeOrLatest(this.booths.grid(orgId, { skip: 0, take: MOST, sort: [], filter }, type), () => true);
    // The grid returns at most `MOST` rows. With a total of 10,001 one would be missing, so the
    // answer is undefined; exactly 10,000 is still complete.
    return page && page.total <= MOST ? page.rows.filter(isAhead) : undefined;
  }
}

/**
 * Goes by the state alone, not the clock, so a meeting in any other state counts as ahead.
 */
function isAhead({ eventState }: Pick<SpotEvent, 'eventState'>): boolean {
  return eventState !== EventState.CANCELED && eventState !== EventState.PAST;
}

async function joined<T>(found: readonly Meetings<T>[]): Meetings<T> {
  const lists = await Promise.all(found);
  // An empty list is truthy and passes, so only undefined spoils the result.
  return lists.every((it) => !!it) ? lists.flat() : undefined;
}

async function sum(...counts: readonly Promise<number | undefined>[]): Promise<number | undefined> {
  const all = await Promise.all(counts);
  // Compares with undefined because 0 is a valid count: 2 and 0 give 2, while 2 and undefined give
  // undefined.
  return all.reduce<number | undefined>((total, it) => (total === undefined || it === undefined ? undefined : total + it), 0);
}
