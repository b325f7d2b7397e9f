// What a build can be told: each environment variable `MIVORA_…` here is an attribute `data-mivora-…` of src/index.html.
import { readFileSync } from 'node:fs';
import type { FirebaseConfig } from '../src/core/config/config.service';
import { defaultDeployment, type Deployment } from '../src/core/config/deployment.api';

/** The values of the attributes, by the rest of their name. */
export type Settings = Readonly<Record<string, string>>;

/** Says what a value has to be, if it is something else. */
type Kind = (value: string) => string | undefined;

/**
 * `wanted` ends the sentence "… has to be …", so it needs no capital and no full stop. The pattern
 * has to carry its own `^` and `$` where the whole value counts.
 */
const like =
  (pattern: RegExp, wanted: string): Kind =>
  (value) =>
    pattern.test(value) ? undefined : wanted;

const addressLike =
  (pattern: RegExp, wanted: string): Kind =>
  (value) =>
    pattern.test(value) && URL.canParse(value, 'https://example.com') ? undefined : wanted;

const anything: Kind = () => undefined;
const origin = addressLike(/^https?:\/\/[^\s/?#@]+\/?$/i, 'an address without a path, as in https://mivora.example.com');
const server = addressLike(/^https?:\/\/[^\s/?#@]+(\/[^\s/?#]+)*\/?$/i, 'an address, as in https://api.example.com');
const page = addressLike(/^https?:\/\/[^\s/]\S*$/i, 'an address, as in https://example.com/page');
/**
 * A second slash is refused because browsers read `//name/push` as an address on another host.
 */
const path = like(/^\/(?!\/)\S*$/, 'a path, as in /api/push');
/** The page's policy lets it load nothing without HTTPS, but from this machine. */
const place = addressLike(
  /^((https|wss):\/\/[^\s/]|http:\/\/(localhost|127\.)|\/(?!\/))\S*$/i,
  'an address with HTTPS, as in https://example.com/place, or a path on the server of the app',
);

/**
 * The order counts: `nearestName` suggests the earlier of two equally similar names. The helpers
 * that are constants have to stand above this table, since it uses them while it is built; the
 * function declarations may follow.
 */
const kinds: Readonly<Record<string, Kind>> = {
  MIVORA_BACKEND_SERVER: server,
  MIVORA_FRONTEND_SERVER: origin,
  MIVORA_PUSH_STREAM: path,
  MIVORA_ONLINE_MATCH_SERVER: place,
  MIVORA_MEETING_SERVER: like(/^(\[[\da-f:.]+\]|[^\s/?#@:]+)(:\d+)?$/i, 'a host, as in meet.example.com'),
  MIVORA_HELP_CONTENT_SERVER: server,
  MIVORA_LIBRARIES: json(libraryFault),
  MIVORA_STRIPE: like(/^pk_/, 'the public key, which begins with pk_'),
  MIVORA_MAP_STYLE: place,
  MIVORA_MAP_TOKEN: anything,
  MIVORA_FIREBASE: json(firebaseFault),
  MIVORA_FIREBASE_PROJECT: anything,
  MIVORA_SENTRY: like(/^https?:\/\/[\w:]+@\S+\/\d+$/, 'an address with a key, as in https://key@errors.example.com/1'),
  MIVORA_SUPPORT_EMAIL: like(/^[^\s@:]+@[^\s@]+\.[^\s@]+$/, 'an email address, as in help@example.com'),
  MIVORA_WEBSITE: server,
  MIVORA_APPLE_STORE: page,
  MIVORA_GOOGLE_STORE: page,
  MIVORA_WHITELABEL: json<{ readonly agencyId?: unknown }>(({ agencyId }) =>
    agencyId && typeof agencyId === 'string' ? undefined : 'an edition with its "agencyId"',
  ),
  MIVORA_DEPLOYMENT: json(deploymentFault),
  MIVORA_VERSION: like(/^\d+\.\d+\.\d+([-+][\w.+-]+)?$/, 'three numbers, as in 2.31.0'),
  MIVORA_VERSION_INT: notOlder,
  MIVORA_SERVICEWORKER: like(/^(?!\w+:|\/\/)\S+\.js$/, 'a script beside the page, as in service-worker.js'),
  MIVORA_DEBUG: like(/^(true|false)$/, 'true or false'),
  MIVORA_BACKEND_PROD: server,
  MIVORA_BACKEND_QA: server,
  MIVORA_NOTIFICATION_TAPPED: anything,
};

export const settingNames = Object.keys(kinds);

/** `MIVORA_BACKEND_SERVER` is the setting "backend-server". Throws for a name that does not exist, and for a value that cannot be right. */
export function settingsOf(environment: NodeJS.ProcessEnv): Settings {
  // Upper and lower case are alike here, so that `mivora_backend_server` is reported below as
  // unknown and not silently ignored.
  const variables = Object.entries(environment)
    .filter(([name]) => /^mivora_/i.test(name))
    .map(([name, value = '']) => [name, withoutQuotes(value)] as const);
  const faults = variables.flatMap(([name, value]) => {
    const kind = kinds[name];
    if (!kind) return `There is no setting ${name}. Do you mean ${nearestName(name)}?`;
    const isNeeded = name.startsWith('MIVORA_VERSION'); // an app without a number takes itself for the oldest
    // An empty value counts as not set and passes unchecked, except for the two version settings.
    // Those may be absent, but not empty.
    const wanted = (value || isNeeded) && kind(value);
    return wanted ? `${name} has to be ${wanted}.` : [];
  });
  // Only values that passed one by one get here, because `contradictions` parses the Firebase JSON
  // again without catching errors.
  if (!faults.length) faults.push(...contradictions(Object.fromEntries(variables)));
  if (faults.length) throw new Error(faults.join('\n'));
  // Variables that are not set are left out, so `withSettings` leaves their attributes as the page
  // has them.
  return Object.fromEntries(variables.map(([name, value]) => [name.slice('MIVORA_'.length).toLowerCase().replaceAll('_', '-'), value]));
}

/** Files of variables, as container tools read them, keep the quotes around a value. */
function withoutQuotes(value: string): string {
  // Only a pair of the same quotes is removed, and just one pair. Trimming comes first, or a space
  // before the quote would hide it.
  return value.trim().replace(/^(["'])(.*)\1$/s, '$2');
}

/** What is wrong with values that are right by themselves. */
function contradictions(values: NodeJS.ProcessEnv): readonly string[] {
  const { MIVORA_FRONTEND_SERVER: frontend = '', MIVORA_BACKEND_SERVER: backend = '' } = values;
  const faults: string[] = [];
  if (/^https:/i.test(frontend) && /^http:\/\/(?!localhost|127\.)/i.test(backend))
    faults.push('MIVORA_BACKEND_SERVER has to begin with https://, as MIVORA_FRONTEND_SERVER does: browsers refuse to mix them.');

  const { MIVORA_FIREBASE: firebase, MIVORA_FIREBASE_PROJECT: project = '' } = values;
  // Without a Firebase value there is nothing to contradict, so any project passes.
  const hasProject = (name: string) => !firebase || Object.hasOwn(JSON.parse(firebase), name);
  // With a Firebase value, a missing project is a fault as well: it is looked up as an empty name.
  if (!hasProject(project)) faults.push('MIVORA_FIREBASE_PROJECT has to name a project of MIVORA_FIREBASE.');
  for (const name of ['prod', 'qa'])
    if (values[`MIVORA_BACKEND_${name.toUpperCase()}`] && !hasProject(name))
      faults.push(`MIVORA_FIREBASE has to have the project "${name}" for MIVORA_BACKEND_${name.toUpperCase()}.`);
  return faults;
}

/** The first of those with the most pairs of letters of the name. */
function nearestName(name: string): string {
  // `AB_` gives `AB`, `B_` and, at the end, the single `_`. Capitals make a name in lower case
  // comparable.
  const pairs = Array.from(name, (_, index) => name.slice(index, index + 2).toUpperCase());
  const likeness = (other: string) => pairs.filter((it) => other.includes(it)).length;
  // A later name wins only with more pairs. All 14 entries of `MIVORA_BACKEND` occur in the names
  // with `_SERVER`, `_PROD` and `_QA`, so the first of these stays.
  return settingNames.reduce((best, it) => (likeness(it) > likeness(best) ? it : best));
}

/** The backend tells users of an older app that it is too old. */
function notOlder(value: string): string | undefined {
  const [, number = ''] = /data-mivora-version-int="(\d+)"/.exec(readFileSync('src/index.html', 'utf8')) ?? [];
  // The digits are tested first, because `Number` would also take an empty text, as 0. If the page
  // has 1393, then 231 is refused and 1393 itself passes.
  return /^\d+$/.test(value) && Number(value) >= Number(number) ? undefined : `a whole number, and at least ${number}`;
}

/** An object, about which `faultOf` says what it has to be besides. */
function json<T extends object>(faultOf: (value: T) => string | undefined): Kind {
  return (text) => {
    try {
      const value: unknown = JSON.parse(text);
      // Lists and `null` stop here, so `faultOf` can read members at once. The cast promises
      // nothing about those members: each `faultOf` has to check them itself.
      return shapeOf(value) === 'an object' ? faultOf(value as T) : 'a JSON object, as in {"name": "value"}';
    } catch (error) {
      // An error thrown by `faultOf` would land here too and be reported as invalid JSON, so these
      // functions have to return their faults.
      return `valid JSON: ${(error as Error).message}`;
    }
  };
}

/**
 * Lists are asked for first, since `typeof` calls them objects too. Numbers, booleans and `null`
 * share one answer. `json` compares with the words 'an object', so they have to change together.
 */
function shapeOf(value: unknown): string {
  if (Array.isArray(value)) return 'a list';
  if (value && typeof value === 'object') return 'an object';
  return typeof value === 'string' ? 'a text' : 'something else';
}

function libraryFault(libraries: Readonly<Record<string, { readonly url?: unknown; readonly integrity?: unknown } | null>>) {
  for (const [name, library] of Object.entries(libraries)) {
    if (!['jitsi', 'stripe'].includes(name)) return `an object with "jitsi" or "stripe", not "${name}"`;
    // A missing "url" turns into the text `undefined`, which `place` refuses. That also covers a
    // library given as `null` or as a bare text.
    const wanted = place(`${library?.url}`);
    if (wanted) return `an object in which the "url" of "${name}" is ${wanted}`;
    if (library?.integrity && !/^sha(256|384|512)-/.test(`${library.integrity}`))
      return `an object in which the "integrity" of "${name}" begins with sha256-, sha384- or sha512-`;
  }
  return undefined;
}

function firebaseFault(projects: Readonly<Record<string, Partial<FirebaseConfig> | null>>) {
  const needed = ['apiKey', 'appId', 'messagingSenderId', 'projectId'] as const;
  for (const [name, project] of Object.entries(projects)) {
    // Finds the first missing field: `{"prod": {"apiKey": "a"}}` is told about "appId". A project
    // that is `null` lacks "apiKey"; an empty text counts as present.
    const missing = needed.find((field) => typeof project?.[field] !== 'string');
    if (missing) return `an object in which the project "${name}" has its "${missing}"`;
  }
  return undefined;
}

function deploymentFault(deployment: Partial<Deployment>) {
  for (const [name, value] of Object.entries(deployment)) {
    if (!Object.hasOwn(defaultDeployment, name)) return `what src/core/config/deployment.api.ts describes, which has no "${name}"`;
    // The default value sets the expected shape, so changing a default from a text to a list also
    // changes what is accepted here.
    const shape = shapeOf(defaultDeployment[name as keyof Deployment]);
    if (shapeOf(value) !== shape) return `an object in which "${name}" is ${shape}`;
  }
  for (const [name, pattern] of Object.entries(deployment.allowedOrigins ?? {}))
    if (!isPattern(pattern)) return `an object in which "${name}" of "allowedOrigins" is a regular expression`;
  return undefined;
}

function isPattern(text: string): boolean {
  try {
    return !!new RegExp(text);
  } catch {
    return false;
  }
}
