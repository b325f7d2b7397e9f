import { agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { createEventScreens } from '@navigation/screens/create-event-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const calendar = () => import('./list/calendar-page.component').then((m) => m.CalendarPageComponent);

export const agendaViews: readonly ScreenViews[] = [
  [agendaScreens.all, { desktop: calendar, phone: calendar }],
  [agendaScreens.confirmed, { desktop: calendar, phone: calendar }],
  [
    createEventScreens.generic,
    {
      dialog: () => import('./create/create-event-opener.service').then((m) => m.CreateEventOpenerService),
      phone: () => import('./create/create-event-page.component').then((m) => m.CreateEventPageComponent),
    },
  ],
  [createEventScreens.suggestions, { phone: () => import('./create/poll-options-page.component').then((m) => m.PollOptionsPageComponent) }],
];
