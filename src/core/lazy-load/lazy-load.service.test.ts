/*
 * Drives the loader of outside scripts through the elements that it puts in the document's head,
 * whose load and error events the tests fire themselves. The setup hands the service its libraries
 * through the config token. A test then asks for a script and settles it with `finish`. Elements
 * and globals are cleared after each test, as they would count in the next one.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '../config/config.service';
import { LazyLoadService } from './lazy-load.service';

describe('LazyLoadService', () => {
  let service: LazyLoadService;
  const libraries = {
    stripe: { url: 'https://cdn.test/pay.js' },
    jitsi: { url: 'https://cdn.test/meeting.js', integrity: 'sha384-abc' },
  };
  const inserted = () => [...document.head.querySelectorAll<HTMLScriptElement>('[src*=cdn]')];
  const files = () => inserted().map(({ src }) => src.split('/').at(-1));

  /** Fires the load or error event of the last element, and sets the global that the script would define. */
  async function finish(event: 'load' | 'error', global?: string) {
    // Has to come before the event: `onload` reads the global at once and takes a script without
    // it for a failed one.
    if (global) vi.stubGlobal(global, `the ${global}`);
    inserted().at(-1)!.dispatchEvent(new Event(event));
    // Lets the promise callbacks run before the test goes on.
    await new Promise((resolve) => setTimeout(resolve));
  }

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [{ provide: APP_CONFIG, useValue: { libraries } }] });
    service = TestBed.inject(LazyLoadService);
  });

  afterEach(() => {
    inserted().forEach((element) => element.remove());
    vi.unstubAllGlobals();
  });

  it('loads a script once, and only the file that the setting names', async () => {
    // Both calls come before the event and share one pending load; the third call below gets the
    // same promise after it has resolved.
    const scripts = [service.jitsi(), service.jitsi()];
    await finish('load', 'JitsiMeetExternalAPI');
    expect(await Promise.all([...scripts, service.jitsi()])).toEqual(Array(3).fill('the JitsiMeetExternalAPI'));
    expect(files()).toEqual(['meeting.js']);
    expect(inserted().at(-1)).toMatchObject({ integrity: 'sha384-abc', crossOrigin: 'anonymous' });
  });

  it.each([
    ['did not come', 'error'],
    ['was something else', 'load'],
  ] as const)('tries again after a script that %s', async (_, event) => {
    const failed = service.stripe().catch(({ message }) => message);
    await finish(event);
    expect(await failed).toBe('Unable to load https://cdn.test/pay.js');

    // The failure has removed its element and forgotten its promise, so this call inserts a new
    // element and the list still has one file.
    const second = service.stripe();
    expect(files()).toEqual(['pay.js']);
    await finish('load', 'Stripe');
    expect(await second).toBe('the Stripe');
  });

  it('gives up on a script that never comes', async () => {
    // The fake clock must be there before the call, which starts the deadline.
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const script = service.stripe();
    vi.runAllTimers();
    await expect(script).rejects.toThrow('Unable to load');
  });

  it('says which address is not set', () => {
    TestBed.resetTestingModule().configureTestingModule({ providers: [{ provide: APP_CONFIG, useValue: {} }] });
    return expect(TestBed.inject(LazyLoadService).jitsi()).rejects.toThrow(
      'Unable to load jitsi: the setting "libraries" has no address for it',
    );
  });
});
