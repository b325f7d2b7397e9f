import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

export const chatViews: readonly ScreenViews[] = [
  [
    createChatScreens.create,
    {
      dialog: () => import('./create/create-chat-dialog.component').then((m) => m.CreateChatDialogComponent),
      phone: () => import('./create/create-chat-page.component').then((m) => m.CreateChatPageComponent),
    },
  ],
  [
    createChatScreens.share,
    {
      dialog: () => import('./share/share-dialog.component').then((m) => m.ShareDialogComponent),
      phone: () => import('./share/share-page.component').then((m) => m.SharePageComponent),
    },
  ],
];
