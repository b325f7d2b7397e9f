// npm run lint [-- types]     runs the checks that need no build, side by side, or only those with this word in their names
import { failedChecks, pass, quickChecks } from './checks.mjs';
import { installPackages } from './steps.mjs';

const word = process.argv[2]?.toLowerCase() ?? '';
const chosen = Object.entries(quickChecks).filter(([name]) => name.toLowerCase().includes(word));
if (!chosen.length) throw new Error(`The checks are: ${Object.keys(quickChecks).join(', ')}`);

await installPackages();
await pass(Object.fromEntries(chosen));
if (failedChecks.length) process.exitCode = 1;
