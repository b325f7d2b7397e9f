/*
 * Holds the displayed age and the age filters against each other at their boundaries. Each case
 * runs the real filter conditions through the grid evaluator, on a list with a single time.
 */
import { applyGridState } from '@repositories/grid/grid-evaluator';
import { firstPage } from '@repositories/grid/grid-state.api';
import { formAge, formAgeChoices } from './form-age';

/**
 * Local time, as the day limits are starts of local days. Months count from 0 here, so 5 is June,
 * while `at` takes them from 1.
 */
const now = new Date(2026, 5, 16, 10, 30);
const at = (...[month, day, hour, minute]: readonly [number, number, number, number]) => new Date(2026, month - 1, day, hour, minute);

/** An instant, how the table names its age, and the first filter that finds it. */
const cases = [
  [at(6, 16, 10, 31), '0 min ago', '< 10 min ago'],
  [at(6, 16, 9, 31), '59 min ago', '< 60 min ago'],
  [at(6, 16, 9, 30), '1 h ago', '< 12 h ago'],
  [at(6, 15, 10, 31), '23 h ago', '< 1 d ago'],
  [at(6, 15, 10, 29), '1 d ago', '< 7 d ago'],
  [at(6, 9, 0, 1), '7 d ago', '< 7 d ago'],
  [at(6, 9, 0, 0), '7 d ago', '< 30 d ago'],
  [new Date(2025, 5, 16, 0, 1), '365 d ago', '< 1 y ago'],
  [new Date(2025, 5, 16), '> 1 y ago', '> 1 y ago'],
  [new Date(0), 'Never', 'Never'],
] as const;

it.each(cases)('a page that was edited at %s', (mtime, age, filter) => {
  expect(formAge(mtime, now)).toBe(age);
  // Wider periods also match a recent time, so the result depends on the choices running from
  // narrow to wide.
  const found = formAgeChoices('mtime', () => now).find((choice) => {
    const condition = 'value' in choice ? { field: 'mtime', operator: 'eq' as const, value: choice.value } : choice.condition();
    const state = { ...firstPage, filter: { logic: 'and' as const, filters: [condition] } };
    // A total of 1 is truthy and means found; 0 lets the search go on.
    return applyGridState([mtime.getTime()], state, (time) => time).total;
  });
  expect(found?.label).toBe(filter);
});
