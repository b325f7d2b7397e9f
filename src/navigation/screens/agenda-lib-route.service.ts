import { inject, Injectable, Injector } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import { AuthScope } from '@core/session/claims.api';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { plainArguments, routeState } from '../states/route-kind';
import { RouteState } from '../states/route-state';
import { OrgEventRouteState } from '../states/route-states';
import { programScreens } from './program-lib-route.service';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

/**
 * What an organiser changes of a meeting: its time, its place, its name and text, the deadline of its vote, or the times that are voted on.
 * COUNTER: the other times that somebody proposes who is invited.
 */
export type EditMode = 'PERIOD' | 'PLACE' | 'OTHER' | 'DUE_DATE' | 'OPTIONS' | 'COUNTER';

class EventRouteState extends routeState(plainArguments('eventId'), { chatId: (p) => ChatId.fromEventId(p.eventId) }) {}

class EditRouteState extends routeState(
  {
    params: (eventId: string, mode: EditMode) => ({ eventId, mode }),
    args: ({ eventId, mode }) => [eventId, mode],
  },
  { chatId: (p) => ChatId.fromEventId(p.eventId) },
) {}

const inAgenda = {
  menuState: UserMenuState.AGENDA,
  mobileMenuState: MobileMenuState.AGENDA,
  title: $localize`:@@screens.agenda:Agenda`,
};

/** Also for a guest whose session is for one meeting only: its page is the home screen, and leads to the others. */
const ofMeeting = { ...inAgenda, sufficientScope: [AuthScope.LOGIN, AuthScope.EVENT] };

export const agendaScreens = {
  all: new Screen(RouteState, 'agenda-lib.all', '/agenda/all', inAgenda),
  confirmed: new Screen(RouteState, 'agenda-lib.confirmed', '/agenda/confirmed', inAgenda),
  arranged: new Screen(RouteState, 'agenda-lib.arranged', '/agenda/arranged', inAgenda),
  detail: new Screen(EventRouteState, 'agenda-lib.detail', '/agenda/event/:eventId', ofMeeting),
  edit: new Screen(EditRouteState, 'agenda-lib.edit', '/agenda/edit/:eventId/:mode', ofMeeting),
  invite: new Screen(EventRouteState, 'agenda-lib.invite', '/agenda/invite/:eventId', inAgenda),
  timePoll: new Screen(EventRouteState, 'agenda-lib.time-poll', '/agenda/poll/:eventId', ofMeeting),
  lecture: new Screen(OrgEventRouteState, 'agenda-org-lib.lecture', '/agenda/lecture/:eventId', inAgenda),
};

@Injectable({ providedIn: 'root' })
export class AgendaLibRouteService {
  private readonly screens = inject(ScreenService);

  private readonly device = inject(DeviceDetectService);
  private readonly injector = inject(Injector);

  /** On desktops the header shows the calendar as well, in a panel. */
  gotoCalendarAll(): Promise<void> {
    return this.screens.open(agendaScreens.all);
  }

  gotoCalendarConfirmed(): Promise<void> {
    return this.screens.open(agendaScreens.confirmed);
  }

  gotoCalendarArranged(): Promise<void> {
    return this.screens.open(agendaScreens.arranged);
  }

  /** A session has a page of its own. The page of a meeting says so if the meeting is gone. */
  async gotoDetail(eventId: string): Promise<void> {
    const { sessionId } = await this.lookUp(eventId);
    return sessionId ? this.gotoLectureDetail(sessionId) : this.screens.open(agendaScreens.detail, eventId);
  }

  gotoLectureDetail({ orgId, eventId }: OrgEventId): Promise<void> {
    return this.device.isPhone
      ? this.screens.go(programScreens.detail.phone, orgId, eventId)
      : this.screens.go(agendaScreens.lecture.desktop, orgId, eventId);
  }

  /** On desktops, this is a dialog. */
  gotoMobileEdit(eventId: string, mode: EditMode = 'OTHER'): Promise<void> {
    return this.screens.open(agendaScreens.edit, eventId, mode);
  }

  gotoInvite(eventId: string): Promise<void> {
    return this.screens.open(agendaScreens.invite, eventId);
  }

  /** Opens the meeting instead if its time is already decided. */
  async gotoEventTimePoll(eventId: string): Promise<void> {
    const { isPollRunning } = await this.lookUp(eventId);
    return this.screens.open(isPollRunning ? agendaScreens.timePoll : agendaScreens.detail, eventId);
  }

  private async lookUp(eventId: string) {
    const { lookUpEvent } = await import('./event-lookup');
    return lookUpEvent(this.injector, eventId);
  }
}
