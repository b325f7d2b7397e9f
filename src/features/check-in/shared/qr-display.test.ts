import { TestBed } from '@angular/core/testing';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { QrDisplayComponent } from './qr-display.component';

afterEach(() => void vi.useRealTimers());

it('offers a new code once the old one has expired', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-01T12:00Z') });
  TestBed.configureTestingModule({ providers: [provideIcons()] });
  const fixture = TestBed.createComponent(QrDisplayComponent);
  const textAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    fixture.detectChanges();
    return fixture.nativeElement.textContent.trim();
  };
  expect(await textAfter(0)).toBe('QR code expires in 01:00');
  expect(await textAfter(59)).toBe('QR code expires in 00:01');
  expect(await textAfter(1)).toBe('Refresh');
  fixture.nativeElement.querySelector('button').click();
  expect(await textAfter(1)).toBe('QR code expires in 00:59');
});
