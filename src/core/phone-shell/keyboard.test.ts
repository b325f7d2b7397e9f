/*
 * Tests the keyboard services in both settings: in the phone shell, where window events announce
 * the keyboard, and in a browser, where its state is inferred from the focus. changes() records
 * each visibility value from the moment of subscription, beginning with false. Time is faked, so
 * delays are stepped through exactly. Listeners and page content are shared by the tests and are
 * removed after each one.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '../config/device-detect.service';
import { InputFocusScrollService } from './input-focus-scroll.service';
import { NativeKeyboardService } from './native-keyboard.service';
import type { DevicePlatform } from './phone-shell';
import { fakePhoneShell } from './phone-shell.testing';
import { VirtualKeyboardService } from './virtual-keyboard.service';

const fire = (event: string) => window.dispatchEvent(new Event(event));

function changes(): boolean[] {
  const values: boolean[] = [];
  TestBed.inject(VirtualKeyboardService).isVisible.subscribe((isVisible) => values.push(isVisible));
  return values;
}

/**
 * Replaces the whole page content, so a field of an earlier call is gone, and returns the first
 * element.
 */
function add(html: string): HTMLElement {
  document.body.innerHTML = html;
  return document.body.firstElementChild as HTMLElement;
}

beforeEach(() => {
  vi.useFakeTimers();
  // The spy still calls the real method; it only records the arguments, which the cleanup needs to
  // remove the same listeners.
  vi.spyOn(window, 'addEventListener');
});
afterEach(() => {
  vi.useRealTimers();
  // The services never remove their listeners, and the tests of a file share one page.
  for (const listener of vi.mocked(window.addEventListener).mock.calls) window.removeEventListener(...listener);
  // Must follow the loop above, which reads the recorded calls from the spy.
  vi.restoreAllMocks();
  document.body.innerHTML = '';
});

describe('The keyboard of the phone shell', () => {
  it('is there from the first sign of its opening until it has closed', async () => {
    const { keyboard, providers, ready } = fakePhoneShell();
    TestBed.configureTestingModule({ providers });
    TestBed.inject(NativeKeyboardService).registerEventListener();
    const values = changes();
    fire('keyboardWillShow');
    expect(values).toEqual([false, true]);
    // Neither the end of the opening nor the start of the closing may emit: the value is already
    // true and stays so until keyboardDidHide.
    fire('keyboardDidShow');
    fire('keyboardWillHide');
    expect(values).toEqual([false, true]);
    fire('keyboardDidHide');
    expect(values).toEqual([false, true, false]);

    ready();
    // Advancing by 0 ms lets the promise callbacks that wait for the shell run before the check.
    await vi.advanceTimersByTimeAsync(0);
    expect(keyboard.hideFormAccessoryBar).toHaveBeenCalledExactlyOnceWith(false);
  });

  // The fields are 40 pixels high and 300 are free: a top of 280 gives a bottom of 320 and
  // scrolls, 250 gives 290 and does not. Outside of iOS the service listens to keyboardDidShow
  // alone, so keyboardWillShow has no effect there.
  it.each<{ name: string; html: string; top: number; platform?: DevicePlatform; event?: string; scrolls: boolean }>([
    { name: 'a field under the keyboard', html: '<input>', top: 280, scrolls: true },
    { name: 'a field above the top', html: '<input>', top: -10, scrolls: true },
    { name: 'a field in sight', html: '<input>', top: 250, scrolls: false },
    { name: 'a field that stays where it is', html: '<input class="ignore-focus-scroll">', top: 280, scrolls: false },
    { name: 'a field before the keyboard is there', html: '<input>', top: 280, event: 'keyboardWillShow', scrolls: false },
    { name: 'a field on iOS', html: '<input>', top: 280, platform: 'ios', event: 'keyboardWillShow', scrolls: true },
  ])('scrolls $name: $scrolls', ({ html, top, platform, event = 'keyboardDidShow', scrolls }) => {
    TestBed.configureTestingModule({ providers: fakePhoneShell(platform).providers });
    TestBed.inject(InputFocusScrollService).registerEventListener();
    const field = add(html);
    // Position and scrolling are replaced on the element itself, so the result depends on the
    // numbers of the row and not on a layout.
    field.getBoundingClientRect = () => new DOMRect(0, top, 300, 40);
    field.scrollIntoView = vi.fn();
    // The service looks for the field by :focus when the event comes, so the focus has to be set
    // first.
    field.focus();
    fire(event);
    // Well past the 350 ms that the service waits before it scrolls.
    vi.advanceTimersByTime(1000);
    expect(field.scrollIntoView).toHaveBeenCalledTimes(scrolls ? 1 : 0);
  });
});

describe('The keyboard of a browser', () => {
  const use = (device: Partial<DeviceDetectService>) =>
    TestBed.configureTestingModule({ providers: [{ provide: DeviceDetectService, useValue: device }] });

  it.each([
    ['<input>', true],
    ['<input type="email">', true],
    ['<textarea></textarea>', true],
    ['<input type="checkbox">', false],
    ['<button>Save</button>', false],
  ])('opens on a phone for %s: %s', (html, opens) => {
    use({ isIOS: true });
    const values = changes();
    add(html).focus();
    // The last value is compared because an element that opens no keyboard leaves just the initial
    // false.
    expect(values.at(-1)).toBe(opens);
  });

  it('stays from one field to the next, and closes a second after the last', () => {
    use({ isAndroid: true });
    const values = changes();
    const form = add('<form><input id="first"><input id="second"><button>Save</button></form>');
    const focus = (field: string) => form.querySelector<HTMLElement>(field)!.focus();
    focus('#first');
    // Five seconds are far more than the closing delay, which shows that the keyboard stays open
    // as long as a field has the focus.
    vi.advanceTimersByTime(5000);
    focus('#second');
    vi.advanceTimersByTime(5000);
    // A button takes no text, so the delay starts here: nothing changes after 999 ms, and the next
    // millisecond closes the keyboard.
    focus('button');
    vi.advanceTimersByTime(999);
    expect(values).toEqual([false, true]);
    vi.advanceTimersByTime(1);
    expect(values).toEqual([false, true, false]);
  });

  it('is closed on a page that comes back with the focus in a field', () => {
    use({ isIOS: true });
    const values = changes();
    add('<input>').focus();
    // With persisted set, the page comes from the browser's back/forward cache. The input keeps
    // its focus, yet the keyboard has to count as closed.
    window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    vi.advanceTimersByTime(1000);
    expect(values).toEqual([false, true, false]);
  });

  it('never opens on a desktop', () => {
    // Neither isIOS nor isAndroid is set, so even a focused text field must not emit true.
    use({});
    const values = changes();
    add('<input>').focus();
    expect(values).toEqual([false]);
  });

  it('closes when its field is removed without a word', () => {
    use({ isIOS: true });
    const values = changes();
    const field = add('<input>');
    field.focus();
    vi.advanceTimersByTime(5000);
    expect(values).toEqual([false, true]);
    // The test sends no event after the removal; the service has to notice within a second that
    // the field is gone.
    field.remove();
    vi.advanceTimersByTime(1000);
    expect(values).toEqual([false, true, false]);
  });
});
