import { existsSync, readFileSync } from 'node:fs';
import { relative } from 'node:path';
import { stripVTControlCharacters } from 'node:util';

/**
 * What is to be said of each failed test in a report of Vitest or Playwright: its file and title, where it failed, how its error begins, and
 * what the page showed then: a test that fails once in many runs leaves nothing else behind.
 */
export function failedTests({ testResults = [], suites = [], errors = [] }) {
  return [
    ...testResults.flatMap(ofFile),
    ...suites.flatMap((suite) => ofSuite(suite)),
    ...errors.map((error) => describe(['Outside of tests'], error)),
  ];
}

function ofFile({ name, status, message, assertionResults }) {
  const file = relative('.', name);
  const failed = assertionResults.filter((test) => test.status === 'failed');
  if (status === 'failed' && !failed.length) return [describe([file], { message })];
  return failed.map((test) => describe([file, ...test.ancestorTitles, test.title], { message: test.failureMessages[0] }));
}

function ofSuite({ title, specs, suites = [] }, titles = []) {
  const path = [...titles, title];
  const failed = specs.filter(({ ok }) => !ok);
  return [
    ...failed.map((spec) => {
      const results = spec.tests.flatMap((test) => test.results);
      const errors = results.flatMap((result) => result.errors);
      const steps = results.flatMap(({ steps = [] }) => steps.filter(({ error }) => error).map(({ title }) => title));
      // The first one of a test that ran out of time says only that.
      return describe([...path, spec.title, ...steps], errors.find(({ location }) => location) ?? errors[0], results.flatMap(pageOf));
    }),
    ...suites.flatMap((suite) => ofSuite(suite, path)),
  ];
}

/** The first and the last lines of the page, as Playwright has written them down. A dialog stands at the end. */
function pageOf({ attachments = [] }) {
  const { path } = attachments.find(({ name }) => name === 'error-context') ?? {};
  if (!path || !existsSync(path)) return [];
  const [, page = ''] = /```yaml\n([^]*?)\n```/.exec(readFileSync(path, 'utf8')) ?? [];
  const lines = page.split('\n');
  return lines.length > 30 ? [...lines.slice(0, 10), '…', ...lines.slice(-20)] : lines;
}

function describe(titles, { message = '', location } = { message: 'No result' }, page = []) {
  const place = location ? [`${relative('.', location.file)}:${location.line}`] : [];
  const lines = stripVTControlCharacters(message).split('\n').filter(Boolean).slice(0, 3);
  return [`✘ ${titles.join(' › ')}`, ...place, ...lines, ...page].join('\n    ');
}
