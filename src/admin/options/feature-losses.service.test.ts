/*
 * Covers the case in which the list of formats fails to load while the participants can still be
 * counted. The warning must then name the sessions in general words. Taking the failed list for an
 * empty one would give no warning at all, as `ofParticipants` answers an empty list of names with
 * an empty text.
 */
import { TestBed } from '@angular/core/testing';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { BookingService } from '@repositories/booking/booking.service';
import { FormatService } from '@repositories/format/format.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgProfileGridService } from '@repositories/org-profile/org-profile-grid.service';
import { AdminProposalService } from '@repositories/proposal/proposal.service';
import { TicketService } from '@repositories/ticket/ticket.service';
import { of } from 'rxjs';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import { FeatureLossesService } from './feature-losses.service';

it('says what participants lose when the names of the tabs could not be read', async () => {
  // The service injects all of these as it is created, so each needs a provider. Empty objects do,
  // since `ofProposedSessions` calls none of them.
  const unused = [CurrentTimeFacade, BookingService, EventLectureService, AdminProposalService, TicketService, MeetingsAheadService];
  TestBed.configureTestingModule({
    providers: [
      ...unused.map((provide) => ({ provide, useValue: {} })),
      { provide: OrgProfileGridService, useValue: { count: () => of(12) } },
      { provide: FormatService, useValue: { list: () => of(new StatusArray([], 'ERROR')) } },
    ],
  });
  expect(await TestBed.inject(FeatureLossesService).ofProposedSessions('expo')).toContain('(12) lose: sessions that they create');
});
