// Runs before each file of unit tests, so that none depends on the hour, weekday or time zone of its run.
import { shiftDate, testStart, testTimeZone } from '@core/time/test-start.testing';

vi.stubEnv('TZ', testTimeZone);
shiftDate(testStart - Date.now());
