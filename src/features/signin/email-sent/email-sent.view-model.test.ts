/*
 * Checks, on fake time, when the resend button is disabled, which error is shown and whether a
 * password login is offered. The open helper builds the view model on a faked auth info reply,
 * records its views and sets the parameters; the tests then send RESEND with a reply of their
 * choice and move the clock. Expectations look at the latest view only.
 */
import { TestBed } from '@angular/core/testing';
import { authApi } from '@core/session/auth.api';
import { type Observable, of, Subject } from 'rxjs';
import { provideSignin } from '../signin.testing';
import { type EmailSentView, EmailSentViewModel } from './email-sent.view-model';

const email = 'ada@sample.test';

describe('EmailSentViewModel', () => {
  // Must come before the view model is created, because its rests are RxJS timers that would
  // otherwise run on real time.
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // The rest on opening defaults to 0, so RESEND works at once; the rest after each reply is fixed
  // at 3000 ms.
  function open(info: object, rest = 0) {
    TestBed.configureTestingModule({ providers: [provideSignin({ [authApi.info.url]: info }), EmailSentViewModel] });
    const viewModel = TestBed.inject(EmailSentViewModel);
    const views: EmailSentView[] = [];
    viewModel.view.subscribe((view) => views.push(view));
    const send = vi.fn();
    viewModel.params.set({ email, send, rest: { first: rest, then: 3000 } });
    // The reply has to be set before the event, because handling RESEND calls send straight away.
    const resend = (reply: Observable<{ readonly success: boolean; readonly message?: string }>) => {
      send.mockReturnValue(reply);
      viewModel.handle({ type: 'RESEND' });
    };
    return { resend, view: () => views.at(-1) };
  }

  it.each([
    [{ isRegistered: true, isPasswordEnabled: true }, true],
    [{ isRegistered: true, isPasswordEnabled: false }, false],
    [{ isRegistered: false }, false],
    [{ success: false }, false],
  ])('knows of %j whether the account has a password: %s', (info, isPasswordEnabled) => {
    expect(open(info).view()).toMatchObject({ isPasswordEnabled });
  });

  it('rests when it opens, while it sends and for a while after that', () => {
    const { resend, view } = open({}, 1000);
    vi.advanceTimersByTime(999);
    expect(view()?.inProgress).toBe(true);
    vi.advanceTimersByTime(1);
    expect(view()?.inProgress).toBe(false);

    const reply = new Subject<{ readonly success: boolean }>();
    resend(reply);
    // Much longer than either rest, which shows that the pending reply alone keeps the button
    // disabled.
    vi.advanceTimersByTime(9000);
    expect(view()?.inProgress).toBe(true);
    reply.next({ success: true });
    reply.complete();
    // The 3000 ms count from the reply, not from the click: still disabled at 2999, enabled one
    // millisecond later.
    vi.advanceTimersByTime(2999);
    expect(view()?.inProgress).toBe(true);
    vi.advanceTimersByTime(1);
    expect(view()).toMatchObject({ inProgress: false, error: undefined });
  });

  it('says so when an e-mail could not be sent again, until the next one', () => {
    const { resend, view } = open({});
    resend(of({ success: false, message: 'Network connection failed; please retry' }));
    // A refused reply starts the rest as well. Without this step the second RESEND would be
    // ignored and the old error would stay.
    vi.advanceTimersByTime(3000);
    expect(view()).toMatchObject({ inProgress: false, error: 'Network connection failed; please retry' });
    resend(of({ success: true }));
    expect(view()?.error).toBeUndefined();
  });
});
