import { call } from '../requests/call';
import { reasonEnum } from '../requests/reason-enum';

/** What somebody looks at. */
export type ViewJson = { readonly orgId: string } & (
  | { readonly type: 'AppLecture'; readonly eventId: string; readonly eventState: string }
  | { readonly type: 'AppMap'; readonly mapLayerId: string; readonly vendorId?: string }
  | { readonly type: 'AppMediaGallery'; readonly analyticsId: string }
  | { readonly type: 'AppPage'; readonly pageId: string }
  | { readonly type: 'AppProduct'; readonly catalogId: string; readonly productId: string }
  | { readonly type: 'AppProfile'; readonly profileId: string }
  | { readonly type: 'AppVendor'; readonly vendorId: string }
);

export type ViewEventJson = ViewJson & {
  /** In milliseconds. */
  readonly duration: number;
  /** The user attends the event on site. */
  readonly isLocal: boolean;
  /** How many milliseconds ago the view began: the device's clock may be wrong. */
  readonly timestampOffset: number;
};

export const analyticsApi = {
  send: call<{ readonly events: readonly ViewEventJson[] }>()({
    url: '/api/v1/analytics/send',
    log: 'Send app analytics events',
    reasonEnum: reasonEnum('SendAnalyticsReason'),
    skipRetry: true,
    isRepeatable: true,
    isBackground: true,
  }),
};
