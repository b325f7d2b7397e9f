// npm start     installs what is missing, builds, and serves the app and the sample backend
import { buildDist, installPackages } from './steps.mjs';

await installPackages();
await buildDist();
const { tsImport } = await import('tsx/esm/api');
await tsImport('../sample-backend/main.ts', import.meta.url);
