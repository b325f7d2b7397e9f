// Runs before each file of unit tests, so that none depends on the hour, weekday or time zone of its run.
import { shiftDate, testStart, testTimeZone } from '@core/time/test-start.testing';

vi.stubEnv('TZ', testTimeZone);
shiftDate(testStart - Date.now());
vi.setConfig({ testTimeout: 30_000 }); // only for tests that hang: a busy machine needs 5 s to draw a large form
