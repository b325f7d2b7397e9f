import { inject, Injectable } from '@angular/core';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { LectureListFacade } from '../data/lecture-list.facade';
import { ProgramFilterFacade } from '../data/program-filter.facade';
import { LectureActionsActionService } from '../participation/lecture-actions-action.service';
import { OpenLectureRoomService } from '../rooms/open-lecture-room.service';
import type { ProgramItemEvent } from './lecture-card-view';

/** Handles the events of a session's card, in any list. */
@Injectable({ providedIn: 'root' })
export class ProgramItemActionService {
  private readonly filters = inject(ProgramFilterFacade);
  private readonly list = inject(LectureListFacade);
  private readonly program = inject(ProgramLibRouteService);
  private readonly rooms = inject(OpenLectureRoomService);
  private readonly lectureActions = inject(LectureActionsActionService);

  handle(event: ProgramItemEvent): void {
    switch (event.type) {
      case 'LECTURE_CLICK':
        // Sets the sidebar's filter so that the sidebar includes this session.
        this.filters.of(event.orgEventId.orgId).setLeftMenuFilter({ time: event.isInFuture ? 'UPCOMING' : 'ALL', orgRoomId: undefined });
        this.list.updateScrollPosition(event.orgEventId);
        return void this.program.gotoDetail(event.orgEventId);
      case 'ROOM_MAP_CLICK':
        return void this.rooms.open(event.orgRoomId, event.mapUrl);
      case 'ROOM_CLICK':
        return void this.rooms.open(event.orgRoomId);
      case 'ENROLL':
      case 'UNENROLL':
      case 'ACCEPT_INVITE':
      case 'DECLINE_INVITE':
      case 'REGISTER_ANON':
      case 'ICAL':
      case 'SURVEY':
      case 'PHONE_CALL':
        return this.lectureActions.handle(event);
    }
  }
}
