/*
 * Checks what a bug report contains, and what becomes of the log after success, failure and
 * clearing. A fake console feeds the real log service, and a fake `post` records the request and
 * answers at once, so each expectation can follow its event directly.
 */
import { TestBed } from '@angular/core/testing';
import { LogService } from '@core/log/log.service';
import { captureConsole } from '@core/log/console-log-store';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { StartupTaskQueueService } from '@navigation/startup/startup-task-queue.service';
import { of } from 'rxjs';
import { type BugreportPrefsView, BugreportPrefsViewModel } from './bugreport-prefs.view-model';

describe('a bug report', () => {
  const post = vi.fn();
  const target = { debug: vi.fn(), info: vi.fn(), log: vi.fn(), warn: vi.fn(), error: vi.fn() };
  let view: BugreportPrefsView;
  let viewModel: BugreportPrefsViewModel;

  beforeEach(() => {
    post.mockReset();
    // Must be in place before the view model is injected, since that reads the log.
    vi.stubGlobal('consoleLogStore', captureConsole(target));
    // One task with two transitions, which has to become two lines of the report.
    const currentHistory = ['STARTED', 'FINISHED'].map((transition) => ({ time: new Date(), task: { name: 'Initial route' }, transition }));
    TestBed.configureTestingModule({
      providers: [
        BugreportPrefsViewModel,
        { provide: HttpApiCallService, useValue: { post } },
        { provide: StartupTaskQueueService, useValue: { currentHistory } },
      ],
    });
    // Written before the view model exists, so it is part of the log that the first view shows.
    target.warn('a line');
    viewModel = TestBed.inject(BugreportPrefsViewModel);
    viewModel.view.subscribe((it) => (view = it));
  });
  afterEach(() => vi.unstubAllGlobals());

  // Sets the answer, sends, and returns the body of the request, the second argument of `post`.
  const send = (answer: object, note = '') => {
    post.mockReturnValue(of(answer));
    viewModel.handle({ type: 'SEND', note });
    return post.mock.lastCall?.[1];
  };

  it('contains the log, the start of the app and the device, and no link that logs in', () => {
    const report = send({ success: true }, 'This fails: https://x.test/#/link-auth/account/SECRET/HOME');
    expect(post.mock.lastCall?.[0]).toMatchObject({ url: '/api/v1/bug/report' });
    expect(report).toMatchObject({
      log: [{ level: 'WARN', message: 'a line', date: expect.any(Number) }],
      startupTask: [{ message: 'Initial route (STARTED)' }, { message: 'Initial route (FINISHED)' }],
      note: 'This fails: https://x.test/#/link-auth/account/…/HOME',
      info: { userAgent: navigator.userAgent },
    });
    // Success empties the log on the page as well as the one in the service.
    expect(view).toMatchObject({ isSent: true, log: [], error: undefined });
    expect(TestBed.inject(LogService).list()).toEqual([]);
  });

  // A refusal must leave the log alone, or the second report would arrive without its lines.
  it('can be sent again with the same log when it has failed', () => {
    send({ success: false, message: 'Not now' });
    expect(view).toMatchObject({ isSent: false, inProgress: false, error: 'Not now', log: [{ message: 'a line' }] });
    expect(send({ success: true }).log).toMatchObject([{ message: 'a line' }]);
  });

  it('has no line from before the log was cleared', () => {
    // Written after the view model has read the log, so clearing must reach newer lines too.
    target.info('another line');
    viewModel.handle({ type: 'CLEAR_LOG' });
    expect(view.log).toEqual([]);
    expect(send({ success: true }).log).toEqual([]);
  });
});
