// npm run test:browser [-- signin -g "login link"]     runs the browser tests, or some, on a build of its own
import { rmSync } from 'node:fs';
import { buildApp, installChromium, run } from './steps.mjs';

const results = `test-results/${process.pid}`;
const env = { ...(await installChromium()), APP_FOLDER: await buildApp('development') };
await run('playwright', ['test', '--project=browser', '--output', results, ...process.argv.slice(2)], { env });
rmSync(results, { recursive: true, force: true });
