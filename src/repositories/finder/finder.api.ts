import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { TimedPeriodJson } from '@core/time/period.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { EventType } from '../organization/event-type';

/** Why there is no free slot. VISIT: there is no day on which both people attend. */
export const FinderEmptyReason = stringEnum('FinderEmptyReason', ['NONE', 'VISIT'], 'NONE');
export type FinderEmptyReason = EnumValue<typeof FinderEmptyReason>;

type NameOf<T extends string> = T extends `${string}.${infer Name}` ? Name : never;

export interface FoundSlotsJson {
  readonly available: readonly TimedPeriodJson[];
  /** The caller's own events that keep slots from being free. */
  readonly blocking: readonly string[];
  /** The caller's meetings that the other side declined. */
  readonly declined: readonly string[];
  /** The length of the slots, in minutes. */
  readonly duration: number;
  readonly emptyReason: NameOf<FinderEmptyReason>;
  /** Names as in "Europe/Berlin". `own` can be empty. */
  readonly timezone: { readonly org: string; readonly own: string; readonly remote?: string };
}

export interface FoundPairSlotsJson extends FoundSlotsJson {
  /** The spots to which the search was limited. */
  readonly dedicated: readonly string[];
  /** The lengths of meetings that the caller may choose from, in minutes. */
  readonly durations: readonly number[];
}

export const finderApi = {
  pair: call<
    {
      readonly profileId: string;
      readonly orgId: string;
      readonly eventType: EventType;
      /** `null`: the backend chooses. */
      readonly duration: number | null;
      /** Only at spots that one of both holds, if there are any. */
      readonly dedicated: boolean;
      readonly vipVendorId: string | null;
    },
    FoundPairSlotsJson
  >()({
    url: '/api/v1/event/finder/pair',
    log: 'Pair finder (1:1 available time slots)',
    reasonEnum: reasonEnum('PairFinderReason'),
    payload: ['available'],
    isBackground: true,
  }),
  booth: call<
    {
      readonly orgId: string;
      readonly vendorId: string;
      /** At the booth, not in a video call. */
      readonly isLocal: boolean;
      /** The profile id of the person for whom the exhibitor books. */
      readonly onBehalfOf: string | null;
    },
    FoundSlotsJson
  >()({
    url: '/api/v1/event/finder/booth',
    log: 'Booth finder (1:1 available time slots for vendors)',
    reasonEnum: reasonEnum('BoothFinderReason'),
    payload: ['available'],
    isBackground: true,
  }),
};
