// npm run lint     runs the checks that need no build, side by side
import { failedChecks, pass, quickChecks } from './checks.mjs';
import { installPackages } from './steps.mjs';

await installPackages();
await pass(quickChecks);
if (failedChecks.length) process.exitCode = 1;
