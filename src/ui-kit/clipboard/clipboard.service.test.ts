/*
 * Checks which way a text takes to the clipboard and which notice the user gets. The CDK
 * clipboard, the toasts and the browser's own clipboard are replaced by mocks, so each test can
 * let a way succeed or fail. The tests go from plain copying over the phone app to a text that
 * arrives later as a promise.
 */
import { Clipboard } from '@angular/cdk/clipboard';
import { TestBed } from '@angular/core/testing';
import { log } from '@core/log/logger';
import { inFakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { ToastService } from '../toasts/toast.service';
import { ClipboardService } from './clipboard.service';

it.each([
  ['copyText', true, 'Text copied'],
  ['copyText', false, 'Unable to copy'],
  ['copyLink', true, 'Link copied'],
  ['copyLink', false, 'Copying link failed'],
] as const)('%s says so when it works or not (%s): %s', (copy, works, message) => {
  const clipboard = { copy: vi.fn(() => works) };
  const toasts = { simple: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      { provide: Clipboard, useValue: clipboard },
      { provide: ToastService, useValue: toasts },
    ],
  });
  // Without the app's plugin the copy is synchronous, so the notice can be checked right after the
  // call.
  TestBed.inject(ClipboardService)[copy]('https://mivora.test');
  expect(clipboard.copy).toHaveBeenCalledExactlyOnceWith('https://mivora.test');
  expect(toasts.simple).toHaveBeenCalledExactlyOnceWith(message);
});

it.each([
  { platform: 'android', works: true, byPlugin: 1, message: 'Text copied' },
  { platform: 'android', works: false, byPlugin: 1, message: 'Unable to copy' },
  { platform: 'ios', works: true, byPlugin: 0, message: 'Text copied' },
] as const)('copies in the app for $platform: $message', async ({ platform, works, byPlugin, message }) => {
  // A failure of the plugin is also logged; the mock keeps that out of the test output.
  vi.spyOn(log, 'error').mockReturnValue();
  const [copy, simple] = [vi.fn(() => true), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: Clipboard, useValue: { copy } },
      { provide: ToastService, useValue: { simple } },
    ],
  });
  const { service, clipboard } = inFakePhoneShell(ClipboardService, platform);
  if (!works) clipboard.copy.mockRejectedValue(new Error('denied'));
  service.copyText('EXPO');
  // copyText returns nothing to await, and the plugin answers later, so the notice has to be
  // polled for.
  await vi.waitFor(() => expect(simple).toHaveBeenCalledExactlyOnceWith(message));
  // Exactly one way is used: the plugin on android, the CDK clipboard on ios. A failed plugin does
  // not fall back to the other.
  expect([clipboard.copy.mock.calls.length, copy.mock.calls.length]).toEqual([byPlugin, 1 - byPlugin]);
});

describe('a text that is still being fetched', () => {
  const address = 'https://mivora.test';

  /** A browser that takes the promise of a text, or refuses it. */
  function copyFetched(text: Promise<string | undefined>, isRefused = false) {
    const taken = vi.fn<(length: number) => void>();
    // Awaits the content as a browser would, so a promise without a text rejects the write. The
    // size is recorded only once the text has arrived.
    const write = vi.fn(async ([item]: readonly { readonly content: Promise<Blob> }[]) => {
      if (isRefused) throw new Error('denied');
      taken((await item!.content).size);
    });
    vi.stubGlobal(
      'ClipboardItem',
      class {
        readonly content: Promise<Blob>;
        constructor(data: { readonly 'text/plain': Promise<Blob> }) {
          this.content = data['text/plain'];
          // A refused write never reads the content. This handler keeps a rejection from being
          // reported as unhandled then.
          this.content.catch(() => {});
        }
      },
    );
    vi.stubGlobal('navigator', { clipboard: { write } });
    const [copy, simple] = [vi.fn(() => true), vi.fn()];
    TestBed.configureTestingModule({
      providers: [
        { provide: Clipboard, useValue: { copy } },
        { provide: ToastService, useValue: { simple } },
      ],
    });
    // The stubs must be in place by now, because the service looks for ClipboardItem when it is
    // called.
    const copied = TestBed.inject(ClipboardService).copyFetched(text);
    return { copied, write, taken, copy, simple };
  }

  afterEach(() => vi.unstubAllGlobals());

  it('is handed to the browser at once, while the press still counts', async () => {
    let arrive = (_text: string) => {};
    const { copied, write, taken, simple } = copyFetched(new Promise((resolve) => (arrive = resolve)));
    // The text is still pending: the write has begun, but nothing is announced yet.
    expect([write.mock.calls.length, simple.mock.calls.length]).toEqual([1, 0]);
    arrive(address);
    await copied;
    // The blob's size equals the length of the string because the address is plain ASCII.
    expect([taken.mock.calls, simple.mock.calls]).toEqual([[[address.length]], [['Text copied']]]);
  });

  it('is copied in the old way where the browser refuses that', async () => {
    const { copied, copy, simple } = copyFetched(Promise.resolve(address), true);
    await copied;
    expect([copy.mock.calls, simple.mock.calls]).toEqual([[[address]], [['Text copied']]]);
  });

  // The write fails for want of a text, which must neither start the old way nor show an error.
  it('leaves the clipboard alone if there is none', async () => {
    const { copied, taken, copy, simple } = copyFetched(Promise.resolve(undefined));
    await copied;
    expect([taken, copy, simple].flatMap((it) => it.mock.calls)).toEqual([]);
  });
});
