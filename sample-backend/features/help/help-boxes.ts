import type { FastifyInstance } from 'fastify';
import { setTimeout as wait } from 'node:timers/promises';
import type { HelpBoxEntry, HelpBoxReply, InlineNode, OrgAdminHelpBox, TextBlock, TextNode } from '../../../src/ui-kit/help/help-box.api';
import { sendPage } from '../../server/app-files';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';

const path = '/api/help-boxes';

/** Simulates the content service that holds the help of the organiser console, and the site with its videos. */
export function serveHelpBoxes(app: FastifyInstance, backend: Backend): void {
  app.get<{ Querystring: Readonly<Record<string, string>> }>(path, async ({ query, protocol, host }, reply): Promise<HelpBoxReply> => {
    const failure = backend.receive({ path, time: clock.now(), body: query });
    await wait(failure?.delay);
    if (failure?.status) return reply.code(failure.status).send();

    const entry = entries[query['locale'] ?? '']?.[query['filters[orgAdminHelpBox][$eq]'] as OrgAdminHelpBox];
    const videoUrl = entry?.videoTitle && `${protocol}://${host}/sample/help-video`;
    return { data: entry ? [{ attributes: { ...entry, videoUrl } }] : [] };
  });

  app.get('/sample/help-video', (_, reply) => sendPage(reply, video));
}

const text = (content: string, style: Partial<TextNode> = {}): TextNode => ({ type: 'text', text: content, ...style });
const link = (content: string, url: string): InlineNode => ({ type: 'link', url, children: [text(content)] });
const paragraph = (...children: InlineNode[]): TextBlock => ({ type: 'paragraph', children });
const quote = (...children: InlineNode[]): TextBlock => ({ type: 'quote', children });
const list = (format: 'ordered' | 'unordered', ...items: string[]): TextBlock => ({
  type: 'list',
  format,
  items: items.map((item) => [text(item)]),
});

const brief = (title: string, content: string): HelpBoxEntry => ({ title, text: [paragraph(text(content))] });

/** By language and place. */
const entries: Readonly<Record<string, Readonly<Partial<Record<OrgAdminHelpBox, HelpBoxEntry>>>>> = {
  en: {
    TAG_EDITOR: {
      title: 'Tags that people find things by',
      text: [
        paragraph(
          text('Participants filter the programme by your tags. '),
          text('Ten clear tags', { bold: true }),
          text(' help more than fifty.'),
        ),
        list(
          'ordered',
          'Add a tag, and translate its label.',
          'Drag the tags into the order of the filter.',
          'Save, then choose tags in each session.',
        ),
        quote(text('Read how three fairs sort their programme in our '), link('guide to tags', 'guide.mivora.test/tags'), text('.')),
        quote(text(':warn: A tag that you delete disappears from all sessions at once.')),
      ],
      button: [
        { icon: 'LINK', label: 'Open the programme', url: '/go/programme' },
        { icon: 'DOWNLOAD', label: 'Example list', url: 'https://guide.mivora.test/tags.csv' },
      ],
      videoTitle: 'Sort a programme in one minute',
    },
    GENERAL_EVENT_NETWORK_NAME: {
      title: 'A name that fits on a phone',
      text: [
        paragraph(text('The name stands on top of every screen, in invitations and in calendars.')),
        list('unordered', 'Leave out the year if the event returns.', 'Leave out the city if the name says it already.'),
        quote(text(':error: After invitations were sent, a new name confuses people. Tell them before you change it.')),
      ],
    },
    ORG_ROOM_EDITOR: {
      title: 'Rooms',
      text: [
        paragraph(text('Use the names on the doors: people look for '), text('Hall 2, B14', { code: true }), text(', not for “Plenary”.')),
      ],
    },
    ORG_FORM_INFORMATION: brief(
      'What people find here',
      'Say in the first sentence for whom the event is. Days and places have fields of their own below.',
    ),
    ORG_FORM_TIME: brief(
      'All days, each with its own times',
      'Opening hours are a text for what the days do not say, such as “Last entry at 5 pm”.',
    ),
    ORG_FORM_LOCATION: brief(
      'Where people have to go',
      'The location is the town or the quarter, the building what is written over the door: “Hall 2”, not “Main venue”.',
    ),
    ORG_FORM_CLASSIFICATION: brief('Choose what fits', 'The formats are those that your agency has under “Event classification”.'),
    ORG_FORM_PERMISSIONS: brief(
      'Who looks after the event',
      'Organisers can change everything in its administration. Choose at least two, so that one of them can be ill.',
    ),
    ORG_FORM_EXTERNAL: brief('Pages elsewhere', 'Open each address once yourself before you save: a wrong one helps nobody.'),
    ORG_FORM_GALLERY: brief('People, not empty halls', 'Three good pictures of last time say more than twenty of the building.'),
    ORG_FORM_INTERNAL: brief('For your agency alone', 'Neither the organisers nor the participants see these notes.'),
  },
  de: {
    TAG_EDITOR: {
      title: 'Tags, über die man etwas findet',
      text: [
        paragraph(
          text('Teilnehmende filtern das Programm nach Ihren Tags. '),
          text('Zehn klare Tags', { bold: true }),
          text(' helfen mehr als fünfzig.'),
        ),
        list(
          'ordered',
          'Fügen Sie ein Tag hinzu und übersetzen Sie es.',
          'Ziehen Sie die Tags in die Reihenfolge des Filters.',
          'Speichern Sie und wählen Sie dann in jeder Session Tags aus.',
        ),
        quote(
          text('Wie drei Messen ihr Programm ordnen, lesen Sie in unserem '),
          link('Leitfaden für Tags', 'guide.mivora.test/de/tags'),
          text('.'),
        ),
        quote(text(':warn: Ein gelöschtes Tag verschwindet sofort aus allen Sessions.')),
      ],
      button: [
        { icon: 'LINK', label: 'Programm öffnen', url: '/go/programme' },
        { icon: 'DOWNLOAD', label: 'Beispielliste', url: 'https://guide.mivora.test/de/tags.csv' },
      ],
      videoTitle: 'Ein Programm in einer Minute ordnen',
    },
    GENERAL_EVENT_NETWORK_NAME: {
      title: 'Ein Name, der auf ein Telefon passt',
      text: [
        paragraph(text('Der Name steht über jeder Seite, in Einladungen und in Kalendern.')),
        list(
          'unordered',
          'Lassen Sie das Jahr weg, wenn das Event wiederkommt.',
          'Lassen Sie die Stadt weg, wenn der Name sie schon nennt.',
        ),
        quote(text(':error: Nach dem Versand der Einladungen verwirrt ein neuer Name. Kündigen Sie ihn an, bevor Sie ihn ändern.')),
      ],
    },
    ORG_ROOM_EDITOR: {
      title: 'Räume',
      text: [
        paragraph(
          text('Nehmen Sie die Namen an den Türen: Gesucht wird '),
          text('Halle 2, B14', { code: true }),
          text(', nicht „Plenum“.'),
        ),
      ],
    },
    ORG_FORM_INFORMATION: brief(
      'Was es hier gibt',
      'Sagen Sie im ersten Satz, für wen das Event ist. Für Tage und Orte gibt es weiter unten eigene Felder.',
    ),
    ORG_FORM_TIME: brief(
      'Alle Tage, jeder mit seinen Zeiten',
      'Die Öffnungszeiten sind ein Text für das, was die Tage nicht sagen, etwa „Letzter Einlass um 17 Uhr“.',
    ),
    ORG_FORM_LOCATION: brief(
      'Wohin man gehen muss',
      'Der Ort ist die Stadt oder das Viertel, das Gebäude das, was über der Tür steht: „Halle 2“, nicht „Hauptgebäude“.',
    ),
    ORG_FORM_CLASSIFICATION: brief('Was passt', 'Zur Wahl stehen die Formate, die Ihre Agentur unter „Einteilung der Events“ hat.'),
    ORG_FORM_PERMISSIONS: brief(
      'Wer sich um das Event kümmert',
      'Veranstalter können in der Verwaltung des Events alles ändern. Wählen Sie mindestens zwei, falls jemand ausfällt.',
    ),
    ORG_FORM_EXTERNAL: brief(
      'Seiten anderswo',
      'Öffnen Sie jede Adresse einmal selbst, bevor Sie speichern: Eine falsche hilft niemandem.',
    ),
    ORG_FORM_GALLERY: brief('Menschen statt leerer Hallen', 'Drei gute Bilder vom letzten Mal sagen mehr als zwanzig vom Gebäude.'),
    ORG_FORM_INTERNAL: brief('Nur für Ihre Agentur', 'Weder die Veranstalter noch die Teilnehmenden sehen diese Notizen.'),
  },
};

/** An animation that needs no script, and shows a tag finding its session. */
const video = `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <title>Sort a programme in one minute</title>
    <style nonce="%NONCE%">
      body { margin: 0; background: #003a3e; }
      main { height: 100vh; overflow: hidden; }
      svg { width: 100%; height: 100%; }
      .tag { animation: drop 3s 0.5s both paused; }
      input { position: absolute; inset: 0; z-index: 1; width: 100%; height: 100%; margin: 0; opacity: 0; cursor: pointer; }
      input:focus-visible ~ svg { outline: 3px solid #ffb870; outline-offset: -3px; }
      input:checked ~ svg .tag { animation-play-state: running; }
      input:checked ~ svg .play { display: none; }
      @keyframes drop { 60%, 100% { transform: translate(-104px, 42px); } }
    </style>
  </head>
  <body>
    <main>
      <input type="checkbox" aria-label="Play" />
      <svg viewBox="0 0 320 180" aria-hidden="true">
        <g fill="#fff">
          <rect x="24" y="28" width="200" height="34" rx="8" opacity=".16" />
          <rect x="24" y="72" width="200" height="34" rx="8" opacity=".28" />
          <rect x="24" y="116" width="200" height="34" rx="8" opacity=".16" />
        </g>
        <rect class="tag" x="240" y="37" width="56" height="16" rx="5" fill="#ffb870" />
        <g class="play"><circle cx="160" cy="90" r="26" fill="#fff" /><path d="M153 78v24l19-12z" fill="#003a3e" /></g>
      </svg>
    </main>
  </body>
</html>`;
