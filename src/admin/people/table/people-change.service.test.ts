/*
 * Checks how a change for many people goes: the question, the attempts one after another, the
 * message about failures and the report. The service is real, while dialog, popup and profiles are
 * stubs. Each test starts it through start(), hands over a change whose answers it controls, and
 * compares what the run returns with what the popup was told. Resetting the test module and
 * starting again stands for a reload of the page.
 */
import { TestBed } from '@angular/core/testing';
import { OrgProfileId } from '@core/ids/org-ids';
import { settled } from '@core/requests/doubts';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { ReloadService } from '@core/session/reload.service';
import type { Mutation } from '@core/store/mutation';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { NEVER, of, Subject } from 'rxjs';
import { PeopleChangeService } from './people-change.service';

const done: Mutation = { status: 'SUCCESS', model: undefined };
/**
 * Concerns one person, so the run goes on with the next.
 */
const refused: Mutation = { status: 'ERROR', reason: 'REFUSED' };
/**
 * Without a reason it counts as no connection: the run ends, and those not tried yet count as
 * failed too.
 */
const failed: Mutation = { status: 'ERROR' };
/**
 * Nobody knows whether the change took effect. The run ends, but this person is neither returned
 * nor counted as failed, just named in the message.
 */
const lost: Mutation = { status: 'ERROR', isUncertain: true };

/**
 * The texts repeat their arguments, so the expected messages show which counts and names were
 * passed.
 */
const wording = {
  question: { text: '' },
  done: (done: string, count: string) => `Done: ${done} of ${count}`,
  failed: (failed: string, count: string) => `${failed} of ${count}`,
  refused: ({ reason = 'no answer' }: { readonly reason?: string }) => reason,
  unsure: (name: string) => `${name}?`,
};

/**
 * Shared by all tests, which is why start() clears its calls.
 */
const showErrorPopup = vi.fn();

/**
 * Can be called again after a reset of the test module. A rejected promise from the dialog is the
 * user's no.
 */
function start(isConfirmed = true): PeopleChangeService {
  showErrorPopup.mockClear();
  const orgProfileProjectionArray = (ids: readonly OrgProfileId[]) => of(ids.map((it) => ({ fullName: `Person ${it.profileId}` })));
  TestBed.configureTestingModule({
    providers: [
      { provide: ConfirmationDialogService, useValue: { open: () => (isConfirmed ? Promise.resolve() : Promise.reject()) } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup } },
      { provide: OrgProfileService, useValue: { orgProfileProjectionArray } },
    ],
  });
  return TestBed.inject(PeopleChangeService);
}

/**
 * dispatchEvent() returns false if a listener has prevented the default, which works for
 * cancelable events only. So true means that the page asks before it is left.
 */
const isHeldBack = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }));

// The answers in "ends" belong to the people by index, and "left" has the ids that the run
// returns. For the lost answer: 0 is refused, 1 stays unknown and ends the run, 2 is not tried.
// That makes two calls, 0 and 2 are left, and 1 is asked about at the end of the message.
it.each([
  { name: 'all works', ends: [done, done, done], tried: 3, left: [], told: undefined },
  { name: 'the user does not want it', isConfirmed: false, ends: [done, done, done], tried: 0, left: undefined, told: undefined },
  { name: 'one is refused', ends: [done, refused, done], tried: 3, left: ['1'], told: '1 of 3 (Person 1). REFUSED' },
  {
    name: 'there is no connection',
    ends: [done, failed, done],
    tried: 2,
    left: ['1', '2'],
    told: '2 of 3 (Person 1, Person 2). no answer',
  },
  {
    name: 'an answer is lost',
    ends: [refused, lost, done],
    tried: 2,
    left: ['0', '2'],
    told: '2 of 3 (Person 0, Person 2). REFUSED Person 1?',
  },
  { name: 'the last answer is lost', ends: [done, lost], tried: 2, left: [], told: 'Person 1?' },
])('tries everybody once, and tells for whom it has failed: $name', async ({ isConfirmed = true, ends, tried, left, told }) => {
  const changes = start(isConfirmed);
  // The profile ids are the indexes made below, so each person finds their own answer.
  const change = vi.fn(({ profileId }: OrgProfileId) => of(ends[Number(profileId)]!));
  const ids = ends.map((_, i) => OrgProfileId.make('expo', `${i}`));
  const rest = await changes.run(ids, { ...wording, change });
  expect([rest?.map((it) => it.profileId), change.mock.calls.length, changes.progress()]).toEqual([left, tried, undefined]);
  expect(showErrorPopup.mock.calls).toEqual(told ? [[told]] : []);
});

it('ends at once if it is stopped while nobody knows what becomes of the last one', async () => {
  const changes = start();
  // The late answer does not come, so the run would wait for it until it is stopped.
  const change = vi.fn(() => settled<Mutation>(of({ ...lost, late: NEVER })));
  const ids = ['0', '1'].map((id) => OrgProfileId.make('expo', id));
  const end = changes.run(ids, { ...wording, change });
  // The change starts only after the confirmation's promise; a stop before that would not test the
  // wait for an answer.
  await vi.waitFor(() => expect(change).toHaveBeenCalled());
  changes.stop();
  // Person 0 is in doubt and told in the popup; person 1 was not tried, and is returned.
  expect(await end).toEqual([ids[1]]);
  expect(showErrorPopup.mock.calls).toEqual([['Person 0?']]);
});

it('can be stopped, asks before the page is left, and says what it has done, also after a reload in the middle', async () => {
  const changes = start();
  const answers: Subject<Mutation>[] = [];
  const ids = ['0', '1', '2'].map((id) => OrgProfileId.make('expo', id));
  // push() returns the new length, so minus one is the index of the subject just added: the first
  // call gets answers[0].
  const end = changes.run(ids, { ...wording, change: () => answers[answers.push(new Subject()) - 1]! });
  // Expects exactly i + 1 subjects, so it would time out if the run asked for several people at
  // once.
  const answer = async (i: number) => {
    await vi.waitFor(() => expect(answers).toHaveLength(i + 1));
    answers[i]!.next(done);
    answers[i]!.complete();
  };
  await answer(0);
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  expect([changes.progress(), isHeldBack()]).toEqual([{ done: 1, count: 3 }, true]);
  // Leaving for a reload still asks while a change is running; after a logout nothing holds the
  // page back.
  TestBed.inject(ReloadService).isLeaving = true; // as for another language
  expect(isHeldBack()).toBe(true);
  TestBed.inject(AuthPersistenceService).isLoggedOut = true;
  expect(isHeldBack()).toBe(false);

  // The first service still waits for its second answer here. The new one knows about the one
  // person done, so the progress has to outlive the injector, and it is kept for each
  // organisation.
  const reloaded = TestBed.resetTestingModule() && start();
  expect([reloaded.report('expo')?.text, reloaded.report('other')]).toEqual([expect.stringMatching(/^Done: 1 of 3\. Then/), undefined]);

  // Stopping does not abandon the request under way: its answer still counts, which makes 2 of 3,
  // and the third person is returned without a request.
  changes.stop();
  await answer(1);
  expect(await end).toEqual([ids[2]]);
  expect([changes.report('expo')?.text, changes.progress(), isHeldBack(), answers.length]).toEqual(['Done: 2 of 3', undefined, false, 2]);
  // The report of a run that has ended is not there after another reload.
  expect((TestBed.resetTestingModule() && start()).report('expo')).toBeUndefined();
});
