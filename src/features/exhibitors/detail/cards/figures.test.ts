import type { ProductPerk } from '@repositories/vendor/vendor-quota';
import type { VendorProfileStatsView } from '../vendor-display-view';
import { packageDescription } from './package-description';
import { visitorFigures } from './visitor-figures';

it('lists what visitors have done, the catalogues by name', () => {
  const none = { sessionVisitors: 0, onlineSpots: 0, chatLeads: 0, profileLeads: 0, imageViews: 0, videoViews: 0 };
  const productViews = new Map([
    ['Machines', 4],
    ['Apparel', 5],
  ]);
  const view = { dashboard: { ...none, fileDownloads: 3 }, productViews } as unknown as VendorProfileStatsView;
  expect(visitorFigures(view).map(({ label, count }) => `${label}: ${count}`)).toEqual([
    'File downloads: 3',
    'Views in Apparel: 5',
    'Views in Machines: 4',
  ]);
});

it('describes a package by what it includes', () => {
  const perk = { imageLimit: 3, videoLimit: 0, audioLimit: 0, documentLimit: 2 } as ProductPerk;
  expect([packageDescription(perk), packageDescription({ ...perk, imageLimit: 0, documentLimit: 0 })]).toEqual([
    '3 image(s), 2 document(s)',
    '',
  ]);
});
