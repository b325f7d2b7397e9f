/*
 * Assigns the component for phones to the list screen, and imports it only when the function is
 * called.
 */
import { orgSelectScreens } from '@navigation/screens/org-select-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

export const orgSelectViews: readonly ScreenViews[] = [
  [orgSelectScreens.list, { phone: () => import('./org-select.component').then((m) => m.OrgSelectComponent) }],
];
