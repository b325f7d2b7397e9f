import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

export const chatViews: readonly ScreenViews[] = [
  [
    createChatScreens.create,
    {
      dialog: () => import('./create/create-chat-opener.service').then((m) => m.CreateChatOpenerService),
      phone: () => import('./create/create-chat-page.component').then((m) => m.CreateChatPageComponent),
    },
  ],
  [
    createChatScreens.share,
    {
      dialog: () => import('./share/share-opener.service').then((m) => m.ShareOpenerService),
      phone: () => import('./share/share-page.component').then((m) => m.SharePageComponent),
    },
  ],
];
