import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { DayJson } from '@core/time/day.api';

/** How often visitors have used the page and the sessions of an exhibitor. */
export interface VendorFigures {
  readonly sessionVisitors: number;
  /** Meetings by video. */
  readonly onlineSpots: number;
  readonly chatLeads: number;
  readonly profileLeads: number;
  readonly fileDownloads: number;
  readonly imageViews: number;
  readonly videoViews: number;
  /** By catalogue. */
  readonly productViews: Readonly<Record<string, number>>;
}

/** Somebody who has looked at the page of an exhibitor. */
export interface VendorVisitorJson {
  /** ANONYMOUS: a visitor without an account. */
  readonly userType: 'PROFILE' | 'ANONYMOUS';
  readonly profileId?: string;
  /** When the latest visit ended; of one that lasts, a moment ago. */
  readonly lastSeen: number;
  /** Of all visits, in milliseconds. */
  readonly totalDuration: number;
}

interface Request {
  readonly orgId: string;
  readonly vendorId: string;
  /** Whether the reply names single visitors. */
  readonly visitors: boolean;
  readonly visitorsByDay: boolean;
  readonly visitorsTotal: boolean;
  /** The most visitors that the reply names. */
  readonly limit: number | null;
  /** Only visitors who were last seen at this time or earlier. */
  readonly before?: number;
}

interface Figures {
  readonly visitorsTotal: VendorFigures;
  /** Each day from the first visit to the last, in the event's time zone. */
  readonly visitorsByDay: readonly { readonly day: DayJson; readonly visitors: number }[];
}

const search = {
  url: '/api/v1/search/analytics/vendor',
  log: 'Search vendor analytics',
  reasonEnum: reasonEnum('SearchVendorAnalyticsReason'),
  isBackground: true,
} as const;

/** The same call, for one kind of content or the other. */
export const vendorAnalyticsApi = {
  search: call<Request, Figures>()({ ...search, payload: ['visitorsTotal', 'visitorsByDay'] }),
  /** The latest visitors come first. */
  visitors: call<Request, { readonly visitors: readonly VendorVisitorJson[] }>()({ ...search, payload: ['visitors'] }),
};
