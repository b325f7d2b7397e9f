/*
 * Maps the contact screens to their components, each imported only when its function is called.
 * The list is the same on desktop and phone.
 */
import { directoryScreens } from '@navigation/screens/directory-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const list = () => import('./directory/directory-page.component').then((m) => m.ContactDirectoryPageComponent);

export const contactsViews: readonly ScreenViews[] = [
  [directoryScreens.list, { desktop: list, phone: list }],
  [
    directoryScreens.create,
    {
      // Creating a contact opens a dialog, but has a page of its own on phones.
      dialog: () => import('./shared/create/create-contact-dialog.component').then((m) => m.CreateContactDialogComponent),
      phone: () => import('./create/create-contact-page.component').then((m) => m.CreateContactPageComponent),
    },
  ],
];
