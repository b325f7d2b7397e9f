/*
 * Assigns to each inbox screen the components that show it on a desktop and on a phone. On a
 * desktop, all but the redirect share one layout, while a phone has a separate component for each.
 */
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

/**
 * A function, so the import begins when it is called and not when this module is loaded.
 */
const layout = () => import('./pages/inbox-layout.component').then((m) => m.InboxLayoutComponent);
const redirect = () => import('./pages/inbox-redirect.component').then((m) => m.InboxRedirectComponent);

export const inboxViews: readonly ScreenViews[] = [
  [inboxScreens.redirect, { desktop: redirect, phone: redirect }],
  [
    inboxScreens.list,
    { desktop: layout, phone: () => import('./pages/mobile-inbox-list.component').then((m) => m.MobileInboxListViewComponent) },
  ],
  [
    inboxScreens.chat,
    { desktop: layout, phone: () => import('./chat/mobile-inbox-chat.component').then((m) => m.MobileInboxChatComponent) },
  ],
  [
    inboxScreens.search,
    { desktop: layout, phone: () => import('./pages/mobile-found-message.component').then((m) => m.MobileFoundMessageComponent) },
  ],
  [inboxScreens.profile, { desktop: layout, phone: () => import('./chat/inbox-profile.component').then((m) => m.InboxProfileComponent) }],
];
