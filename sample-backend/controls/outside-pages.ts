const answers = ['Cargo bikes', 'Night deliveries', 'Shared depots'];

/** Placeholders for the external pages that events link to, by their names under /sample/. */
export const outsidePages = {
  terms: page(
    'Terms of the sample events',
    `<h1>Terms and conditions</h1>
    <p>These events do not take place.</p>
    <h2 id="privacy">Privacy policy</h2>
    <p>What you enter stays in the memory of this server.</p>`,
  ),
  directions: page('Directions', '<h1>Room Aspen</h1><p>Up the stairs behind the cloakroom, then the second door on the left.</p>'),
  polls: page(
    'Poll',
    `<h1>What would help your town most?</h1>
    <form action="/sample/thanks">
      ${answers.map((it) => `<p><label><input type="radio" name="answer" value="${it}" required /> ${it}</label></p>`).join('')}
      <button>Vote</button>
    </form>`,
  ),
  thanks: page('Poll', '<h1>Thank you</h1><p>The sample backend counts no votes.</p>'),
};

function page(title: string, content: string): string {
  return `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>${title}</title>
    <style nonce="%NONCE%">
      html { background: white; }
      body { font: 1rem/1.5 system-ui, sans-serif; max-width: 36rem; margin: 1rem auto; padding: 0 1rem; }
      h1, h2 { font-size: 1.25rem; }
      button { font: inherit; padding: 0.5rem 1rem; }
    </style>
  </head>
  <body>
    <main>${content}</main>
  </body>
</html>`;
}
