// Prepares a built index.html for shipping: its settings, its policy, and its variants for the phone shells.
import type { Settings } from './settings';

export function withSettings(page: string, settings: Settings): string {
  for (const [name, value] of Object.entries(settings)) {
    const attribute = new RegExp(`data-mivora-${name}(="[^"]*")?(?=[\\s/>])`);
    if (!attribute.test(page)) throw new Error(`src/index.html has no "data-mivora-${name}".`);
    page = page.replace(attribute, () => `data-mivora-${name}="${escape(value)}"`);
  }
  return page;
}

/** The sources that a Content-Security-Policy has to allow for scripts and style sheets: our own, and the servers of the libraries. */
function codeSources({ libraries }: Settings): string {
  const addresses = Object.values<{ readonly url: string }>(JSON.parse(libraries || '{}')).map(({ url }) => url);
  const origins = addresses.filter((url) => URL.canParse(url)).map((url) => new URL(url).origin);
  return ["'self'", ...new Set(origins)].join(' ');
}

/**
 * The policy of a page for browsers. It allows only the app's own code, the libraries of the settings, and the styles that carry the nonce. The
 * backends can also be without HTTPS.
 */
export function policyOf(settings: Settings, nonce: string): string {
  const backends = [settings['backend-server'], settings['backend-prod'], settings['backend-qa']];
  const backend = backends.map((it) => (it ? ` ${new URL(it).origin}` : '')).join('');
  return [
    "default-src 'self'",
    `script-src ${codeSources(settings)}`,
    `style-src ${codeSources(settings)} 'nonce-${nonce}'`,
    `img-src 'self' data: blob: https:${backend}`,
    `media-src 'self' blob: https:${backend}`, // the stream player feeds the browser through a blob
    `connect-src 'self' https: wss:${backend}`, // streams and the match server may lie on any server
    `frame-src 'self' https:${backend}`,
    "object-src 'none'",
    "base-uri 'self'",
    "form-action 'self'",
  ].join('; ');
}

/**
 * The pages of a build, by their file names. Each contains its policy; the web server puts a new nonce in the place of `%NONCE%` each time.
 * The phone shells open their page from the device, so each of those pages is its own base URL. The shells add `phone-shell.js` beside it,
 * which defines `window.mivoraShell`.
 */
export function pagesOf(index: string, settings: Settings): Readonly<Record<string, string>> {
  const pageWith = (policy: string, target = 'web') =>
    withSettings(index, { ...settings, target }).replace(
      '<base ',
      () => `<meta http-equiv="Content-Security-Policy" content="${escape(policy)}">\n    <base `,
    );
  const phonePolicy = `script-src ${codeSources(settings)}; object-src 'none'; base-uri 'self'`;
  const phonePage = (target: string) =>
    pageWith(phonePolicy, target)
      .replace(/<base [^>]*>/, () =>
        [
          `<base href="${target}.html">`,
          '<meta name="mobile-web-app-capable" content="yes">',
          '<script src="phone-ready.js"></script>',
          '<script src="phone-shell.js"></script>',
        ].join('\n    '),
      )
      .replace('initial-scale=1', '$&, minimum-scale=1, maximum-scale=1')
      .replace(/ ngCspNonce="%NONCE%"| nonce="%NONCE%"/gi, '');
  return { 'index.html': pageWith(policyOf(settings, '%NONCE%')), 'android.html': phonePage('android'), 'ios.html': phonePage('ios') };
}

function escape(value: string): string {
  return value.replaceAll('&', '&amp;').replaceAll('"', '&quot;').replaceAll('<', '&lt;');
}
