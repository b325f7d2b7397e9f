import { networkingTableScreens } from '@navigation/screens/networking-table-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';
import { vendorScreens } from '@navigation/screens/vendor-lib-route.service';

const detail = () => import('./detail/vendor-detail-page.component').then((m) => m.VendorDetailPageComponent);
const list = {
  desktop: () => import('./list/vendor-list.component').then((m) => m.VendorListComponent),
  phone: () => import('./list/mobile-vendor-list.component').then((m) => m.MobileVendorListComponent),
};

export const exhibitorsViews: readonly ScreenViews[] = [
  [vendorScreens.exhibitors, list],
  [vendorScreens.sponsors, list],
  [networkingTableScreens.list, list],
  [vendorScreens.exhibitor, { desktop: detail, phone: detail }],
  [vendorScreens.sponsor, { desktop: detail, phone: detail }],
  [networkingTableScreens.detail, { desktop: detail, phone: detail }],
];
