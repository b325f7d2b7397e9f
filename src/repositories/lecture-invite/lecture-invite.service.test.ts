/*
 * Takes one invitation through accepting, confirming and declining against a stubbed backend, and
 * checks that the seat in `EnrollmentService` and the reply in `LectureInviteService` agree after
 * each step. The steps build on each other: `shown` collects the seat's states over the whole
 * test, and the later checks slice off what was seen before.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { distinctUntilChanged, firstValueFrom, map } from 'rxjs';
import { EnrollmentService } from '../enrollment/enrollment.service';
import { LectureInviteService } from './lecture-invite.service';

it('an answer to an invitation changes the seat, after a question if there is one', async () => {
  const id = OrgEventId.make('org', 'talk');
  const chatId = `${ChatId.fromOrgEventId(id)}`;
  const question = { requestType: 'WILL_UNSUBSCRIBE', chatId, isLocal: false, isAdd: true, orgId: 'org', events: ['other'] };
  const answer = (_: object, { reply, isConfirmed }: { readonly reply?: string; readonly isConfirmed?: boolean }) => {
    if (reply === 'NO') return { success: false };
    if (!isConfirmed) return { success: true, lectureInvite: { eventId: 'talk', mtime: 1 }, confirmationRequest: question };
    return { success: true, lectureInvite: { eventId: 'talk', mtime: 2, reply }, enrollment: { chatId, state: 'ENROLLED', mtime: 2 } };
  };
  TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  const [invites, enrollments] = [TestBed.inject(LectureInviteService), TestBed.inject(EnrollmentService)];
  const shown: unknown[] = [];
  enrollments.enrollmentMap
    .pipe(
      map((known) => known.get(ChatId.parse(chatId))?.state.split('.')[1] ?? 'NONE'),
      distinctUntilChanged(),
    )
    .subscribe((state) => shown.push(state));
  const reply = async () => (await firstValueFrom(invites.lectureInviteModel(id, false)))?.reply;

  invites.accept(id, false);
  // PENDING shows while the request runs. The question takes the seat back to NONE, and the
  // invitation stays unanswered because the stub's first reply has no `reply`.
  expect([shown, await reply()]).toEqual([['NONE', 'PENDING', 'NONE'], undefined]);
  const [request] = await firstValueFrom(enrollments.confirmationRequests);
  enrollments.confirmEnrollmentRequest(request!);
  // `slice(3)` is evaluated before the `await`, so both new states must have arrived
  // synchronously.
  expect([shown.slice(3), await reply()]).toEqual([['PENDING', 'ENROLLED'], 'LectureInviteReply.YES']);
  invites.decline(id, false);
  // The stub refuses a NO, so the seat returns from REMOVING to ENROLLED and the stored YES
  // remains.
  expect([shown.slice(5), await reply()]).toEqual([['REMOVING', 'ENROLLED'], 'LectureInviteReply.YES']);
});
