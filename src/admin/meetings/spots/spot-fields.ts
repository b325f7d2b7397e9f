/*
 * Translates a meeting spot between its stored form, the values of the dialog and the request, and
 * works out new owners and lengths. In `spotFields`, `read` takes a field from the stored spot and
 * `send` turns its value into a part of the request. Owners get a key in `read`, keep it while
 * they are edited, and lose it in `toJson`. `spotCreation` completes the parts when a spot is new.
 */
import { TranslatedText } from '@core/locale/translated-text.api';
import { TimedPeriod } from '@core/time/period.api';
import { roundDown } from '@core/time/rounding';
import type { ModelOf } from '@core/store/entity-service';
import type { SpotFields } from '@repositories/spot/spot.api';
import type { SpotService } from '@repositories/spot/spot.service';
import { type CardFields, numberField, ownField, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';
import { spotLabels } from './spots.table';

export type SpotSource = ModelOf<SpotService, 'source'>;
type Owner = SpotSource['owners'][number];

/** An owner as the form has it. The key stays while the others come and go. */
export type EditedOwner = Owner & { readonly key: number };

/**
 * `priority` may be missing because `newSpot` has none: the field starts empty, and as it is
 * required, somebody has to enter a number.
 */
type Draft = Pick<SpotSource, 'nameSource' | 'capacity' | 'limit' | 'owners'> & { readonly priority?: number };

export const newSpot: Draft = { nameSource: TranslatedText.makeEmpty(), capacity: undefined, limit: undefined, owners: [] };

/**
 * Drops the key, which means nothing outside the form, and passes on whatever else an owner has,
 * so that fields without an input of their own are not lost.
 */
const toJson = (owners: readonly EditedOwner[]): SpotFields['owners'] =>
  owners.map(({ key: _key, time, ...owner }) => ({ ...owner, time: time.toJson() }));

/**
 * `fields` comes last and wins over the defaults. That goes for a field that is there but
 * `undefined`, too, so leave out what is not set.
 */
export function spotCreation(fields: Partial<SpotFields>): SpotFields {
  return { name: {}, priority: 0, capacity: null, limit: null, owners: [], ...fields };
}

/** What organisers enter about a meeting spot. The template `owners` is the dialog's. */
export const spotFields: CardFields<Draft, Partial<SpotFields>> = {
  name: translatedField({
    label: spotLabels.name,
    required: true,
    maxlength: 250,
    read: ({ nameSource }) => nameSource,
    send: (name) => ({ name }),
  }),
  priority: numberField({
    label: spotLabels.priority,
    hint: $localize`:@@org_admin.spots.priority.hint:Spots with a lower number are recommended first.`,
    required: true,
    // Only a missing priority becomes null, the empty input. 0 is a valid number and stays.
    read: ({ priority }): number | null => priority ?? null,
    // The `!` relies on `required`: a valid form has a number here.
    send: (priority) => ({ priority: priority! }),
  }),
  capacity: numberField({
    label: spotLabels.capacity,
    hint: $localize`:@@org_admin.spots.capacity.hint:How many meetings can take place there at the same time. Without a number, one.`,
    min: 1,
    read: ({ capacity }) => capacity ?? null,
    // Null removes a stored number, while a field that is left out means no change.
    send: (capacity) => ({ capacity }),
  }),
  limit: numberField({
    label: spotLabels.limit,
    hint: $localize`:@@org_admin.spots.limit.hint:How many meetings can be booked there in all. Without a number, as many as there is time for.`,
    min: 1,
    read: ({ limit }) => limit ?? null,
    send: (limit) => ({ limit }),
  }),
  owners: ownField({
    label: $localize`:@@org_admin.spots.owners:Owners`,
    // The position at the time of reading becomes the key: 0, 1, 2. Later keys come from
    // `nextOwner`.
    read: ({ owners }): readonly EditedOwner[] => owners.map((owner, key) => ({ ...owner, key })),
    send: (owners) => ({ owners: toJson(owners) }),
  }),
};

/** In minutes. */
const usualLength = 20;

/** The next owner holds the spot after the last one; the first one from the start of the event on. */
export function nextOwner(event: Pick<EventSource, 'orgId' | 'occurs'>, owners: readonly EditedOwner[], now: Date): EditedOwner {
  const { orgId, occurs } = event;
  // The last owner in the list counts, not the one that ends latest. After one until 10:40 the
  // next has 10:40 to 11:00. Without owners and without a period of the event, 08:15:30 on the
  // clock gives 08:15. The key below is one above the highest, and 0 for an empty list.
  const start = owners.at(-1)?.time.end ?? (occurs.isEmpty() ? roundDown(now, 1) : occurs.start);
  return {
    key: Math.max(-1, ...owners.map((it) => it.key)) + 1,
    orgId,
    time: TimedPeriod.fromStartDate(start, usualLength),
    vendors: [],
    profiles: [],
    isVip: false,
    durations: [],
  };
}

/** The first length is the one that is usual there. */
export function withOfferedDuration(durations: readonly number[], minutes: number, isOffered: boolean): readonly number[] {
  // Taken out first in either case, so that a length is never there twice: offering 15 in [30, 15]
  // gives [15, 30].
  const others = durations.filter((it) => it !== minutes);
  return isOffered ? [minutes, ...others] : others;
}
