/*
 * Ties the map's detail screen to one page component, loaded on demand, for desktop and phone
 * alike.
 */
import { mapScreens } from '@navigation/screens/map-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const page = () => import('./page/map-page.component').then((m) => m.MapPageComponent);

export const mapViews: readonly ScreenViews[] = [[mapScreens.detail, { desktop: page, phone: page }]];
