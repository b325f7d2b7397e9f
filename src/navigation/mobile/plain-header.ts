/*
 * Chooses the header of a screen that has described none: tab screens get their own title or the
 * network switcher plus the profile button, and other screens get a back button.
 */
import { agendaScreens } from '../screens/agenda-lib-route.service';
import { directoryScreens } from '../screens/directory-lib-route.service';
import { homeScreens } from '../screens/home-lib-route.service';
import { inboxScreens } from '../screens/inbox-lib-route.service';
import { newsScreens } from '../screens/news-lib-route.service';
import type { RouteState } from '../states/route-state';
import type { MobileHeaderConfig } from './mobile.facade';
import { tabLabels } from './tab-labels';

/** The top-level screens of the tabs, which have no back button. */
const tabScreens = new Map<RouteState | undefined, MobileHeaderConfig>([
  [newsScreens.common.phone, { title: tabLabels.posts }],
  [directoryScreens.list.phone, { title: tabLabels.directory }],
  [homeScreens.home.phone, { showNetworkSwitcher: true }],
  [inboxScreens.redirect.phone, { title: tabLabels.inbox }],
  [inboxScreens.list.phone, { title: tabLabels.inbox }],
  [agendaScreens.all.phone, { title: tabLabels.agenda }],
]);

/** The default header, for screens that do not describe their own. */
export function plainHeader(screen?: RouteState): MobileHeaderConfig {
  // The map compares states by identity, so `screen` has to be the same object as in the screen
  // lists; a copy would get the back button. So does undefined, before a route is known. For the
  // inbox list the result is its tab label with `showUserProfileButton: true`.
  return tabScreens.has(screen) ? { ...tabScreens.get(screen), showUserProfileButton: true } : { showGoBackButton: true };
}
