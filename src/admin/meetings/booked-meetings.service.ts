/*
 * Collects the times of booked meetings that have not ended yet, for the kinds of event asked for.
 * Each kind is read from the booths or from the spots, both are brought into one small shape, and
 * `upcoming` then filters them together. A single failed read makes the whole answer undefined.
 */
import { inject, Injectable } from '@angular/core';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { EventGridService } from '@repositories/event/event-grid.service';
import { EventState } from '@repositories/event/event-readers';
import { boothEventTypes, EventType } from '@repositories/organization/event-type';
import { SpotService } from '@repositories/spot/spot.service';

/**
 * The common shape of both sources, so that `upcoming` need not know where a meeting came from. A
 * meeting without a time is dropped there.
 */
interface Meeting {
  readonly eventType: EventType;
  readonly eventState: EventState;
  readonly time?: Period;
}

/** Knows which meetings people have booked in an event, so that its organisers read of them before they change the rules. */
@Injectable({ providedIn: 'root' })
export class BookedMeetingsService {
  private readonly spots = inject(SpotService);
  private readonly booths = inject(EventGridService);
  private readonly time = inject(CurrentTimeFacade);

  /** When those of these kinds take place that are still to come; undefined if they could not be read. */
  async upcoming(orgId: string, types: readonly EventType[]): Promise<readonly Period[] | undefined> {
    const lists = await Promise.all(
      types.map((type) => (boothEventTypes.includes(type) ? this.atBooths(orgId, type) : this.atSpots(orgId, type))),
    );
    // An empty list is truthy and passes, so "none booked" gives an empty array. Only a list that
    // could not be read gives undefined, as a partial answer would look complete.
    if (!lists.every((it) => !!it)) return undefined;
    // The end decides, so a running meeting still counts: at 10:00, one from 9:45 to 10:15 stays
    // and one that ended at 10:00 does not.
    return lists
      .flat()
      .flatMap(({ eventState, time }) => (time && time.end > this.time.now && eventState !== EventState.CANCELED ? [time] : []));
  }

  private async atSpots(orgId: string, type: EventType): Promise<readonly Meeting[] | undefined> {
    const isVip = type === EventType.VIP_SPOT || type === EventType.PHONE_VIP_SPOT;
    const meetings = await completeOrLatest(this.spots.reservations(orgId, isVip), () => true);
    // Reservations are requested by `isVip`, which covers two kinds. Without this filter, asking
    // for both would count each meeting twice.
    return meetings?.filter(({ eventType }) => eventType === type);
  }

  private async atBooths(orgId: string, type: EventType): Promise<readonly Meeting[] | undefined> {
    const state = { skip: 0, take: 10_000, sort: [] };
    // The cast holds because `upcoming` sends only members of `boothEventTypes` here.
    const page = await completeOrLatest(this.booths.grid(orgId, state, type as BoothEventType), () => true);
    return page?.rows.map(({ eventType, eventState, period, periodCollection }) => ({
      ...{ eventType, eventState },
      time: period ?? periodCollection.periods[0],
    }));
  }
}
