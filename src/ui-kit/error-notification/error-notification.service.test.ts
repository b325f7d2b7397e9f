import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@core/config/config.service';
import { notCertain } from '@core/requests/http-api-call.service';
import { followScreen } from '@core/leaving/left-screen';
import { connectionFailed, OutageError } from '@core/requests/outage';
import { ReloadService } from '@core/session/reload.service';
import { SECOND } from '@core/time/time-units';
import type { Outcome } from '@core/view-model/user-action';
import { map, of, Subject } from 'rxjs';
import { CallGuardService } from '../dialogs/call-guard.service';
import type { GenericDialogOptions } from '../dialogs/generic-dialog.component';
import { GenericDialogService } from '../dialogs/generic-dialog.service';
import { ErrorNotificationService } from './error-notification.service';
import { settled as inOneAnswer } from '@core/requests/doubts';

describe('ErrorNotificationService', () => {
  let opened: { options: GenericDialogOptions; closed: Subject<unknown> }[];
  const force = vi.fn();
  let errors: ErrorNotificationService;

  const titles = () => opened.map(({ options }) => options.title);
  const settled = () => vi.runAllTimersAsync();
  const close = async (result?: unknown) => {
    opened.at(-1)!.closed.next(result);
    await settled();
  };

  beforeEach(() => {
    vi.useFakeTimers();
    opened = [];
    force.mockReset();
    vi.spyOn(console, 'error').mockReturnValue();
    const open = (options: GenericDialogOptions) => {
      const closed = new Subject<unknown>();
      opened.push({ options, closed });
      return closed;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: GenericDialogService, useValue: { open } },
        { provide: ReloadService, useValue: { force } },
        { provide: ConfigService, useValue: { supportEmail: 'help@example.test' } },
      ],
    });
    errors = TestBed.inject(ErrorNotificationService);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('shows only the popup of the action that met an outage', async () => {
    errors.showServiceNotAvailablePopup();
    await Promise.resolve();
    void errors.showErrorPopup('Your rating could not be saved.');
    await settled();
    await close();
    expect(opened.map(({ options }) => options.text)).toEqual(['Your rating could not be saved.']);
  });

  it('shows no outage to somebody who has closed the popup of the action before', async () => {
    const failedAt = performance.now();
    void errors.showErrorPopup('Your rating could not be saved.');
    await settled();
    await close();
    errors.showServiceNotAvailablePopup(failedAt);
    await settled();
    expect(opened).toHaveLength(1);
  });

  it('adds no lost connection to the popup of an outage', async () => {
    errors.showServiceNotAvailablePopup();
    await settled();
    void errors.showErrorPopup(new OutageError());
    void errors.follow(of({ success: false, message: connectionFailed }));
    await close();
    expect(titles()).toEqual(['Service currently not reachable']);
    void errors.showErrorPopup(new OutageError());
    await settled();
    expect(opened[1]?.options.text).toBe(connectionFailed);
  });

  it('adds to the popup of an outage what nobody knows to be done', async () => {
    errors.showServiceNotAvailablePopup();
    await settled();
    void errors.follow(of({ success: false, message: notCertain, isUncertain: true, isOutage: true }));
    await close();
    expect(opened[1]?.options.text).toBe(notCertain);
  });

  it('shows one popup at a time, and none twice', async () => {
    errors.showServiceNotAvailablePopup();
    errors.showServiceNotAvailablePopup();
    await settled();
    void errors.showErrorPopup('Row 3 has no name', 'Invalid CSV');
    void errors.showErrorPopup('Row 3 has no name', 'Invalid CSV');
    void errors.showErrorPopup('Link invalid');
    errors.showServiceNotAvailablePopup();
    await settled();
    expect(titles()).toEqual(['Service currently not reachable']);
    await close();
    expect(titles().slice(1)).toEqual(['Invalid CSV']);
    await close();
    expect(titles().slice(2)).toEqual(['We are sorry - something went wrong']);
    expect(opened[2]!.options.text).toBe('Link invalid');
    await close();

    errors.showServiceNotAvailablePopup();
    await settled();
    expect(titles().slice(3)).toEqual(['Service currently not reachable']);
  });

  it.each([
    { ends: [{ success: true }], isClosed: true, texts: [connectionFailed] },
    { ends: [{ success: true }, { success: false, message: connectionFailed }], isClosed: false, texts: [connectionFailed] },
    { ends: [{ success: false, message: 'It is full.' }], isClosed: true, texts: [connectionFailed, 'It is full.'] },
  ])('says how what had no answer has ended: $ends', async ({ ends, isClosed, texts }) => {
    const answers = new Subject<void>();
    for (const end of ends) {
      const late = answers.pipe(map(() => end));
      void errors.follow<Outcome>(inOneAnswer(of({ success: false, message: connectionFailed, isUncertain: true, late })));
    }
    await settled();
    const over = vi.fn();
    opened[0]!.options.isOver!.subscribe(() => {
      over();
      opened[0]!.closed.next(undefined);
    });
    answers.next();
    await settled();
    expect(over).toHaveBeenCalledTimes(isClosed ? 1 : 0);
    expect(opened.map(({ options }) => options.text)).toEqual(texts);
  });

  it.each([
    ['on the same screen', '#/people?search=ben', 'People', connectionFailed],
    ['on the same screen, under another heading', '#/people', 'Everybody', connectionFailed],
    ['on another screen', '#/news', 'News', `This is about what you did while the page “People” was open. ${connectionFailed}`],
  ])('names the screen of what has failed only to whoever has left it: %s', async (_, hash, heading, text) => {
    location.hash = '#/people';
    followScreen('People');
    const answer = new Subject<Outcome>();
    void errors.follow(answer);
    location.hash = hash;
    followScreen(heading);
    answer.next({ success: false, message: connectionFailed });
    answer.complete();
    await settled();
    expect(opened[0]!.options.text).toBe(text);
  });

  it('tells of a failure once, also if the user goes on before it turns out that nobody knows more', async () => {
    followScreen('People');
    const reply = { success: false, message: connectionFailed, isUncertain: true } as const;
    const late = new Subject<typeof reply>();
    const told = vi.fn();
    void errors.follow<Outcome>(inOneAnswer(of({ ...reply, late }))).then(told);
    await settled();
    expect(told).toHaveBeenCalledExactlyOnceWith(false); // what showed the change as made takes it back
    await close('ack');
    location.hash = '#/elsewhere';
    followScreen('News');
    late.next(reply);
    await settled();
    expect(opened).toHaveLength(1);
  });

  it('lets the caller go on when the user has closed the popup', async () => {
    const done = vi.fn();
    void errors.showErrorPopup('Link invalid').then(done);
    await settled();
    expect(done).not.toHaveBeenCalled();
    await close('ack');
    expect(done).toHaveBeenCalled();
  });

  it('reloads the page on "Reload", and only then', async () => {
    errors.showGenericErrorPopup();
    await settled();
    expect(opened[0]!.options.text).toMatch(/contact us at help@example\.test$/);
    await close('');
    expect(force).not.toHaveBeenCalled();

    errors.showGenericErrorPopup();
    await settled();
    await close(opened[1]!.options.submitButton?.action);
    expect(force).toHaveBeenCalledExactlyOnceWith(location.href);
  });

  it('says that a page load waits, also after Back, until the server sends the page', async () => {
    const goOn = vi.fn();
    const pages = ['<title>Welcome to our Wi-Fi</title>', '<kiv-mivora-app>'];
    vi.spyOn(window, 'fetch').mockImplementation(async () => new Response(pages[0]));
    void errors.waitForNetwork(goOn);
    await vi.advanceTimersByTimeAsync(SECOND);
    expect(titles()).toEqual(['No network connection']);
    opened[0]!.closed.complete();
    await vi.advanceTimersByTimeAsync(SECOND);
    expect([titles().length, goOn.mock.calls.length]).toEqual([2, 0]);
    pages.shift();
    dispatchEvent(new Event('online'));
    await vi.advanceTimersByTimeAsync(0);
    expect(goOn).toHaveBeenCalledOnce();
  });

  it('asks before "Reload" ends a call', async () => {
    TestBed.inject(CallGuardService).begin({});
    errors.showGenericErrorPopup();
    await settled();
    await close('force-reload');
    await vi.waitFor(() => expect(titles()[1]).toBe('Leave the call?'));
    await close();
    expect(force).not.toHaveBeenCalled();
  });
});
