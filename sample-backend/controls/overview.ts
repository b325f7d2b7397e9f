import type { Backend } from '../server/backend';
import { sampleLinks } from './sample-links';

/** The page at /sample/: who can log in, and which e-mails and bug reports were sent. */
export function overview({ links, world, outbox }: Backend): string {
  const accounts = [...world.account.values()].map(({ email, name, role }) => [escape(email), escape(name), escape(role)]);
  const tickets = [...world.ticket.values()].map(({ ticketId, orgId, email }) => [ticketId, orgId, escape(email ?? 'whoever has it')]);
  const mails = outbox.map(({ to, subject, text, link }) => [
    escape(to),
    escape(subject),
    escape(text) + (link ? ` <a href="${escape(link)}">${escape(link)}</a>` : ''),
  ]);
  const actions = sampleLinks.map((action) => [
    `<a href="/#/action/${links.make(action)}">${[action.actionType, 'actionTarget' in action && action.actionTarget].filter(Boolean).join(', ')}</a>`,
  ]);
  const reports = [...world.bugReport.values()].map(({ accountId, note, log, startupTask }) => {
    const lines = [...startupTask, ...log].map(({ date, level, message }) => `${new Date(date).toISOString()} ${level} ${message}`);
    const details = `<details><summary>${lines.length} lines</summary><pre>${escape(lines.join('\n'))}</pre></details>`;
    return [escape(accountId), escape(note), details];
  });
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
      ${table(['Number', 'Event', 'For'], tickets)}
      <h2>Links</h2>
      ${table(['One of each kind, for Anna'], actions)}
      <h2 id="outbox">Outbox</h2>
      ${mails.length ? table(['To', 'Subject', 'Text'], mails) : '<p>No e-mail was sent yet.</p>'}
      <h2>Bug reports</h2>
      ${reports.length ? table(['From', 'Description', 'Log'], reports) : '<p>No bug was reported yet.</p>'}
    </main>
  </body>
</html>`;
}

function table(heads: readonly string[], rows: readonly (readonly string[])[]): string {
  const head = heads.map((it) => `<th scope="col">${it}</th>`).join('');
  const body = rows.map((cells) => `<tr>${cells.map((it) => `<td>${it}</td>`).join('')}</tr>`).join('');
  return `<table><thead><tr>${head}</tr></thead><tbody>${body}</tbody></table>`;
}

export function escape(text: string): string {
  return text.replace(/[&<>"']/g, (it) => `&#${it.charCodeAt(0)};`);
}
