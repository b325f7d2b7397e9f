import { inject, Injectable } from '@angular/core';
import type { OrgProfileId, OrgSpotId, OrgVendorId } from '@core/ids/org-ids';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { EventGridService } from '../event/event-grid.service';
import { EventState } from '../event/event-readers';
import type { GridCondition, GridFilter } from '../grid/grid-state.api';
import { type SpotEvent, SpotService } from './spot.service';

/** Of one exhibitor, or of some people. */
const MOST = 500;
/** A request that names more people takes too long. */
const MOST_PEOPLE = 100;

/** Counts the meetings that are booked in an event and still lie ahead, for its organisers. Undefined stands for what cannot be read. */
@Injectable({ providedIn: 'root' })
export class MeetingsAheadService {
  private readonly spots = inject(SpotService);
  private readonly booths = inject(EventGridService);
  private readonly time = inject(CurrentTimeFacade);

  atSpot(id: OrgSpotId): Promise<number | undefined> {
    return this.amongParticipants(id.orgId, ({ orgSpotId }) => orgSpotId === id);
  }

  ofExhibitor({ orgId, vendorId }: OrgVendorId): Promise<number | undefined> {
    return sum(
      this.amongParticipants(orgId, ({ vendors }) => vendors.includes(vendorId)),
      this.withExhibitors(orgId, { field: 'vendorId', operator: 'eq', value: vendorId }),
    );
  }

  /** Of people in the same event. */
  async ofPeople(people: readonly OrgProfileId[]): Promise<number | undefined> {
    if (people.length > MOST_PEOPLE) return undefined;
    const { orgId } = people[0]!;
    const ids = new Set(people.map(({ profileId }) => profileId));
    const filters = [...ids].map((value) => ({ field: 'profileId', operator: 'eq', value }) as const);
    return sum(
      this.amongParticipants(orgId, ({ profiles }) => profiles.some((it) => ids.has(it))),
      this.withExhibitors(orgId, { logic: 'or', filters }),
    );
  }

  /** At spots and networking tables, and as video calls. */
  private amongParticipants(orgId: string, isCounted: (meeting: SpotEvent) => boolean): Promise<number | undefined> {
    const count = async (isVip: boolean) => {
      const meetings = await completeOrLatest(this.spots.reservations(orgId, isVip), () => true);
      return meetings?.filter((it) => isAhead(it) && isCounted(it)).length;
    };
    return sum(count(false), count(true));
  }

  private withExhibitors(orgId: string, condition: GridCondition | GridFilter): Promise<number | undefined> {
    const filters = [condition, { field: 'periodStart', operator: 'gte', value: this.time.now.getTime() } as const];
    const state = { skip: 0, take: MOST, sort: [], filter: { logic: 'and', filters } } as const;
    const count = async (type: 'EventType.BOOTH' | 'EventType.PHONE_BOOTH') => {
      const page = await completeOrLatest(this.booths.grid(orgId, state, type), () => true);
      return page && page.total <= MOST ? page.rows.filter(isAhead).length : undefined;
    };
    return sum(count('EventType.BOOTH'), count('EventType.PHONE_BOOTH'));
  }
}

function isAhead({ eventState }: Pick<SpotEvent, 'eventState'>): boolean {
  return eventState !== EventState.CANCELED && eventState !== EventState.PAST;
}

async function sum(...counts: readonly Promise<number | undefined>[]): Promise<number | undefined> {
  const all = await Promise.all(counts);
  return all.reduce<number | undefined>((total, it) => (total === undefined || it === undefined ? undefined : total + it), 0);
}
