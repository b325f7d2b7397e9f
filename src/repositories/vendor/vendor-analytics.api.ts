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

interface Request {
  readonly orgId: string;
  readonly vendorId: string;
  /** Whether the reply names single visitors. */
  readonly visitors: false;
  readonly visitorsByDay: boolean;
  readonly visitorsTotal: boolean;
  readonly limit: number | null;
}

interface Figures {
  readonly visitorsTotal: VendorFigures;
  /** Each day from the first visit to the last, in the event's time zone. */
  readonly visitorsByDay: readonly { readonly day: DayJson; readonly visitors: number }[];
}

export const vendorAnalyticsApi = {
  search: call<Request, Figures>()({
    url: '/api/v1/search/analytics/vendor',
    log: 'Search vendor analytics',
    reasonEnum: reasonEnum('SearchVendorAnalyticsReason'),
    payload: ['visitorsTotal', 'visitorsByDay'],
    isBackground: true,
  }),
};
