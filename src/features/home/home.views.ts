import { homeScreens } from '@navigation/screens/home-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

export const homeViews: readonly ScreenViews[] = [
  [
    homeScreens.home,
    {
      desktop: () => import('./desktop-home/desktop-home.component').then((m) => m.DesktopHomeComponent),
      phone: () => import('./mobile-home/mobile-home.component').then((m) => m.MobileHomeComponent),
    },
  ],
];
