// Runs before each file of unit tests, so that none depends on the hour, weekday or time zone of its run.
import { TestBed } from '@angular/core/testing';
import { home } from '@core/time/home-zone';
import { shiftDate, testStart, testTimeZone } from '@core/time/test-start.testing';

declare const process: { readonly env: { readonly TZ: string } };

vi.stubEnv('TZ', testTimeZone);
// A test that stubs another time zone has loaded the page there.
Object.defineProperty(home, 'zone', { configurable: true, get: () => process.env.TZ });
shiftDate(testStart - Date.now());

// Only for tests that hang: a busy machine needs 5 s to draw a large form, or to load code that comes later.
vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000, expect: { poll: { timeout: 20_000 } } });
const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, { timeout: 20_000, ...(typeof options === 'number' ? { timeout: options } : options) });

// Angular does so after each test, unless something fails there. Code that a test has not waited for can also have made a new module since.
beforeEach(() => void TestBed.resetTestingModule());

// What a test has not waited for can still be loading code, which fails when the page of the file is gone, and with it the whole run.
afterAll(() => vi.dynamicImportSettled());
