/*
 * Checks that figures of zero are left out and that the catalogues come by name, not in the order
 * of the map.
 */
import type { VendorProfileStatsView } from '../vendor-display-view';
import { visitorFigures } from './visitor-figures';

it('lists what visitors have done, the catalogues by name', () => {
  const none = { sessionVisitors: 0, onlineSpots: 0, chatLeads: 0, profileLeads: 0, imageViews: 0, videoViews: 0 };
  const productViews = new Map([
    ['Machines', 4],
    ['Apparel', 5],
  ]);
  // The cast allows a view with just the two fields that the function reads.
  const view = { dashboard: { ...none, fileDownloads: 3 }, productViews } as unknown as VendorProfileStatsView;
  expect(visitorFigures(view).map(({ label, count }) => `${label}: ${count}`)).toEqual([
    'File downloads: 3',
    'Views in Apparel: 5',
    'Views in Machines: 4',
  ]);
});
