/*
 * Drives the enrollment service through a mocked backend and compares three things: the states a
 * user would see, the updates announced, and the outcome of each change. A change first overlays
 * the known seat with PENDING or REMOVING, and the reply, a message or a list then settles it. The
 * cases cover plain answers, lost answers, questions that need a confirmation, and news that is
 * outdated or about others. Each test gets a new service, and those that record states call
 * `listen` before the change, so that the starting state is seen too.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { distinctUntilChanged, firstValueFrom, lastValueFrom, map, skip } from 'rxjs';
import type { EnrollmentJson } from './enrollment.api';
import { EnrollmentService } from './enrollment.service';

describe('EnrollmentService', () => {
  // The service parses ids from JSON by itself and uses them as map keys, so looking up with this
  // one relies on equal texts giving the same object.
  const chatId = ChatId.parse('LECTURE-org-talk');
  // Without a `profileId`, the service takes the enrollment for the user's own.
  const json = (state: EnrollmentJson['state'], mtime: number): EnrollmentJson => ({ chatId: `${chatId}`, state, mtime });
  const answer = vi.fn();
  let enrollments: EnrollmentService;
  let shown: string[];
  let updates: unknown[];
  // Rises over all rounds, because the service drops news with a lower `mtime` than it holds, and
  // a lost answer is only settled by a higher one.
  let mtime = 1;

  beforeEach(() => {
    answer.mockReset();
    TestBed.configureTestingModule({
      providers: [...provideStoreWith((_, request) => answer(request)), { provide: LoginService, useValue: { profileId: () => 'me' } }],
    });
    enrollments = TestBed.inject(EnrollmentService);
    [shown, updates] = [[], []];
    // Updates are not replayed, so this has to listen before a test changes anything.
    enrollments.lastUpdate.subscribe((it) => updates.push(it.resolution));
  });

  // Records the name after the dot, so `EnrollmentState.PENDING` becomes `PENDING`. The known
  // seats and the overlay emit separately: when ENROLLED is stored, the overlay still shows
  // PENDING, and that repetition is dropped.
  const listen = () =>
    enrollments.enrollmentMap
      .pipe(
        map((known) => known.get(chatId)?.state.split('.')[1] ?? 'NONE'),
        distinctUntilChanged(),
      )
      .subscribe((state) => shown.push(state));

  it.each([
    ['a seat', { enrollment: [json('ENROLLED', 2)] }, 'ENROLLED', 'EnrollmentResolution.ENROLLED'],
    ['a place on the waiting list', { enrollment: [json('WAITLIST', 2)] }, 'WAITLIST', 'EnrollmentResolution.WAITLIST'],
    ['too little credit', { enrollment: [], insufficientCredit: [`${chatId}`] }, 'NONE', 'EnrollmentResolution.INSUFFICIENT_CREDIT'],
    ['a refusal', { success: false, reason: 'no' }, 'NONE', 'no'],
  ])('shows a wish as under way, and then %s', async (_, reply, end, update) => {
    // A reply with its own `success` overrides the default, which makes the last row a refusal.
    answer.mockReturnValue({ success: true, ...reply });
    listen();
    const result = await lastValueFrom(enrollments.enroll(chatId, true));
    expect(shown).toEqual(['NONE', 'PENDING', end]);
    expect(updates).toEqual('success' in reply ? [] : [update]);
    // Too little credit still counts as SUCCESS, with the shortage as its resolution; only the
    // refusal is an ERROR.
    expect(result).toMatchObject('success' in reply ? { status: 'ERROR', reason: update } : { status: 'SUCCESS', model: update });
  });

  it('takes a message about the seat for the answer that is lost', async () => {
    // The message arrives while the request is running, so the seat has `mtime` 2 against 0 at the
    // start. The uncertain reply is then taken as done, and as it brings no enrollment of its own,
    // the update is announced once.
    answer.mockImplementation(() => {
      const data = { enrollment: json('ENROLLED', 2) };
      TestBed.inject(IncomingMessageService).handleReply([{ type: 'CHAT_MEMBERSHIP', data }]);
      return { success: false, isUncertain: true };
    });
    listen();
    expect(await lastValueFrom(enrollments.enroll(chatId, true))).toMatchObject({ status: 'SUCCESS' });
    expect([shown, updates]).toEqual([['NONE', 'PENDING', 'ENROLLED'], ['EnrollmentResolution.ENROLLED']]);
  });

  it.each([
    ['the list', (seat: EnrollmentJson) => enrollments.listed([seat])],
    ['a message', (enrollment: EnrollmentJson) => enrollments.modify(enrollment)],
  ])('learns from %s how a wish has ended after all whose answer is lost', async (_, bring) => {
    answer.mockReturnValue({ success: false, isUncertain: true });
    // The first state of each pair repeats the seat as it was and must settle nothing, although
    // its `mtime` is higher. The second one fulfils the wish. The seat gained in the first round
    // is what the second round gives up.
    for (const [wish, states, resolution] of [
      [() => enrollments.enroll(chatId, true), ['NONE', 'ENROLLED'], 'EnrollmentResolution.ENROLLED'],
      [() => enrollments.unenroll(chatId), ['ENROLLED', 'NONE'], 'EnrollmentResolution.REMOVED'],
    ] as const) {
      const end = vi.fn();
      // Skips the first value, which only tells that the change is under way.
      wish().pipe(skip(1)).subscribe(end);
      bring(json(states[0], mtime++));
      expect([end.mock.calls, updates]).toEqual([[], []]);
      bring(json(states[1], mtime++));
      expect(end.mock.calls).toEqual([[{ status: 'SUCCESS', model: resolution }]]);
      // Empties the list as well, so that the next round starts without updates.
      expect(updates.splice(0)).toEqual([resolution]);
    }
  });

  it('keeps the seat when the user cannot leave it', () => {
    answer.mockReturnValue({ success: false });
    enrollments.listed([json('ENROLLED', 1)]);
    listen();
    // Nobody subscribes to the result: a change runs by itself.
    enrollments.unenroll(chatId);
    expect(shown).toEqual(['ENROLLED', 'REMOVING', 'ENROLLED']);
  });

  it('asks what the backend wants to know, and sends the wish again after a yes', async () => {
    const question = { requestType: 'WILL_UNSUBSCRIBE', chatId: `${chatId}`, isLocal: true, isAdd: true, orgId: 'org', events: ['other'] };
    // The unconfirmed request only gets the question. The confirmed one gets the new seat and the
    // other session without a state, which is read as NONE.
    answer.mockImplementation(({ confirmed }) => ({
      success: true,
      enrollment: confirmed ? [json('ENROLLED', 2), { chatId: 'LECTURE-org-other', mtime: 2 }] : [],
      confirmationRequests: confirmed ? [] : [question],
    }));
    enrollments.listed([{ ...json('ENROLLED', 1), chatId: 'LECTURE-org-other' }]);
    listen();
    const ask = async () => {
      enrollments.enroll(chatId, true);
      const [request] = await firstValueFrom(enrollments.confirmationRequests);
      // This very object has to be handed back, since the service finds the confirming function by
      // it.
      return request!;
    };
    enrollments.declineEnrollmentRequest(await ask());
    // The overlay is gone as soon as the question arrives, so declining has nothing to restore.
    expect(shown).toEqual(['NONE', 'PENDING', 'NONE']);
    enrollments.confirmEnrollmentRequest(await ask());
    expect(answer).toHaveBeenLastCalledWith({ add: { chatIdArray: [`${chatId}`], isLocal: true }, confirmed: true });
    expect(await firstValueFrom(enrollments.confirmationRequests)).toEqual([]);
    const seats = await firstValueFrom(enrollments.lectureEnrollmentMap('org'));
    expect([seats.get(OrgEventId.make('org', 'talk'))?.state, seats.get(OrgEventId.make('org', 'other'))?.state]).toEqual([
      'EnrollmentState.ENROLLED',
      'EnrollmentState.NONE',
    ]);
  });

  // The first wish is to join on site. One row asks about joining online instead, the other about
  // leaving another session, and the yes must send exactly that.
  it.each([
    [{ chatId: `${chatId}`, isAdd: true, isLocal: false }, { add: { chatIdArray: [`${chatId}`], isLocal: false } }],
    [{ chatId: 'LECTURE-org-other', isAdd: false, isLocal: true }, { remove: ['LECTURE-org-other'] }],
  ])('confirms the change that the backend has asked about, and not the first wish: %j', async (asked, sent) => {
    const question = { requestType: 'WILL_UNSUBSCRIBE', orgId: 'org', events: [], ...asked };
    answer.mockReturnValue({ success: true, enrollment: [], confirmationRequests: [question] });
    enrollments.enroll(chatId, true);
    enrollments.confirmEnrollmentRequest((await firstValueFrom(enrollments.confirmationRequests))[0]!);
    expect(answer).toHaveBeenLastCalledWith({ ...sent, confirmed: true });
  });

  it('joins a session online that is full on site, and may then be asked again', async () => {
    const notice = { requestType: 'CAPACITY_REACHED', chatId: `${chatId}`, isAdd: true, isLocal: true };
    answer.mockReturnValue({ success: true, enrollment: [], confirmationRequests: [notice] });
    enrollments.enroll(chatId, true);
    enrollments.confirmEnrollmentRequest((await firstValueFrom(enrollments.confirmationRequests))[0]!);
    // `confirmed` stays false because the user has agreed to go online, not to leave overlapping
    // sessions, which the backend may still ask about.
    expect(answer).toHaveBeenLastCalledWith({ add: { chatIdArray: [`${chatId}`], isLocal: false }, confirmed: false });
  });

  it.each([
    ['it is full', { confirmationRequests: [{ requestType: 'CAPACITY_REACHED', chatId: `${chatId}`, isAdd: true, isLocal: false }] }],
    ['it costs too much', { insufficientCredit: [`${chatId}`] }],
  ])('does not say that %s to somebody who takes part without a seat as well', async (_, obstacle) => {
    const overlap = { requestType: 'WILL_UNSUBSCRIBE', chatId: `${chatId}`, isAdd: true, isLocal: false, orgId: 'org', events: ['other'] };
    const told = async () => [await firstValueFrom(enrollments.confirmationRequests), updates];
    answer.mockReturnValue({ success: true, enrollment: [], ...obstacle });
    // The model would be undefined if a question were still open, so any value shows that the
    // change has ended.
    expect(await lastValueFrom(enrollments.enroll(chatId, false, true))).toMatchObject({ model: expect.anything() });
    expect(await told()).toEqual([[], []]);

    // Only the first reply is the overlap question, which is put to the user even for an optional
    // wish. The reply to the confirmed request is the obstacle again, and it stays silent only if
    // the confirmation passes `isOptional` on.
    answer.mockReturnValueOnce({ success: true, enrollment: [], confirmationRequests: [overlap] });
    enrollments.enroll(chatId, false, true);
    enrollments.confirmEnrollmentRequest((await firstValueFrom(enrollments.confirmationRequests))[0]!);
    expect(await told()).toEqual([[], []]);
  });

  it('keeps to the newest news of the user, and ignores those of others', () => {
    listen();
    const tell = (enrollment: EnrollmentJson) =>
      TestBed.inject(IncomingMessageService).handleReply([{ type: 'CHAT_MEMBERSHIP', data: { enrollment } }]);
    tell({ ...json('ENROLLED', 3), profileId: 'me' });
    // Newer than the user's own news, so only the foreign `profileId` keeps it out.
    tell({ ...json('NONE', 4), profileId: 'somebody' });
    // Has no `profileId` but an `mtime` of 2, below the 3 already held, so it is dropped as late.
    enrollments.listed([json('WAITLIST', 2)]);
    expect(shown).toEqual(['NONE', 'ENROLLED']);
  });
});
