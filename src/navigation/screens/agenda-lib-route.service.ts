import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { AuthScope } from '@core/session/claims.api';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { routeState, texts } from '../states/route-kind';
import { RouteState } from '../states/route-state';
import { OrgEventRouteState } from '../states/route-states';
import { programScreens } from './program-lib-route.service';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

class EventRouteState extends routeState(texts('eventId'), { chatId: (p) => ChatId.fromEventId(p.eventId) }) {}

const inAgenda = {
  menuState: UserMenuState.AGENDA,
  mobileMenuState: MobileMenuState.AGENDA,
  title: $localize`:@@screens.agenda:Agenda`,
};

export const agendaScreens = {
  all: new Screen(RouteState, 'agenda-lib.all', '/agenda/all', inAgenda),
  confirmed: new Screen(RouteState, 'agenda-lib.confirmed', '/agenda/confirmed', inAgenda),
  detail: new Screen(EventRouteState, 'agenda-lib.detail', '/agenda/event/:eventId', {
    ...inAgenda,
    // This is the home screen of sessions with only the EVENT scope.
    sufficientScope: [AuthScope.LOGIN, AuthScope.EVENT],
  }),
  edit: new Screen(EventRouteState, 'agenda-lib.edit', '/agenda/edit/:eventId', inAgenda),
  timePoll: new Screen(EventRouteState, 'agenda-lib.time-poll', '/agenda/poll/:eventId', inAgenda),
  lecture: new Screen(OrgEventRouteState, 'agenda-org-lib.lecture', '/agenda/lecture/:eventId', inAgenda),
};

@Injectable({ providedIn: 'root' })
export class AgendaLibRouteService {
  private readonly screens = inject(ScreenService);

  private readonly device = inject(DeviceDetectService);

  gotoCalendarAll(): Promise<void> {
    return this.screens.open(agendaScreens.all);
  }

  gotoCalendarConfirmed(): Promise<void> {
    return this.screens.open(agendaScreens.confirmed);
  }

  gotoDetail(eventId: string): Promise<void> {
    return this.screens.open(agendaScreens.detail, eventId);
  }

  gotoLectureDetail({ orgId, eventId }: OrgEventId): Promise<void> {
    return this.device.isPhone
      ? this.screens.go(programScreens.detail.phone, orgId, eventId)
      : this.screens.go(agendaScreens.lecture.desktop, orgId, eventId);
  }

  gotoMobileEdit(eventId: string): Promise<void> {
    return this.screens.go(agendaScreens.edit.phone, eventId);
  }

  gotoEventTimePoll(eventId: string): Promise<void> {
    return this.screens.open(agendaScreens.timePoll, eventId);
  }
}
