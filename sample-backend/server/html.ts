/** A page that is not the app's. `content` is HTML. */
export function page(title: string, content: string, language = 'en'): string {
  // The arguments go into the markup unchanged, so plain text among them has to pass through
  // `escape` first, while `content` may bring its own tags. The returned string still holds the
  // literal `%NONCE%`, which is not filled in here.
  return `<!doctype html>
<html lang="${language}">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>${title}</title>
    <style nonce="%NONCE%">
      html { background: white; color: #1c2030; accent-color: #3d47a8; }
      body { font: 0.9375rem/1.5 Helvetica, Arial, sans-serif; max-width: 36rem; margin: 1.25rem auto; padding: 0 1.25rem; }
      h1, h2 { font-size: 1.125rem; line-height: 1.3; }
      form { display: grid; gap: 0.5rem; margin-top: 1rem; }
      label { display: flex; align-items: center; gap: 0.75rem; border: 1px solid #d5d8e4; }
      label:has(:checked) { border-color: #3d47a8; background: #eef0fb; }
      label, button { padding: 0.625rem 0.875rem; border-radius: 0.625rem; cursor: pointer; }
      input { flex: 1; min-width: 0; border: 0; font: inherit; }
      input[type=radio] { flex: none; width: 1.125rem; height: 1.125rem; margin: 0; }
      details { border: 1px solid #d5d8e4; border-radius: 0.625rem; margin-top: 0.75rem; }
      summary { padding: 0.75rem 0.875rem; cursor: pointer; font-weight: bold; }
      details p { margin: 0; padding: 0 0.875rem 0.875rem; }
      button { margin-top: 0.5rem; border: 0; background: #3d47a8; color: white; font: inherit; font-weight: bold; }
      video { position: fixed; inset: 0; width: 100%; height: 100%; background: black; }
      .choice { margin: 0; border: 1px solid #d5d8e4; background: white; color: #1c2030; text-align: start; }
    </style>
  </head>
  <body>
    <main>${content}</main>
  </body>
</html>`;
}

/**
 * Makes text fit for element content and quoted attribute values. Apply it once per value: a
 * second pass would turn the `&` of `&#60;` into `&#38;` and show the code to the reader.
 */
export function escape(text: string): string {
  // Everything is replaced in a single pass, so the ampersands it inserts are not escaped again;
  // `<b>` becomes `&#60;b&#62;`.
  return text.replace(/[&<>"']/g, (it) => `&#${it.charCodeAt(0)};`);
}
