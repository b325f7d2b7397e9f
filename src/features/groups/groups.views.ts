import { createGroupScreens } from '@navigation/screens/create-group-lib-route.service';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const editor = () => import('./editor/group-dialog-opener.service').then((m) => m.GroupDialogOpenerService);
const members = () => import('./editor/group-members-page.component').then((m) => m.GroupMembersPageComponent);

export const groupsViews: readonly ScreenViews[] = [
  [createGroupScreens.members, { dialog: editor, phone: members }],
  [createGroupScreens.edit, { dialog: editor, phone: members }],
  [
    createGroupScreens.name,
    { dialog: editor, phone: () => import('./editor/group-name-page.component').then((m) => m.GroupNamePageComponent) },
  ],
  [
    inboxScreens.editGroup,
    {
      dialog: () => import('./details/group-edit-opener.service').then((m) => m.GroupEditOpenerService),
      phone: () => import('./details/group-edit-page.component').then((m) => m.GroupEditPageComponent),
    },
  ],
];
