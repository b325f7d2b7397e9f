/*
 * Feeds texts to the scanner's view model in place of a camera, and checks what reaches `open`,
 * what the view says and when a code is taken again. `start` wires the model to fakes of the
 * camera, the configuration and the backend, and records the views it emits. Its `scan` sends one
 * code and lets the answer arrive; `view` gives the newest view. The clock is fake, so pauses of
 * seconds pass by advancing it. A model remembers the codes it has handled, which is why the texts
 * and the order of the scans matter within a test.
 */
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { setTabVisible } from '@core/config/browser-tab-visibility.testing';
import { CameraService } from '@core/config/camera.service';
import { APP_CONFIG } from '@core/config/config.service';
import { RepeatableLinkError } from '@core/hyperlinks/hyperlink-error';
import { encodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { log } from '@core/log/logger';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { UserError } from '@core/requests/refusal';
import { finalize, NEVER, Observable, of } from 'rxjs';
import { type QrCodeScannerOptions, type QrCodeScannerView, QrCodeScannerViewModel } from './qr-code-scanner.view-model';

const token = encodeHyperlink({ actionType: 'CONTACT_REQUEST', profileId: 'ada' }, 'x'.repeat(43));
/**
 * Is taken for a link of ours but cannot be decoded: the table expects `Invalid QR code` for it,
 * not `Unknown QR code`.
 */
const broken = `a.e30.${'x'.repeat(43)}`;
/**
 * The view model reads just the label of the first video track, so this one method is enough of a
 * stream.
 */
const picture = { getVideoTracks: () => [{ label: 'Back camera' }] } as unknown as MediaStream;

function start(camera: CameraService['picture'] = of(picture), shell: readonly Provider[] = []) {
  let running = 0;
  // Counts the subscribers of the camera: up on subscription, down when the source completes or
  // fails, or when the subscriber leaves.
  const counted: CameraService['picture'] = new Observable((subscriber) => {
    running++;
    return camera.pipe(finalize(() => running--)).subscribe(subscriber);
  });
  // `shell` comes last because Angular uses the last provider of a token, so a test can replace
  // the ones above.
  TestBed.configureTestingModule({
    providers: [
      QrCodeScannerViewModel,
      {
        provide: APP_CONFIG,
        useValue: { isNativeShell: false, backendServer: 'https://mivora.test', frontendServer: 'https://app.mivora.test' },
      },
      { provide: CameraService, useValue: { picture: counted, cameras: of([]), tryAgain: vi.fn() } },
      { provide: HttpApiCallService, useValue: { post: () => of({ success: false, reason: 'NOT_FOUND' }) } },
      ...shell,
    ],
  });
  const viewModel = TestBed.inject(QrCodeScannerViewModel);
  const views: QrCodeScannerView[] = [];
  // The view is lazy: nothing asks for the camera until this subscription. It has to precede the
  // scans for their views to be recorded.
  viewModel.view.subscribe((view) => views.push(view));
  const open = vi.fn<QrCodeScannerOptions['open']>(async () => ({ status: 'SCANNING' }));
  const scan = async (text: string, options: Partial<QrCodeScannerOptions> = {}) => {
    // `handle` returns before the answer is in. Advancing by 0 ms lets pending promises settle
    // without moving the clock, so the timeouts under test can be counted from the scan. `options`
    // is spread last and can replace the defaults.
    viewModel.handle({ type: 'SCAN', text }, { target: 'AUTO', open, back: () => undefined, ...options });
    await vi.advanceTimersByTimeAsync(0);
  };
  return { open, scan, view: () => views.at(-1), isRunning: () => running > 0, viewModel };
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(log, 'debug').mockReturnValue();
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

// An expected array is what `open` must receive. An expected string is the message to be shown,
// and then `open` must not be called.
it.each<[string, string, Partial<QrCodeScannerOptions>, readonly unknown[] | string]>([
  ['a ticket', 'T1001', {}, ['T1001']],
  ['a ticket where tickets are expected', 'T1001', { target: 'TICKET' }, ['T1001']],
  ['another text where tickets are expected', 'Hello', { target: 'TICKET' }, 'Not a valid ticket code'],
  ['an address of another site', 'https://other.test/', {}, ['https://other.test/']],
  ['our own link', `https://app.mivora.test/#/action/${token}`, {}, [token]],
  ['our own link, to decode', `https://app.mivora.test/#/action/${token}`, { decodeHyperlink: true }, [token, 'CONTACT_REQUEST']],
  ['our own link where any text is expected', `https://mivora.test/${token}`, { target: 'EXTERNAL' }, [`https://mivora.test/${token}`]],
  ['another text where links are expected', 'Hello', { target: 'HYPERLINK' }, 'Unknown QR code'],
  [
    'an address of another site where links are expected',
    'https://other.test/',
    { target: 'HYPERLINK', decodeHyperlink: true },
    'Unknown QR code',
  ],
  ['a broken link', `https://mivora.test/#/action/${broken}`, { decodeHyperlink: true }, 'Invalid QR code: Link invalid.'],
])('takes %s', async (_, text, options, expected) => {
  const { open, scan, view } = start();
  await scan(text, options);
  // A decoded link adds its action type, which tells `[token, 'CONTACT_REQUEST']` from the bare
  // `[token]`. The default `open` answers without a message, so the `??` below falls through to
  // the recorded call.
  const opened = open.mock.calls.map(([code, link]) => (link ? [code, link.action.actionType] : [code]));
  expect(view()?.message ?? opened[0]).toEqual(expected);
  expect(opened).toHaveLength(typeof expected === 'string' ? 0 : 1);
});

it('takes a code again only after its time', async () => {
  const { open, scan } = start();
  // 0 counts as no timeout: the code stays handled, and even the third scan is ignored. With 5000
  // the scan at 4900 ms is ignored, and after 100 ms more the code is released, so the third scan
  // opens it. The texts `T1000` and `T1005000` differ because both rounds use the same model.
  for (const duplicateTimeout of [0, 5000]) {
    open.mockClear();
    const text = `T100${duplicateTimeout}`;
    await scan(text, { duplicateTimeout });
    await vi.advanceTimersByTimeAsync(4_900);
    await scan(text, { duplicateTimeout });
    expect(open).toHaveBeenCalledTimes(1);
    await vi.advanceTimersByTimeAsync(100);
    await scan(text, { duplicateTimeout });
    expect(open).toHaveBeenCalledTimes(duplicateTimeout ? 2 : 1);
  }
});

it('shows the answer to the newest code, and stops the camera when the screen has what it needs', async () => {
  const { isRunning, open, scan, view } = start();
  await scan('Hello', { target: 'TICKET' });
  await scan('T1001', { target: 'TICKET' });
  // The answer to the ticket has no message and replaces the refusal of `Hello`.
  expect(view()).toMatchObject({ status: 'SCANNING', message: undefined, cameraLabel: 'Back camera' });

  let answer!: (state: { status: 'SCANNING'; message: string }) => void;
  // Keeps `T1003` waiting for its answer. A promise runs its executor at once, so `answer` is
  // assigned before the scan.
  open.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await scan('T1003', { target: 'TICKET' });
  await scan('Bye', { target: 'TICKET' });
  answer({ status: 'SCANNING', message: 'Too late' });
  await vi.advanceTimersByTimeAsync(0);
  // `Bye` became the newest code while `T1003` was waiting, so the late answer does not reach the
  // view.
  expect(view()?.message).toBe('Not a valid ticket code');

  open.mockResolvedValue({ status: 'SCAN_SUCCESS', message: 'Added to contacts' });
  await scan('T1002');
  expect(view()).toMatchObject({ status: 'SCAN_SUCCESS', message: 'Added to contacts', picture: undefined });
  expect(isRunning()).toBe(false);
});

it('refuses a code again once somebody else has shown theirs, whose answer may still come', async () => {
  const { open, scan, view } = start();
  const refuse = vi.fn();
  // In each round the first `Hello` is refused and the second ignored, because no new code came
  // between them. The ticket then overtakes `Hello`, so the third one is refused again, and this
  // uses up the overtaking: the fourth is ignored. The repeated ticket has no answer yet, so there
  // is nothing to say again. The second round passes `refuse`, which gives the 2 calls expected
  // below.
  for (const options of [{}, { refuse }]) {
    let answer!: (state: { status: 'SCANNING' }) => void;
    open.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    const ticket = options.refuse ? 'T1001' : 'T1002';
    for (const text of ['Hello', 'Hello', ticket, 'Hello', ticket, 'Hello'])
      await scan(text, { target: 'TICKET', duplicateTimeout: 5000, ...options });
    answer({ status: 'SCANNING' });
    // Lets the timeout of `Hello` run out, so that the next round starts with it as a new code.
    await vi.advanceTimersByTimeAsync(5000);
    if (!options.refuse) expect(view()?.message).toBe('Not a valid ticket code');
  }
  expect(refuse).toHaveBeenCalledTimes(2);
  expect(open).toHaveBeenCalledTimes(2);

  // `refuseAgain` works for a code that went through `open`, too. `T1004` comes in between, so the
  // next `T1003` calls `refuse` (2 + 1 = 3) and the last one does not. `open` gets one call for
  // each of the two tickets (2 + 2 = 4).
  open.mockResolvedValueOnce({ status: 'SCANNING', refuseAgain: refuse });
  for (const text of ['T1003', 'T1003', 'T1004', 'T1003', 'T1003']) await scan(text, { duplicateTimeout: 5000 });
  expect(refuse).toHaveBeenCalledTimes(3);
  expect(open).toHaveBeenCalledTimes(4);
});

it.each([
  [new UserError('Link expired.'), 'Link expired.'],
  [new Error('broken'), 'We are sorry - something went wrong'],
])('goes on scanning when a code cannot be opened, and says why: %s', async (error, message) => {
  // The plain `Error` goes to Angular's `ErrorHandler`, which writes to the console.
  vi.spyOn(console, 'error').mockReturnValue();
  const { open, scan, view } = start();
  open.mockRejectedValue(error);
  await scan('T1001');
  expect(view()).toMatchObject({ status: 'SCANNING', message, picture });
});

it('takes a code again, after a pause, when the backend has not answered', async () => {
  const { open, scan, view } = start();
  open.mockRejectedValue(new RepeatableLinkError('Network connection failed'));
  // The scans come at 0, 1500 and 3000 ms. The first failure starts a pause of 3 seconds, so the
  // second scan is ignored and the third opens the code again, although no `duplicateTimeout` is
  // given.
  for (const count of [1, 1, 2]) {
    await scan('T1001');
    expect([view()?.message, open.mock.calls.length]).toEqual(['Network connection failed', count]);
    await vi.advanceTimersByTimeAsync(1_500);
  }
});

it('has no view before the user has answered, and then says why there is no camera', () => {
  expect(start(of(undefined)).view()).toBeUndefined();
  // A testing module cannot be configured again once something was injected from it, and `start`
  // does both.
  TestBed.resetTestingModule();
  expect(start(of('REFUSED')).view()).toMatchObject({
    status: 'CAMERA_NOT_FOUND',
    error: 'Camera not allowed',
    advice: expect.stringContaining('Allow the camera'),
  });
});

it('leads to the settings of the phone if its app may not use the camera', async () => {
  const { diagnostic, providers, ready } = fakePhoneShell();
  const { view, viewModel } = start(of('REFUSED'), providers);
  ready();
  expect(view()).toMatchObject({ needsSettings: true, advice: expect.not.stringContaining('browser') });
  // This event reads nothing from the options, so an empty object will do.
  viewModel.handle({ type: 'OPEN_SETTINGS' }, {} as QrCodeScannerOptions);
  await vi.advanceTimersByTimeAsync(0);
  expect(diagnostic.switchToSettings).toHaveBeenCalledExactlyOnceWith('app');
});

it('runs the camera only while the page can be seen', () => {
  // `NEVER` holds its subscriber without completing, so the count follows the visibility of the
  // page alone. A source like `of(…)` completes at once and would take the count back to 0.
  const { isRunning } = start(NEVER);
  setTabVisible(false);
  expect(isRunning()).toBe(false);
  setTabVisible(true);
  expect(isRunning()).toBe(true);
});
