/*
 * Renders one HTML page from the backend's current state: ways to start, accounts, tickets, codes,
 * links, sent e-mails and bug reports. `overview` first turns each source into rows of HTML
 * strings, then places them in the template, mostly through `table`. Nothing is cached, so each
 * request shows the latest state and makes new links. `table` does not escape its cells: whoever
 * builds a row has to escape text that comes from records or e-mails.
 */
import encodeQR from 'qr';
import { expiredTicket } from '../features/tickets/tickets.data';
import type { Backend } from '../server/backend';
import { escape } from '../server/html';
import { oldLinks } from './old-links';
import { sampleLinks } from './sample-links';

/** What newcomers can try first: the text of a link, where it leads, and what to know about it, as HTML. */
function waysIn({ links }: Backend): readonly (readonly [string, string, string])[] {
  const nina = 'nina@sample.test';
  // Addressed to Nina by `to`, besides naming her as the owner in the action.
  const invitation = links.make({ actionType: 'ORG_INVITE', orgId: 'expo', ownerEmail: nina, interactive: false }, { to: nina });
  // The action names Vera's account and the event, and `editScope` the one exhibitor whose page
  // the link is for.
  const edit = links.make({ actionType: 'ORG_EDIT', orgId: 'expo', accountId: 'vera' }, { editScope: ['exhibitor0'] });
  const summit = links.make({ actionType: 'ORG', orgId: 'summit', actionTarget: 'START' });
  // Labels, addresses and texts all reach the page as HTML, which lets the texts contain `code`
  // elements. Only fixed text and links made here belong in them.
  return [
    [
      'An invitation to the Sample Expo',
      `/#/action/${invitation}`,
      `is what <code>${nina}</code> got by e-mail. Press “Start now!”, and log in with her password.`,
    ],
    [
      'The exhibitors of the Sample Expo',
      '/#/org/expo/vendor/exibitors',
      'open after a login. <code>dora@sample.test</code> does not take part, and is offered the ways to join.',
    ],
    ['The join code EXPO', '/join/EXPO', 'lets everybody into the Sample Expo. It can also be typed under “Join event or community”.'],
    [
      'The Harbour Summit',
      `/#/action/${summit}`,
      'is for subscribers: <code>ben@sample.test</code> has an account, <code>tessa@sample.test</code> has none yet.',
    ],
    ["A visitor's link", '/go/visitors', 'shows the Sample Expo to people without an account. “Register” makes them participants.'],
    [
      "An exhibitor's edit link",
      `/#/action/${edit}`,
      'opens the form of their page without a login, and nothing else. Organisers send it.',
    ],
    [
      'The ticket shop',
      '/#/ngx-shop/expo?threeDays=2',
      'opens with two tickets in the basket. It needs no login, and no money moves: a sample plays the payment service.',
    ],
    ['Quayside Fairs', '/#/ngx-signin/whitelabel/login/quayside', 'is an agency with a sign-in page and a login of its own.'],
    [
      'The address for networking',
      '/#/ngx-signin/primary-email/select',
      'can be changed after a login with a provider, such as Google. This one needs a login first.',
    ],
  ];
}

/** Codes to hold before the camera at the entrance of the Sample Expo, by their tickets' numbers. */
const codes = {
  T1002: 'Nina’s ticket',
  T1001: 'Anna’s ticket, which was let in today',
  [expiredTicket]: 'A ticket for a day that is over',
  T1008: 'A ticket for the Harbour Summit',
};

/** The page at /sample/: what to try, who can log in, and which e-mails and bug reports were sent. */
export function overview(backend: Backend): string {
  const { links, world, outbox } = backend;
  const ways = waysIn(backend).map(([label, address, text]) => `<li><a href="${address}">${label}</a> ${text}</li>`);
  // Account fields can change while the server runs, for example through `/sample/change`, so they
  // are escaped.
  const accounts = [...world.account.values()].map(({ email, name, role }) => [escape(email), escape(name), escape(role)]);
  // `encodeQR` returns the SVG as a string, which goes straight into the page. The key is both
  // what the camera reads and what the caption shows.
  const figures = Object.entries(codes).map(
    ([code, text]) => `<figure>${encodeQR(code, 'svg')}<figcaption>${text}: <code>${code}</code></figcaption></figure>`,
  );
  // Takes the first eight in the order of the map. A ticket without an e-mail gets a text in its
  // place.
  const tickets = [...world.ticket.values()]
    .slice(0, 8)
    .map(({ ticketId, orgId, email }) => [ticketId, orgId, escape(email ?? 'whoever has it')]);
  // The index is the address of the e-mail under `/sample/outbox/`, so the rows must keep the
  // outbox's order and positions: a filter before this step would make the links open other
  // e-mails. Only an e-mail that has `html` gets such a link.
  const mails = outbox.map(({ to, subject, text, link, html }, i) => [
    escape(to),
    html ? `<a href="/sample/outbox/${i}">${escape(subject)}</a>` : escape(subject),
    escape(text) + (link ? ` <a href="${escape(link)}">${escape(link)}</a>` : ''),
  ]);
  // Not every action has a target, and `filter` drops the `false` that stands in for it: the
  // labels are “ORG, PARTICIPANTS”, but just “BLOCK”.
  const actions = sampleLinks.map((action) => [
    `<a href="/#/action/${links.make(action)}">${[action.actionType, 'actionTarget' in action && action.actionTarget].filter(Boolean).join(', ')}</a>`,
  ]);
  const old = oldLinks(backend).map(([address, text]) => {
    // Shortens the label, not the address. The query goes first, then the first run of 30 or more
    // word characters or hyphens becomes an ellipsis: the address with the encoded request shows
    // as `/link/any/OAUTH2_REQUEST/…`, while short parts such as `EVENT_INVITATION` stay.
    const label = address.replace(/\?.*/, '').replace(/[\w-]{30,}/, '…');
    return [`<a href="${escape(address)}">${escape(label)}</a>`, text];
  });
  const reports = [...world.bugReport.values()].map(({ accountId, note, log, startupTask }) => {
    // The lines of the startup come before the rest of the log and are not sorted by date.
    // `toISOString` throws on an invalid date, which would fail the whole page, so each entry
    // needs a valid one.
    const lines = [...startupTask, ...log].map(({ date, level, message }) => `${new Date(date).toISOString()} ${level} ${message}`);
    // Escapes after joining, so that messages containing markup appear as text within `pre`.
    const details = `<details><summary>${lines.length} lines</summary><pre>${escape(lines.join('\n'))}</pre></details>`;
    return [escape(accountId), escape(note), details];
  });
  // `%NONCE%` is left in the text here as a placeholder. Keep it as it stands when changing the
  // styles.
  return `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>Sample backend</title>
    <style nonce="%NONCE%">
      body { font: 1rem/1.5 system-ui, sans-serif; max-width: 60rem; margin: 2rem auto; padding: 0 1rem; }
      table { border-collapse: collapse; width: 100%; }
      li { margin: 0.5rem 0; }
      th, td { border-bottom: 1px solid #ccc; padding: 0.5rem 1rem 0.5rem 0; text-align: left; vertical-align: top; }
      td:last-child { overflow-wrap: anywhere; }
      figure { display: inline-block; width: 12rem; margin: 0 1.5rem 1.5rem 0; vertical-align: top; }
      pre { white-space: pre-wrap; overflow-wrap: anywhere; }
    </style>
  </head>
  <body>
    <main>
      <h1>Sample backend</h1>
      <p><a href="/">Open the app</a></p>
      <h2>Try it</h2>
      <p>Log out first. E-mails that the app sends arrive <a href="#outbox">below</a>, when you reload this page.</p>
      <ul>${ways.join('')}</ul>
      <h2>Accounts</h2>
      <p>All have one password: the setting <code>SAMPLE_PASSWORD</code>, or <code>sample-password</code> without it.</p>
      ${table(['E-mail', 'Name', 'Role'], accounts)}
      <h2>Tickets</h2>
      <p>These are some of ${world.ticket.size}. Organisers see all.</p>
      ${table(['Number', 'Event', 'For'], tickets)}
      <h2>Codes to scan</h2>
      <p>Organisers scan them with their phones, under “Event Administration”.</p>
      ${figures.join('')}
      <h2>Links</h2>
      ${table(['One of each kind, for Anna'], actions)}
      <h2>Links of older e-mails</h2>
      <p>Try them logged in as Anna, logged out, and as somebody else.</p>
      ${table(['Link', 'What it does'], old)}
      <h2 id="outbox">Outbox</h2>
      ${mails.length ? table(['To', 'Subject', 'Text'], mails) : '<p>No e-mail was sent yet.</p>'}
      <h2>Bug reports</h2>
      ${reports.length ? table(['From', 'Description', 'Log'], reports) : '<p>No bug was reported yet.</p>'}
    </main>
  </body>
</html>`;
}

/**
 * Heads and cells are inserted as HTML, which is what allows links and `details` in them. Each row
 * should have as many cells as there are heads, which is not checked.
 */
function table(heads: readonly string[], rows: readonly (readonly string[])[]): string {
  const head = heads.map((it) => `<th scope="col">${it}</th>`).join('');
  const body = rows.map((cells) => `<tr>${cells.map((it) => `<td>${it}</td>`).join('')}</tr>`).join('');
  return `<table><thead><tr>${head}</tr></thead><tbody>${body}</tbody></table>`;
}
