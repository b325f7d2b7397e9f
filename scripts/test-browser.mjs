// npm run test:browser [-- sample-backend -g "every account"]     runs the browser tests, or some, on a build of its own
import { rmSync } from 'node:fs';
import { buildApp, installChromium, run } from './steps.mjs';

const results = `test-results/${process.pid}`;
const env = { ...(await installChromium()), APP_FOLDER: await buildApp('development') };
await run('npx', ['playwright', 'test', '--output', results, ...process.argv.slice(2)], { env });
rmSync(results, { recursive: true, force: true });
