/*
 * Gives the three screens of a closed event the same component on desktop and phone, loaded only
 * on demand. The view model tells the cases apart.
 */
import { closedDownScreens } from '@navigation/screens/closed-down-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const load = () => import('./closed-down.component').then((m) => m.ClosedDownComponent);
const everywhere = { desktop: load, phone: load };

export const closedDownViews: readonly ScreenViews[] = [
  [closedDownScreens.disabled, everywhere],
  [closedDownScreens.membership, everywhere],
  [closedDownScreens.openingDate, everywhere],
];
