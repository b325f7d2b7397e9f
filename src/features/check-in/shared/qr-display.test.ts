/*
 * Opens the dialog under fake timers and reads its text from the document as time is moved on. The
 * steps add up: 1, 59 and 60 seconds after opening, then one second into the new period.
 */
import { TestBed } from '@angular/core/testing';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { QrDisplayDialogService } from './qr-display.component';

afterEach(() => void vi.useRealTimers());

it('counts down to the end of a code, and then offers a new one', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-01T12:00Z') });
  TestBed.configureTestingModule({ providers: [provideIcons()] });
  const display = TestBed.inject(QrDisplayDialogService);
  display.show();
  // The second call must not add a dialog, hence the expected length of 1 below.
  display.show();
  const codes = document.getElementsByClassName('code');
  const textAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    TestBed.tick();
    return codes[0]!.textContent.trim();
  };
  expect(await textAfter(1)).toBe('QR code expires in 00:59');
  expect(codes).toHaveLength(1);
  expect(await textAfter(58)).toBe('QR code expires in 00:01');
  expect(await textAfter(1)).toBe('Refresh');
  codes[0]!.querySelector('button')!.click();
  expect(await textAfter(1)).toBe('QR code expires in 00:59');
});
