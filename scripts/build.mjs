// npm run build     builds a release into dist, with a page for browsers and one for each phone shell
//                   MIVORA_BACKEND_SERVER=https://… sets data-mivora-backend-server of src/index.html, and so for every setting
import { buildDist, installPackages } from './steps.mjs';

const effects = {
  MIVORA_BACKEND_SERVER: 'the phone apps have no backend, and browsers take the server of their page for it',
  MIVORA_SUPPORT_EMAIL: 'users who need help are sent to support@mivora.test, which does not exist',
  MIVORA_WEBSITE: 'the links to the legal pages lead to www.mivora.test, which does not exist',
  MIVORA_LIBRARIES: 'browsers can open no video calls, and nobody can pay for tickets',
};

await installPackages();
await buildDist();
console.log('dist is ready. docs/nginx.conf serves it.');
for (const [name, effect] of Object.entries(effects)) if (!process.env[name]) console.warn(`Without ${name}, ${effect}.`);
