/*
 * Assigns to each screen of the programme the component that shows it on a desktop and on a phone.
 * The entries are functions around dynamic imports, so a component's code is fetched when its
 * loader is called, not when this table is read. A static import of one of these components here
 * would pull it into the code that loads the table.
 */
import { agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { participantScreens } from '@navigation/screens/participant-lib-route.service';
import { programScreens } from '@navigation/screens/program-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

/**
 * Serves both devices, and also the session screen of the agenda.
 */
const detail = () => import('./detail/program-detail.component').then((m) => m.ProgramDetailViewComponent);
const attendeeSelect = () => import('./attendees/select/attendee-select-page.component').then((m) => m.AttendeeSelectPageComponent);
/**
 * On a phone, the list, the line-up and the screen of what is on now all open this component.
 */
const phoneList = () => import('./list/mobile-program-list.component').then((m) => m.MobileProgramListViewComponent);

/**
 * An entry may leave out a device: the chat has a loader for phones alone.
 */
export const programmeViews: readonly ScreenViews[] = [
  [
    programScreens.list,
    {
      desktop: () => import('./list/program-list.component').then((m) => m.ProgramListComponent),
      phone: phoneList,
    },
  ],
  [programScreens.lineUp, { desktop: () => import('./line-up/line-up.component').then((m) => m.LineUpComponent), phone: phoneList }],
  [
    programScreens.table,
    {
      desktop: () => import('./table/program-table.component').then((m) => m.ProgramTableComponent),
      phone: () => import('./day-table/mobile-program-table.component').then((m) => m.MobileProgramTableComponent),
    },
  ],
  [programScreens.detail, { desktop: detail, phone: detail }],
  [agendaScreens.lecture, { desktop: detail, phone: detail }],
  [programScreens.chat, { phone: () => import('./detail/mobile-lecture-chat.component').then((m) => m.MobileLectureChatComponent) }],
  [participantScreens.attendeeSelect, { desktop: attendeeSelect, phone: attendeeSelect }],
  [
    programScreens.nowLive,
    { desktop: () => import('./now-live/now-live-page.component').then((m) => m.NowLivePageComponent), phone: phoneList },
  ],
];
