/*
 * Turns the counts of an exhibitor's dashboard into labelled figures, in a fixed order with the
 * product views of each catalogue in the middle. Zeros are dropped at the end, so the list can be
 * empty even when there is a dashboard.
 */
import type { VendorProfileStatsView } from '../vendor-display-view';

export interface VisitorFigure {
  readonly label: string;
  readonly count: number;
}

/** What visitors have done, without what nobody has done yet. */
export function visitorFigures({ dashboard, productViews }: VendorProfileStatsView): readonly VisitorFigure[] {
  // Without a dashboard nothing is listed, not even product views that are known.
  if (!dashboard) return [];
  const { sessionVisitors, onlineSpots, chatLeads, profileLeads, fileDownloads, imageViews, videoViews } = dashboard;
  // Spreading makes a new array, so sorting leaves the map of the view as it is.
  const catalogs = [...productViews].sort(([a], [b]) => a.localeCompare(b));
  const figures = [
    { label: $localize`:@@vendor_display_lib.profile_visitor_stats.session_visitors:Visitors to your sessions`, count: sessionVisitors },
    { label: $localize`:@@vendor_display_lib.profile_visitor_stats.online_spots:Online meetings`, count: onlineSpots },
    { label: $localize`:@@vendor_display_lib.profile_visitor_stats.chat_leads:Leads from chats`, count: chatLeads },
    { label: $localize`:@@vendor_display_lib.profile_visitor_stats.profile_leads:Leads from this page`, count: profileLeads },
    { label: $localize`:@@vendor_display_lib.profile_visitor_stats.file_downloads:File downloads`, count: fileDownloads },
    ...catalogs.map(([name, count]) => ({
      label: $localize`:@@vendor_display_lib.profile_visitor_stats.product_views:Views in ${name}:catalog:`,
      count,
    })),
    { label: $localize`:@@vendor_display_lib.profile_visitor_stats.image_views:Photo views`, count: imageViews },
    { label: $localize`:@@vendor_display_lib.profile_visitor_stats.video_views:Video views`, count: videoViews },
  ];
  // Drops 0 and also a count that is undefined.
  return figures.filter(({ count }) => count);
}
