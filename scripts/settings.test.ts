/*
 * Checks `settingsOf` with made-up environments, and compares the list of settings with the files
 * that use it. A table of wrong values becomes one test per row; another test takes a set of right
 * values and then changes single variables, to reach the checks between settings. The last test
 * searches the page, the config reader and the README for names, so a setting has to be added to
 * or removed from all of them together. File paths are relative, so the tests have to run from the
 * root of the project.
 */
import { expect, test } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { settingNames, settingsOf } from './settings';

/**
 * Each value is the only one set, and the message is just a part of the error's text. The 1393 is
 * what `notOlder` reads from src/index.html, so that row has to change with the page.
 * MIVORA_BACKEND is equally like three names, of which the first in `kinds` is suggested.
 */
const refused: readonly [name: string, value: string, message: string][] = [
  ['MIVORA_SUPPORT_MAIL', 'help@example.com', 'Do you mean MIVORA_SUPPORT_EMAIL?'],
  ['MIVORA_FRONTENT_SERVER', 'https://example.com', 'Do you mean MIVORA_FRONTEND_SERVER?'],
  ['MIVORA_BACKEND', 'https://api.example.com', 'Do you mean MIVORA_BACKEND_SERVER?'],
  ['mivora_backend_server', 'https://api.example.com', 'Do you mean MIVORA_BACKEND_SERVER?'],
  ['MIVORA_BACKEND_SERVER', 'https://api.example.com:port', 'an address, as in https://'],
  ['MIVORA_BACKEND_SERVER', 'https://https://api.example.com', 'an address, as in https://'],
  ['MIVORA_BACKEND_SERVER', 'api.example.com', 'an address, as in https://'],
  ['MIVORA_FRONTEND_SERVER', 'https://', 'an address without a path'],
  ['MIVORA_FRONTEND_SERVER', 'https://example.com/mivora', 'an address without a path'],
  ['MIVORA_FRONTEND_SERVER', 'https://example.com/#/', 'an address without a path'],
  ['MIVORA_HELP_CONTENT_SERVER', 'https://help.example.com/?a=b', 'an address'],
  ['MIVORA_PUSH_STREAM', 'https://api.example.com/push', 'a path'],
  ['MIVORA_ONLINE_MATCH_SERVER', 'match.example.com', 'an address'],
  ['MIVORA_MEETING_SERVER', 'https://meet.example.com', 'a host'],
  ['MIVORA_LIBRARIES', '{"jitsi": ', 'valid JSON'],
  ['MIVORA_LIBRARIES', '{"jitsy": {"url": "https://meet.example.com/api.js"}}', 'not "jitsy"'],
  ['MIVORA_LIBRARIES', '{"jitsi": "https://meet.example.com/api.js"}', 'the "url" of "jitsi"'],
  ['MIVORA_LIBRARIES', '{"jitsi": {"url": "meet.example.com/api.js"}}', 'the "url" of "jitsi"'],
  ['MIVORA_LIBRARIES', '{"jitsi": {"url": "/api.js", "integrity": "abc"}}', 'sha256-'],
  ['MIVORA_STRIPE', 'sk_live_1', 'the public key'],
  ['MIVORA_MAP_STYLE', 'maps.example.com/style.json', 'an address'],
  ['MIVORA_MAP_STYLE', 'http://maps.example.com/style.json', 'with HTTPS'],
  ['MIVORA_FIREBASE', '[]', 'a JSON object'],
  ['MIVORA_FIREBASE', '{"prod": {"apiKey": "a"}}', '"prod" has its "appId"'],
  ['MIVORA_SENTRY', 'https://errors.example.com/1', 'an address with a key'],
  ['MIVORA_SUPPORT_EMAIL', 'help@example', 'an email address'],
  ['MIVORA_WEBSITE', 'www.example.com', 'an address'],
  ['MIVORA_APPLE_STORE', 'id123', 'an address'],
  ['MIVORA_GOOGLE_STORE', 'com.example', 'an address'],
  ['MIVORA_WHITELABEL', '{bad json', 'valid JSON'],
  ['MIVORA_WHITELABEL', '{"agency": "a"}', '"agencyId"'],
  ['MIVORA_DEPLOYMENT', '{"loginProvider":{}}', 'no "loginProvider"'],
  ['MIVORA_DEPLOYMENT', '{"alwaysAllowedOrgIds":"welcome"}', '"alwaysAllowedOrgIds" is a list'],
  ['MIVORA_DEPLOYMENT', '{"mapSite":{}}', '"mapSite" is a text'],
  ['MIVORA_DEPLOYMENT', '{"allowedOrigins":{"review":"https://(review"}}', 'a regular expression'],
  ['MIVORA_VERSION', '2', 'three numbers'],
  ['MIVORA_VERSION_INT', '2.31.0', 'a whole number'],
  ['MIVORA_VERSION_INT', '', 'a whole number'],
  ['MIVORA_VERSION_INT', '231', 'at least 1393'],
  ['MIVORA_SERVICEWORKER', 'true', 'a script'],
  ['MIVORA_SERVICEWORKER', 'https://example.com/service-worker.js', 'beside the page'],
  ['MIVORA_DEBUG', 'yes', 'true or false'],
  ['MIVORA_BACKEND_PROD', 'prod', 'an address'],
  ['MIVORA_BACKEND_QA', 'qa', 'an address'],
];

for (const [name, value, message] of refused)
  test(`refuses ${name}=${value}`, () => {
    // `toThrow` has to call the function itself to catch the error, so each expectation below runs
    // it anew.
    const build = () => settingsOf({ [name]: value });
    expect(build).toThrow(name);
    expect(build).toThrow(message);
  });

test('takes what the settings are for, and names all faults at once', () => {
  const firebase = JSON.stringify({ prod: { apiKey: 'a', appId: 'b', messagingSenderId: 'c', projectId: 'd' } });
  // Some of these are at the edge of what is allowed: HTTP for localhost although the frontend has
  // HTTPS, a port and a final slash in an origin, an IPv6 host in brackets, quotes with spaces
  // around them, and an empty text.
  const good = {
    MIVORA_BACKEND_SERVER: 'http://localhost:4300',
    MIVORA_FRONTEND_SERVER: 'https://App.example.com:443/',
    MIVORA_MEETING_SERVER: '[2001:db8::1]:8443',
    MIVORA_ONLINE_MATCH_SERVER: 'wss://match.example.com',
    MIVORA_SENTRY: 'https://0a1b@errors.example.com/12',
    MIVORA_GOOGLE_STORE: 'https://store.example.com/details?id=com.example',
    MIVORA_DEPLOYMENT: '{"mapSite":"https://maps.example.com"}',
    MIVORA_FIREBASE: firebase,
    MIVORA_FIREBASE_PROJECT: 'prod',
    MIVORA_HELP_CONTENT_SERVER: 'https://www.example.com/help',
    MIVORA_WEBSITE: ' "https://www.example.com" ',
    MIVORA_SUPPORT_EMAIL: '',
    MIVORA_VERSION: '2.31.0-rc1',
  };
  // HOME does not begin with MIVORA_, so it is ignored, not refused. An empty value stays in the
  // result, and so can clear an attribute of the page.
  expect(settingsOf({ ...good, HOME: '/home' })).toMatchObject({
    'backend-server': 'http://localhost:4300',
    website: 'https://www.example.com',
    'support-email': '',
  });
  // The Firebase value has only the project "prod", so choosing "qa" is a fault.
  expect(() => settingsOf({ ...good, MIVORA_FIREBASE_PROJECT: 'qa' })).toThrow('MIVORA_FIREBASE_PROJECT');
  expect(() => settingsOf({ ...good, MIVORA_BACKEND_SERVER: 'http://api.example.com' })).toThrow('begin with https://');
  expect(() => settingsOf({ ...good, MIVORA_BACKEND_QA: 'https://qa.example.com' })).toThrow('the project "qa"');
  // A dot does not match a line break, so the two faults have to be on neighbouring lines, in the
  // order of the variables.
  expect(() => settingsOf({ MIVORA_DEBUG: '1', MIVORA_VERSION: 'a' })).toThrow(/MIVORA_DEBUG.*\n.*MIVORA_VERSION/);
});

test('the page and the README have exactly these settings, and the app reads no others', () => {
  const namesIn = (file: string, pattern: RegExp) => {
    // The first group of the pattern is the name. A dash goes before each capital except a leading
    // one, so `backendServer` and `backend-server` both end as MIVORA_BACKEND_SERVER.
    const names = Array.from(readFileSync(file, 'utf8').matchAll(pattern), ([, name]) => name!.replace(/(?<!^)[A-Z]/g, '-$&'));
    return [...new Set(names.map((name) => `MIVORA_${name.replaceAll('-', '_').toUpperCase()}`))].sort();
  };
  const all = [...settingNames].sort();
  const withTarget = [...all, 'MIVORA_TARGET'].sort(); // which the build sets
  expect(namesIn('src/index.html', /data-mivora-([a-z-]+)=/g)).toEqual(withTarget);
  expect(namesIn('src/core/config/read-app-config.ts', /\b(?:text|json|server)\('(\w+)'\)/g)).toEqual(withTarget);
  // Only the first cell of a row counts, and it may hold several names. Repeated names are not
  // removed here, so a setting with two rows fails the comparison.
  const rows = readFileSync('README.md', 'utf8').match(/^\| `MIVORA_[^|]+/gm) ?? [];
  expect(rows.flatMap((row) => row.match(/MIVORA_\w+/g)).sort()).toEqual(all);
});
