import { createGroupScreens } from '@navigation/screens/create-group-lib-route.service';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const editor: ScreenViews[1] = {
  dialog: () => import('./editor/group-dialog.component').then((m) => m.GroupDialogComponent),
  phone: () => import('./editor/group-page.component').then((m) => m.GroupPageComponent),
};

export const groupsViews: readonly ScreenViews[] = [
  [createGroupScreens.members, editor],
  [createGroupScreens.edit, editor],
  [createGroupScreens.name, editor],
  [
    inboxScreens.editGroup,
    {
      dialog: () => import('./details/group-edit-dialog.component').then((m) => m.GroupEditDialogComponent),
      phone: () => import('./details/group-edit-page.component').then((m) => m.GroupEditPageComponent),
    },
  ],
];
