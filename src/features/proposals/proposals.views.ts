/*
 * Assigns components to the three proposal screens, with the same one for desktop and phone.
 */
import { proposalScreens } from '@navigation/screens/proposal-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

/**
 * The dynamic import loads the code when the function is called, not at start.
 */
const list = () => import('./list/proposal-list.component').then((m) => m.ProposalListComponent);
const page = () => import('./detail/proposal-page.component').then((m) => m.ProposalPageComponent);

/**
 * Detail and ratings share a page, which tells them apart by the submenu state.
 */
export const proposalsViews: readonly ScreenViews[] = [
  [proposalScreens.list, { desktop: list, phone: list }],
  [proposalScreens.detail, { desktop: page, phone: page }],
  [proposalScreens.ratings, { desktop: page, phone: page }],
];
