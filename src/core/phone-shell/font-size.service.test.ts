/*
 * Feeds FontSizeService a made-up body text size and reads the font size that it sets on the root
 * element. The size is measured once at the start and again on each resume, so a test sets
 * bodySize before start() and may change it afterwards. The root element outlives a test and has
 * to be reset.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '../config/device-detect.service';
import { log } from '../log/logger';
import { FontSizeService } from './font-size.service';
import { fakePhoneShell } from './phone-shell.testing';

describe('The text size of iOS', () => {
  let bodySize: string;
  const rootSize = () => document.documentElement.style.fontSize;

  function start(isIOS: boolean): void {
    const { providers } = fakePhoneShell('ios');
    TestBed.configureTestingModule({ providers: [providers, { provide: DeviceDetectService, useValue: { isIOS } }] });
    TestBed.inject(FontSizeService).watchForSettingsChange();
  }

  beforeEach(() => {
    // The stub reads bodySize at each call, so a later change shows up in the next measurement.
    vi.stubGlobal('getComputedStyle', () => ({ fontSize: bodySize }));
    vi.spyOn(log, 'debug').mockReturnValue();
  });
  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
    document.documentElement.style.fontSize = '';
  });

  // The root size is the scale times 15: 17px gives 1.0625 and so 15.9375px, 53px gives 1.8 and so
  // 27px. 18px is not in the table and is divided by 16, giving 1.125 and so 16.875px.
  it.each([
    { size: '17px', root: '15.9375px' },
    { size: '53px', root: '27px' },
    { size: '18px', root: '16.875px' }, // no size that we know
  ])('$size makes the size of the page $root', ({ size, root }) => {
    bodySize = size;
    const elements = document.body.childElementCount;
    start(true);
    expect(rootSize()).toBe(root);
    // The element added for measuring must be gone again.
    expect(document.body.childElementCount).toBe(elements);
  });

  it('is followed when the user comes back from the settings', () => {
    bodySize = '16px';
    start(true);
    bodySize = '23px';
    // The size is already 23px, but a pause does not measure, so the page stays at 15px. The
    // resume finds the scale 1.3 and sets 19.5px.
    document.dispatchEvent(new Event('pause'));
    expect(rootSize()).toBe('15px');
    document.dispatchEvent(new Event('resume'));
    expect(rootSize()).toBe('19.5px');
  });

  it('changes nothing on other devices', () => {
    bodySize = '23px';
    start(false);
    expect(rootSize()).toBe('');
  });
});
