/*
 * Maps the screens for meetings and events to the components that show them on a desktop, in a
 * dialog or on a phone. Components are given as functions that import them, so their code is
 * loaded when a screen is first needed and not with this table. Screens that look alike share one
 * loader.
 */
import { agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { createEventScreens } from '@navigation/screens/create-event-lib-route.service';
import { pairFinderScreens } from '@navigation/screens/pair-finder-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

/**
 * Nothing is imported until this is called. A later call gets the module that is already loaded.
 */
const detail = () => import('./detail/meeting-detail.component').then((m) => m.MeetingDetailComponent);
const calendar = () => import('./list/calendar-page.component').then((m) => m.CalendarPageComponent);
/**
 * Shared by three screens. Two of them spread it into a new object to add isModal, so
 * rescheduling, which uses it as it is, stays without that flag.
 */
const finder = {
  dialog: () => import('./finder/finder-dialog.component').then((m) => m.FinderDialogComponent),
  phone: () => import('./finder/finder-page.component').then((m) => m.FinderPageComponent),
};

/**
 * Each entry pairs a screen with its views. Screens under "desktop" fill the page, those under
 * "dialog" open above it, and the suggestions have a view for phones only.
 */
export const agendaViews: readonly ScreenViews[] = [
  [agendaScreens.all, { desktop: calendar, phone: calendar }],
  [agendaScreens.confirmed, { desktop: calendar, phone: calendar }],
  [agendaScreens.arranged, { desktop: calendar, phone: calendar }],
  [agendaScreens.detail, { desktop: detail, phone: detail }],
  [
    agendaScreens.edit,
    {
      dialog: () => import('./edit/event-edit-dialog.component').then((m) => m.EventEditDialogComponent),
      // The times that are proposed stand beside a month.
      dialogSize: ({ mode }) => (mode === 'OPTIONS' || mode === 'COUNTER' ? 'steady' : 'medium'),
      phone: () => import('./edit/event-edit-page.component').then((m) => m.EventEditPageComponent),
    },
  ],
  [
    agendaScreens.invite,
    {
      dialog: () => import('./invite/invite-dialog.component').then((m) => m.InviteDialogComponent),
      phone: () => import('./invite/invite-page.component').then((m) => m.InvitePageComponent),
    },
  ],
  [
    agendaScreens.timePoll,
    {
      dialog: () => import('./vote/poll-vote-dialog.component').then((m) => m.PollVoteDialogViewComponent),
      phone: () => import('./vote/poll-vote-page.component').then((m) => m.PollVotePageComponent),
    },
  ],
  [
    createEventScreens.generic,
    {
      dialog: () => import('./create/create-event-dialog.component').then((m) => m.CreateEventDialogComponent),
      dialogSize: 'steady',
      autoFocus: 'first-tabbable',
      phone: () => import('./create/create-event-page.component').then((m) => m.CreateEventPageComponent),
    },
  ],
  [createEventScreens.suggestions, { phone: () => import('./create/poll-options-page.component').then((m) => m.PollOptionsPageComponent) }],
  [pairFinderScreens.create, { ...finder, isModal: true }],
  [pairFinderScreens.reschedule, finder],
  [pairFinderScreens.booth, { ...finder, isModal: true }],
];
