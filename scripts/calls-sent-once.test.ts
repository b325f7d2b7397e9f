/*
 * Checks that each API call that may not be carried out twice has a test that loses its answer.
 * The calls come from importing the declarations under src, the evidence from the text of test
 * files, which are searched and not run. A call needs either a row in the file of ROWS or an entry
 * in the exceptions, not both. Entries that no longer match such a call fail too. Paths are
 * relative, so the working directory has to be the root of the repository.
 */
import { expect, test } from '@playwright/test';
import { readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';

const ROWS = 'browser-tests/forms/lost-answers.test.ts';
const usedLink = 'It uses up a link. Whoever opens that again is told so, and can ask for a new one.';

/** Calls that have no row there: the test that loses their answer instead, or why nothing goes wrong without one. */
const exceptions: Readonly<Record<string, string>> = {
  'authApi.registerHyperlink': 'browser-tests/signin/tickets.test.ts',
  'authApi.useMagicLink': usedLink,
  'authApi.usePasswordReset': 'browser-tests/signin/registration.test.ts',
  'authApi.validateEmail': usedLink,
  'eventApi.counterProposal': 'src/features/agenda/finder/finder.view-model.test.ts',
  'eventApi.createSpot': 'src/features/agenda/finder/finder.view-model.test.ts',
  'eventApi.proposeTimes': 'browser-tests/agenda/edit-times.test.ts',
  'eventApi.selectPeriod': 'browser-tests/agenda/choose-time.test.ts',
  'eventApi.updatePoll': 'browser-tests/agenda/edit-times.test.ts',
  'eventBoothApi.create': 'src/features/agenda/finder/finder.view-model.test.ts',
  'oneTimeLoginApi.use': usedLink,
  'oneTimeLoginApi.useEmailToken': usedLink,
  'orgProfileApi.adminRemove': 'browser-tests/console/people-tables.test.ts',
  'perkApi.create': 'The app only reads perks.',
};

interface Declaration {
  readonly url?: string;
  readonly skipRetry?: boolean;
  readonly isRepeatable?: boolean;
}

/** Those that may not be carried out twice, as tests name them: `roomApi.create`. */
async function callsSentOnce(): Promise<readonly string[]> {
  // The names come back relative to src. They are made absolute below, because import() would
  // otherwise resolve them against this script.
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.api.ts'));
  const modules: readonly Readonly<Record<string, Readonly<Record<string, Declaration>> | null>>[] = await Promise.all(
    files.map((file) => import(resolve('src', file))),
  );
  // An export may be null, hence the fallback to no calls. An entry counts with a url, with
  // skipRetry and without isRepeatable; any other becomes an empty list, which flatMap drops.
  return modules
    .flatMap((exported) => Object.entries(exported))
    .flatMap(([api, calls]) => Object.entries(calls ?? {}).map(([name, call]) => ({ id: `${api}.${name}`, call })))
    .flatMap(({ id, call }) => (call?.url && call.skipRetry && !call.isRepeatable ? id : []));
}

/**
 * The word boundaries keep `eventApi.create` from being found in `eventApi.createSpot`, and the
 * escaped dot matches only a dot.
 */
const isNamedIn = (text: string, call: string) => new RegExp(`\\b${call.replace('.', '\\.')}\\b`).test(text);

/** Whether one of the tests in the file both names the call and loses an answer. */
function losesAnswer(file: string, call: string): boolean {
  // Cuts the file at each line that begins with test or it, so that a call named in one test and
  // an answer lost in another do not count together.
  const tests = readFileSync(file, 'utf8').split(/^ *(?:test|it)\b/m);
  return tests.some((text) => isNamedIn(text, call) && /isCarriedOut|isUncertain/.test(text));
}

/** What to do about a call, or nothing. */
function faultOf(call: string, rows: string): string | undefined {
  const exception = exceptions[call];
  if (isNamedIn(rows, call)) return exception && `has a row in ${ROWS}: take it out of the exceptions in this file`;
  if (!exception)
    return (
      `may not arrive twice (skipRetry), and no test loses its answer. Add a row to ${ROWS}. If another test does it, or nothing can go ` +
      'wrong, say so in the exceptions in this file. If doing it twice only costs time, declare the call as isRepeatable'
    );
  // An exception that ends in .test.ts is opened and searched, and a missing file throws. Any
  // other text is a reason and is accepted as it stands.
  if (!exception.endsWith('.test.ts') || losesAnswer(exception, call)) return undefined;
  return `is not among the calls whose answer ${exception} loses: name the test that does, or add a row to ${ROWS}`;
}

test('a test loses the answer of each call that may not arrive twice', async () => {
  const calls = await callsSentOnce();
  const rows = readFileSync(ROWS, 'utf8').match(/\bcall: \w+\.\w+/g)!;
  const faults = calls.map((call) => [call, faultOf(call, rows.join())]).filter(([, fault]) => fault);
  const gone = Object.keys(exceptions).filter((call) => !calls.includes(call));
  // Comparing whole collections shows every faulty call with its message in one run, not just the
  // first.
  expect(Object.fromEntries(faults), 'These calls need something').toEqual({});
  expect(gone, 'These exceptions name no call that may not arrive twice').toEqual([]);
});
