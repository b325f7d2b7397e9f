/*
 * Formats the state of the app and the steps of its startup as plain strings, one for each line on
 * screen. statusLines and taskLine work from their argument alone and share one clock, so their
 * times have the same zone and format.
 */
import type { ViewJson } from '@core/analytics/analytics.api';
import type { TrackedView } from '@core/analytics/view-analytics.service';
import { Clock } from '@core/time/clock';
import { home } from '@core/time/home-zone';
import type { StartupTransition } from '@navigation/startup/startup-task-queue.service';
import type { CurrentCall } from '@repositories/phone/phone.service';

export interface Status {
  readonly isAdmin: boolean;
  readonly isOnline: boolean;
  readonly time: Date;
  /** In milliseconds. */
  readonly offset: number;
  /**
   * Its three lines are left out when there is no call.
   */
  readonly call?: CurrentCall;
  readonly views: Iterable<TrackedView>;
}

/**
 * The locale is fixed here, so the format doesn't follow the user's language.
 */
const clock = new Clock(home.zone, 'en-GB');

/**
 * Optional parts spread an empty array when absent and so leave no gap. Offline, without admin
 * rights, call or views, just two lines remain: "offline" and the server time.
 */
export function statusLines({ isAdmin, isOnline, time, offset, call, views }: Status): readonly string[] {
  // Flattened first, because the heading depends on whether there are any lines.
  const viewed = [...views].flatMap(viewLines);
  return [
    ...(isAdmin ? ['super admin'] : []),
    isOnline ? 'online' : 'offline',
    `server time: ${clock.exactTime(time)} (${offset}ms)`,
    ...(call ? [`phone: ${call.phone.phoneId}`, `ringing: ${call.isRinging}`, `state: ${call.state}`] : []),
    ...(viewed.length ? ['Analytics', ...viewed] : []),
  ];
}

export function taskLine({ time, task, transition }: StartupTransition): string {
  return `${clock.exactTime(time)} ${task.name}: ${transition}`;
}

/**
 * Returns an array because one view can take several lines, as a map does.
 */
function viewLines({ event: { view }, subscriptions }: TrackedView): readonly string[] {
  switch (view.type) {
    case 'AppPage':
      return [`page = ${view.pageId}`];
    case 'AppLecture':
      return [`lecture = ${view.eventId} (${view.eventState}) (subs=${subscriptions})`];
    case 'AppProfile':
      return [`profile = ${view.profileId}`];
    case 'AppVendor':
      return [`vendor = ${view.vendorId}`];
    case 'AppProduct':
      return [`product = ${view.productId}`];
    case 'AppMediaGallery':
      return [`gallery = ${view.analyticsId}`];
    case 'AppMap':
      return [`layer = ${view.mapLayerId}`, `vendor (map) = ${view.vendorId ?? '<none>'}`];
    // A view type without a case above fails to compile here. At run time an unknown one from
    // elsewhere still shows its type.
    default:
      return [`unknown type: ${(view satisfies never as ViewJson).type}`];
  }
}
