import { relative } from 'node:path';
import { stripVTControlCharacters } from 'node:util';

/** What is to be said of each failed test in a report of Vitest or Playwright: its file and title, where it failed, and how its error begins. */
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
      const errors = spec.tests.flatMap(({ results }) => results).flatMap((result) => result.errors);
      // The first one of a test that ran out of time says only that.
      return describe([...path, spec.title], errors.find(({ location }) => location) ?? errors[0]);
    }),
    ...suites.flatMap((suite) => ofSuite(suite, path)),
  ];
}

function describe(titles, { message = '', location } = { message: 'No result' }) {
  const place = location ? [`${relative('.', location.file)}:${location.line}`] : [];
  const lines = stripVTControlCharacters(message).split('\n').filter(Boolean).slice(0, 3);
  return [`✘ ${titles.join(' › ')}`, ...place, ...lines].join('\n    ');
}
