// npm run dev     serves the app and the sample backend, and builds again whenever a file changes: reload the page to see it
import { existsSync, rmSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { installPackages, run } from './steps.mjs';

await installPackages();
const folder = `.angular/dev-${process.env.PORT ?? 4300}`;
rmSync(folder, { recursive: true, force: true });
const build = run('ng', ['build', '--watch', '--configuration', 'development', '--output-path', folder]);
while (!existsSync(`${folder}/browser/index.html`)) await Promise.race([build, wait(200)]);
await run('tsx', ['watch', 'sample-backend/main.ts'], { env: { APP_FOLDER: `${folder}/browser` } });
