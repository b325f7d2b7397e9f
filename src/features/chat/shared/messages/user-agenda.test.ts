/*
 * Runs UserAgendaService on faked sources and checks which entries are left, in which order, and
 * with which status.
 */
import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { MenuService } from '@navigation/menu/menu.service';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EventState } from '@repositories/event/event-fields';
import { EventService } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { firstValueFrom, of } from 'rxjs';
import { UserAgendaService } from './user-agenda.service';

it('has the meetings that the user has not declined, and the own sessions of the current event', async () => {
  // The rsvp key has to equal the account id that the LoginService fake returns; otherwise the
  // declined meeting would not be recognised.
  const meeting = (eventId: string, reply: Reply = Reply.NONE, eventState: EventState = EventState.SCHEDULED) => ({
    eventId,
    eventState,
    rsvp: new Map([['anna', reply]]),
    isNormal: () => true,
    isSpecialNetwork: () => false,
  });
  // Without a state there is no enrollment at all, as for a session the user has not joined.
  const lecture = (eventId: string, state?: EnrollmentState, iAmSpeaker = false) => ({
    lecture: { getId: () => ({ eventId }), eventState: EventState.SCHEDULED, iAmSpeaker },
    enrollment: state && { state },
  });
  // Each unwanted meeting breaks one rule alone: "declined" is still scheduled, and "over" was
  // accepted. Losing either condition of the filter would fail the test.
  const meetings = [meeting('coffee'), meeting('declined', Reply.NO), meeting('over', Reply.YES, EventState.PAST)];
  // "seat" gets in by enrollment, "talk" by speaking, and "other" has neither.
  const lectures = [lecture('seat', EnrollmentState.ENROLLED), lecture('talk', undefined, true), lecture('other')];
  const fakes = [
    [LoginService, { accountId: () => 'anna' }],
    [FilofaxService, { events: of(new StatusArray(['coffee', 'declined', 'over'], 'COMPLETE')) }],
    [EventService, { eventModelArray: () => of(meetings) }],
    [MenuService, { orgId: of('expo') }],
    [VisibleLectureListService, { userList: () => of(new StatusArray(lectures, 'PARTIAL')) }],
  ] as const;
  TestBed.configureTestingModule({ providers: fakes.map(([provide, useValue]) => ({ provide, useValue })) });
  const { array, status } = await firstValueFrom(TestBed.inject(UserAgendaService).entries);
  // One complete and one partial source together give PARTIAL, and meetings come before sessions.
  expect([status, ...array.map(({ eventId }) => eventId)]).toEqual(['PARTIAL', 'coffee', 'seat', 'talk']);
});
