import { pageScreens } from '@navigation/screens/page-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const desktop = () => import('./list/page-desk.component').then((m) => m.PageDeskComponent);

export const infoPagesViews: readonly ScreenViews[] = [
  [pageScreens.list, { desktop, phone: () => import('./list/mobile-page-list.component').then((m) => m.MobilePageListComponent) }],
  [pageScreens.detail, { desktop, phone: () => import('./detail/page-detail.component').then((m) => m.PageDetailComponent) }],
];
