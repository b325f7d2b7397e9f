import { Clipboard } from '@angular/cdk/clipboard';
import { TestBed } from '@angular/core/testing';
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
