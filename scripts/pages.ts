// Prepares a built index.html for shipping: its settings, its policy, and its variants for the phone shells.
import { defaultDeployment, type Deployment } from '../src/core/config/deployment.api';

/** The values of the attributes `data-mivora-…` in src/index.html, by the rest of their name. */
export type Settings = Readonly<Record<string, string>>;

/** `MIVORA_BACKEND_SERVER` is the setting "backend-server". */
export function settingsOf(environment: NodeJS.ProcessEnv): Settings {
  const variables = Object.entries(environment).filter(([name]) => name.startsWith('MIVORA_'));
  return Object.fromEntries(
    variables.map(([name, value = '']) => [name.slice('MIVORA_'.length).toLowerCase().replaceAll('_', '-'), value]),
  );
}

export function withSettings(page: string, settings: Settings): string {
  if (settings['deployment']) checkDeployment(JSON.parse(settings['deployment']));
  for (const [name, value] of Object.entries(settings)) {
    const attribute = new RegExp(`data-mivora-${name}(="[^"]*")?(?=[\\s/>])`);
    if (!attribute.test(page)) throw new Error(`There is no setting "${name}": src/index.html lists them all.`);
    page = page.replace(attribute, () => `data-mivora-${name}="${escape(value)}"`);
  }
  return page;
}

/** Throws for mistakes that would otherwise show only in a customer's browser. */
function checkDeployment(deployment: Partial<Deployment>): void {
  for (const [name, value] of Object.entries(deployment)) {
    if (!(name in defaultDeployment)) throw new Error(`A deployment has no "${name}": src/core/config/deployment.api.ts lists all it has.`);
    const isList = Array.isArray(defaultDeployment[name as keyof Deployment]);
    if (!value || typeof value !== 'object' || Array.isArray(value) !== isList)
      throw new Error(`"${name}" of the deployment has to be ${isList ? 'a list' : 'an object'}.`);
  }
  for (const pattern of Object.values(deployment.allowedOrigins ?? {})) new RegExp(pattern);
}

/** The sources that a Content-Security-Policy has to allow for scripts and style sheets: our own, and the servers of the libraries. */
export function codeSources({ libraries }: Settings): string {
  const addresses = Object.values<{ readonly url: string }>(JSON.parse(libraries || '{}')).map(({ url }) => url);
  const origins = addresses.filter((url) => URL.canParse(url)).map((url) => new URL(url).origin);
  return ["'self'", ...new Set(origins)].join(' ');
}

/**
 * The pages of a build, by their file names. The phone shells open their page from the device, so each of those pages is its own base URL
 * and contains its policy. The shells add `phone-shell.js` beside it, which defines `window.mivoraShell`.
 */
export function pagesOf(index: string, settings: Settings): Readonly<Record<string, string>> {
  const policy = `script-src ${codeSources(settings)}; object-src 'none'; base-uri 'self'`;
  const phonePage = (target: string) =>
    withSettings(index, { ...settings, target })
      .replace(/<base [^>]*>/, () =>
        [
          `<meta http-equiv="Content-Security-Policy" content="${escape(policy)}">`,
          `<base href="${target}.html">`,
          '<meta name="mobile-web-app-capable" content="yes">',
          '<script src="phone-shell.js"></script>',
        ].join('\n    '),
      )
      .replace('initial-scale=1', '$&, minimum-scale=1, maximum-scale=1')
      .replace(/ ngCspNonce="%NONCE%"| nonce="%NONCE%"/gi, '');
  return { 'index.html': withSettings(index, settings), 'android.html': phonePage('android'), 'ios.html': phonePage('ios') };
}

function escape(value: string): string {
  return value.replaceAll('&', '&amp;').replaceAll('"', '&quot;').replaceAll('<', '&lt;');
}
