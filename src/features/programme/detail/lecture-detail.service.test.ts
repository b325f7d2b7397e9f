/*
 * Checks which reads `view` starts for whom, in the two cases that depend on the user's rights:
 * the check-in count and the list of attendees. Sources replaced by `NEVER` keep the combined view
 * from emitting, so the tests look at the calls alone. Subscribing and unsubscribing at once means
 * that a read has to start synchronously to be seen.
 */
import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { LectureCheckInService } from '@repositories/enrollment/lecture-check-in.service';
import { NEVER } from 'rxjs';
import { programItemOf } from '../shared/card/program-item.testing';
import { LectureDetailService } from './lecture-detail.service';
import { LectureVideoService } from './lecture-video.service';

it.each([
  { who: "the event's organiser", ofEvent: true, ofSession: false, isRead: true },
  { who: 'the admin of the session alone', ofEvent: false, ofSession: true, isRead: false },
])('The check-ins of a session are read for $who: $isRead', ({ ofEvent, ofSession, isRead }) => {
  TestBed.configureTestingModule({ providers: [{ provide: LectureVideoService, useValue: { selectedLocale: NEVER } }] });
  const { lecture } = programItemOf({ org: { iAmAdmin: ofEvent }, lecture: { iAmAdmin: ofSession } }).item;
  const count = vi.spyOn(TestBed.inject(LectureCheckInService), 'checkInCount').mockReturnValue(NEVER);
  TestBed.inject(LectureDetailService).view(lecture, { hasSurveyColumn: true }).subscribe().unsubscribe();
  // The count is requested in both rows; what differs is the flag. Being admin of the session
  // alone must leave it false.
  expect(count).toHaveBeenLastCalledWith(lecture.orgEventId, isRead);
});

it.each([
  ['a participant', true],
  ['a visitor without an account, who may not', false],
])('Who supports a proposed session is read for %s: %s', (_, isLoggedIn) => {
  TestBed.configureTestingModule({ providers: [{ provide: LectureVideoService, useValue: { selectedLocale: NEVER } }] });
  // A published session would skip the list for everyone, and the two rows could not differ.
  const { lecture } = programItemOf({ lecture: { orgIsPublished: false } }).item;
  vi.spyOn(TestBed.inject(LoginService), 'isLoggedIn').mockReturnValue(isLoggedIn);
  const list = vi.spyOn(TestBed.inject(LectureAttendeeListService), 'list').mockReturnValue(NEVER);
  TestBed.inject(LectureDetailService).view(lecture, { hasSurveyColumn: true }).subscribe().unsubscribe();
  expect(list).toHaveBeenCalledTimes(isLoggedIn ? 1 : 0);
});
