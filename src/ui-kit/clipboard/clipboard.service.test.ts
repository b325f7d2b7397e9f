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
  TestBed.inject(ClipboardService)[copy]('https://mivora.test');
  expect(clipboard.copy).toHaveBeenCalledExactlyOnceWith('https://mivora.test');
  expect(toasts.simple).toHaveBeenCalledExactlyOnceWith(message);
});

it.each([
  { platform: 'android', works: true, byPlugin: 1, message: 'Text copied' },
  { platform: 'android', works: false, byPlugin: 1, message: 'Unable to copy' },
  { platform: 'ios', works: true, byPlugin: 0, message: 'Text copied' },
] as const)('copies in the app for $platform: $message', async ({ platform, works, byPlugin, message }) => {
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
  await vi.waitFor(() => expect(simple).toHaveBeenCalledExactlyOnceWith(message));
  expect([clipboard.copy.mock.calls.length, copy.mock.calls.length]).toEqual([byPlugin, 1 - byPlugin]);
});
