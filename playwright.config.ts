import { defineConfig } from '@playwright/test';
import { testTimeZone } from './src/core/time/test-start.testing';

process.env['TZ'] = testTimeZone; // of the tests and their sample backend

const STEP = 60_000;

/** `npm run test:browser` builds the app, finds a Chromium and says where both are. The backend's tests need neither. */
export default defineConfig({
  projects: [
    { name: 'backend', testMatch: /(sample-backend|scripts)\/.*\.test\.ts$/, workers: 1, outputDir: 'test-results/backend' },
    { name: 'browser', testDir: 'browser-tests' },
  ],
  fullyParallel: true,
  workers: '100%',
  // Only for tests that hang: beside other work, a page can take twenty times as long as alone.
  timeout: 20 * STEP,
  expect: { timeout: STEP, toPass: { timeout: STEP } },
  forbidOnly: !!process.env['CI'],
  use: {
    actionTimeout: STEP,
    navigationTimeout: STEP,
    viewport: { width: 1440, height: 900 },
    locale: 'en-US',
    timezoneId: testTimeZone,
    contextOptions: { reducedMotion: 'reduce' }, // animations cost a tenth of a test's time; a test that needs them says so
    launchOptions: {
      executablePath: process.env['CHROMIUM_PATH'],
      args: [
        '--js-flags=--no-opt --no-maglev', // most code runs too briefly to repay its optimisation
        // A camera and a microphone for all: a file with launch options of its own needs workers of its own, which take 4 s each to start.
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
      ],
    },
  },
});
