import { readFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';

/** The page of a sample video room, dark as meetings usually are. Its script is room.browser.ts. */
export async function roomPage(): Promise<string> {
  const tokens = await readFile(new URL('../../../src/styles/tokens.css', import.meta.url), 'utf8');
  const names = ['mic', 'mic_off', 'videocam', 'videocam_off', 'call_end'];
  const [mic, micOff, camera, cameraOff, leave] = await Promise.all(names.map(icon));
  return `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>Sample video room</title>
    <style nonce="%NONCE%">${tokens}${styles}</style>
  </head>
  <body class="kiv-dark-theme">
    <header>
      <h1 id="subject">Meeting</h1>
      <p>Sample video room: a stand-in for a video conference</p>
    </header>
    <main>
      <ul id="tiles" aria-label="In this room"></ul>
      <p id="note" role="status"></p>
    </main>
    <footer>
      <button id="audio" aria-label="Microphone" aria-pressed="false">${mic}${micOff}</button>
      <button id="video" aria-label="Camera" aria-pressed="false">${camera}${cameraOff}</button>
      <button id="leave" aria-label="Leave">${leave}</button>
    </footer>
    <template id="tile">
      <li>
        <div class="picture"><span aria-hidden="true"></span><img alt="" hidden /></div>
        <p>${micOff}<span class="name"></span></p>
      </li>
    </template>
    <script src="/sample/video/room.js"></script>
  </body>
</html>`;
}

function icon(name: string): Promise<string> {
  const file = import.meta.resolve(`@material-symbols/svg-400/rounded/${name}-fill.svg`);
  return readFile(fileURLToPath(file), 'utf8').then((svg) => svg.replace('<svg', `<svg class="${name}" aria-hidden="true"`));
}

const styles = `
@font-face { font-family: 'Figtree Variable'; font-weight: 300 900; src: url('/sample/video/figtree.woff2') format('woff2'); }
* { box-sizing: border-box; margin: 0; }
[hidden] { display: none !important; }
body { display: flex; flex-direction: column; height: 100dvh; background: var(--mv-page); color: var(--mv-text); font: var(--mv-body-s); }
svg { display: block; width: 20px; height: 20px; fill: currentColor; }

header { padding: var(--mv-2) var(--mv-3); text-align: center; }
h1 { overflow: hidden; color: var(--mv-ink); font: var(--mv-title-s); text-overflow: ellipsis; white-space: nowrap; }
header p { color: var(--mv-muted); font: var(--mv-caption); }

main { position: relative; display: flex; flex: 1; min-height: 0; padding: 0 var(--mv-3); }
ul { display: grid; flex: 1; grid-template-columns: repeat(var(--columns, 1), 1fr); grid-auto-rows: minmax(72px, 1fr); gap: var(--mv-2); overflow: auto; padding: 0; list-style: none; }
li { position: relative; display: grid; place-items: center; overflow: hidden; border-radius: 12px; background: var(--mv-sheet); }
video { position: absolute; width: 100%; height: 100%; object-fit: cover; transform: scaleX(-1); }
.picture { position: relative; display: grid; place-items: center; overflow: hidden; width: min(7rem, 45%); max-height: 60%; aspect-ratio: 1; border-radius: 50% 50% 12px 12px; background: var(--mv-field-2); color: var(--mv-on-field); font: var(--mv-display); }
video:not([hidden]) ~ .picture { display: none; }
img { position: absolute; width: 100%; height: 100%; object-fit: cover; }
li p { position: absolute; bottom: var(--mv-2); left: var(--mv-2); display: flex; align-items: center; gap: var(--mv-1); max-width: calc(100% - 16px); padding: 2px var(--mv-2); border-radius: var(--mv-r-s); background: var(--mv-scrim); color: var(--mv-ink); font: var(--mv-caption); }
li svg { flex: none; width: 16px; height: 16px; }
li:not(.is-muted) svg { display: none; }
.name { overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }

footer { display: flex; justify-content: center; gap: var(--mv-3); padding: var(--mv-2); }
button { display: grid; place-items: center; width: 44px; height: 44px; border: 0; border-radius: var(--mv-r-full); background: var(--mv-sheet); color: var(--mv-ink); cursor: pointer; }
button:focus-visible { outline: 2px solid var(--mv-focus); outline-offset: 2px; }
[aria-pressed=false] { background: var(--mv-ink); color: var(--mv-page); }
[aria-pressed=true] svg + svg, [aria-pressed=false] svg:first-child { display: none; }
#leave { background: var(--mv-error); color: var(--sys-on-error); }

#note { position: absolute; top: 0; left: 50%; max-width: 100%; padding: var(--mv-1) var(--mv-3); border-radius: var(--mv-r-s); background: var(--mv-raised); color: var(--mv-ink); transform: translateX(-50%); }
#note:empty, .is-over ul, .is-over footer { display: none; }
.is-over main { place-content: center; place-items: center; }
.is-over #note { position: static; background: none; transform: none; }

/* The small window of a call. */
@media (max-height: 320px) {
  h1 { display: none; }
  header { padding: 2px var(--mv-2); }
  header p { overflow: hidden; font-size: 0.6875rem; text-overflow: ellipsis; white-space: nowrap; }
  main { padding: 0 var(--mv-1); }
  ul { grid-auto-rows: minmax(40px, 1fr); gap: var(--mv-1); }
  li { border-radius: var(--mv-r-m); }
  li p { bottom: var(--mv-1); left: var(--mv-1); max-width: calc(100% - 8px); padding: 0 var(--mv-1); font-size: 0.6875rem; }
  .picture { font: var(--mv-title-m); }
  footer { gap: var(--mv-2); padding: var(--mv-1); }
  button { width: 32px; height: 32px; }
}
`;
