import { editEventBoothScreens } from '@navigation/screens/edit-event-booth-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

export const boothMeetingsViews: readonly ScreenViews[] = [
  [
    editEventBoothScreens.list,
    {
      dialog: () => import('./roster/roster-dialog.component').then((m) => m.VendorBoothRosterEditDialogOpenerService),
    },
  ],
];
