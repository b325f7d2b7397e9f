/*
 * Tests the view model of the notifications against a fake account service: what is sent for a
 * change, and what the view shows before and after the answer. The account never changes here, so
 * a difference in the view stems from the unsaved values alone. Each test decides by a subject
 * when, and whether, the backend answers.
 */
import { TestBed } from '@angular/core/testing';
import type { Mutation } from '@core/store/mutation';
import { readAccount, ReminderNotification, WantEmail } from '@repositories/account/account-model';
import { AccountService } from '@repositories/account/account.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { NEVER, of, Subject } from 'rxjs';
import { type NotificationPrefsView, NotificationPrefsViewModel } from './notification-prefs.view-model';

describe('the choice of notifications', () => {
  const update = vi.fn();
  let answer: Subject<Mutation>;
  let view: NotificationPrefsView;
  let viewModel: NotificationPrefsViewModel;

  beforeEach(() => {
    answer = new Subject();
    // The reset also removes the return value of the mock, so it is set again, with the new
    // subject.
    update.mockReset().mockReturnValue(answer);
    const account = readAccount({ wantEmail: 'ALL', chatConfig: { preferWindowChat: true } }, '');
    TestBed.configureTestingModule({
      providers: [
        NotificationPrefsViewModel,
        { provide: AccountService, useValue: { account: of(account), update } },
        { provide: GenericDialogService, useValue: { open: () => NEVER } },
      ],
    });
    viewModel = TestBed.inject(NotificationPrefsViewModel);
    // Keeps the latest view, so that the tests can read it without waiting.
    viewModel.view.subscribe((it) => (view = it));
  });

  it('sends only what was changed', () => {
    // Not awaited, as no answer comes in this test. The update is called before handle first
    // waits, so the calls are there at once.
    void viewModel.handle({ type: 'CHANGE', changes: { wantEmail: WantEmail.NO_CHAT } });
    void viewModel.handle({ type: 'CHANGE', changes: { reminder: ReminderNotification.AT_START } });
    void viewModel.handle({ type: 'CHANGE', changes: { preferWindowChat: false } });
    // Each call has one argument, so flat turns the lists of arguments into one list of changes.
    expect(update.mock.calls.flat()).toEqual([
      { wantEmail: 'WantEmail.NO_CHAT' },
      { wantReminderNotification: 'AT_START' },
      { chatConfig: { preferWindowChat: false } },
    ]);
  });

  it('shows a choice at once, and the old one again after a refusal', async () => {
    const done = viewModel.handle({ type: 'CHANGE', changes: { wantEmail: WantEmail.NONE } });
    expect(view.preferences?.wantEmail).toBe(WantEmail.NONE);
    answer.next({ status: 'ERROR', message: 'Not now' });
    answer.complete();
    // The unsaved value goes only after the answer has been dealt with, so the old choice shows no
    // earlier than this.
    await done;
    expect(view.preferences?.wantEmail).toBe(WantEmail.ALL);
  });
});
