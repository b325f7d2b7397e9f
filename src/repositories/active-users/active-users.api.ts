import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** For how long users are counted together. */
export const ActiveUserInterval = stringEnum('ActiveUserInterval', ['DAY', 'HOUR', 'MINUTE']);
export type ActiveUserInterval = EnumValue<typeof ActiveUserInterval>;

interface Request {
  readonly orgId: string;
  readonly interval: ReturnType<typeof ActiveUserInterval.toJson>;
  /** In milliseconds; null for no limit. */
  readonly after: number | null;
  readonly before: number | null;
}

export interface ActiveUserPoint {
  readonly time: number;
  readonly count: number;
}

/** How many users were in an event, in the order of time. */
export const activeUsers = call<Request, { readonly points: readonly ActiveUserPoint[] }>()({
  url: '/api/v1/search/analytics/pageview',
  log: 'Org active users',
  reasonEnum: reasonEnum('SearchPageviewReason'),
  payload: ['points'],
});
