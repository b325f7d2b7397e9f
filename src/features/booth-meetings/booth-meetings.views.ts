/*
 * Ties the screens for booth meetings to the components that show them, in a dialog or on a phone.
 * The settings have a phone view alone. The components are imported dynamically, so that their
 * code is loaded when a view is asked for.
 */
import { editEventBoothScreens } from '@navigation/screens/edit-event-booth-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

export const boothMeetingsViews: readonly ScreenViews[] = [
  [
    editEventBoothScreens.list,
    {
      dialog: () => import('./roster/roster-dialog.component').then((m) => m.RosterDialogComponent),
      dialogSize: 'window',
      phone: () => import('./list/partner-meetings-page.component').then((m) => m.PartnerMeetingsPageComponent),
    },
  ],
  [
    editEventBoothScreens.settings,
    { phone: () => import('./settings/booth-settings-page.component').then((m) => m.BoothSettingsPageComponent) },
  ],
  [
    editEventBoothScreens.edit,
    {
      dialog: () => import('./edit/meeting-edit-dialog.component').then((m) => m.MeetingEditDialogComponent),
      phone: () => import('./edit/meeting-edit-page.component').then((m) => m.MeetingEditPageComponent),
    },
  ],
];
