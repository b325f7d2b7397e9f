import { expect, test } from '@playwright/test';
import { importFaults } from './imports';

const faultsOf = (sources: Record<string, string>) => importFaults(new Map(Object.entries(sources))).join('\n');

const walls: readonly [file: string, specifier: string, fault?: string][] = [
  ['features/home/page.ts', '@features/news/shared/card'],
  ['features/home/page.ts', '@features/news/list/page', "only the folder shared/ of 'news'"],
  ['features/home/page.ts', '../news/list/page', "only the folder shared/ of 'news'"],
  ['features/home/page.ts', '../news/shared/card', "write '@features/news/shared/card'"],
  ['features/news/list/page.ts', '../shared/card'],
  ['features/news/shared/card.ts', '../list/page', 'imports nothing else of its feature'],
  ['features/news/shared/card.ts', '@features/people/shared/picker'],
  ['admin/posts/table.ts', '@features/news/shared/card'],
  ['admin/posts/table.ts', '@features/news/list/page', "only the folder shared/ of 'news'"],
  ['app/screens.ts', '@features/news/news.views'],
  ['core/time/day.ts', '@ui-kit/icons/icons', "'core' lies below 'ui-kit'"],
  ['ui-kit/icons/icons.ts', '../../core/time/day', "write '@core/time/day'"],
];

for (const [file, specifier, fault] of walls)
  test(`${file} ${fault ? 'must not' : 'may'} import ${specifier}, in any form`, () => {
    for (const text of [`import type { A } from '${specifier}';`, `export * from '${specifier}';`, `() => import('${specifier}');`])
      expect(faultsOf({ [file]: text })).toEqual(fault ? expect.stringContaining(fault) : '');
  });

test('finds a circle of imports, unless a step of it is only a type or is loaded later', () => {
  const closedBy = (text: string) =>
    faultsOf({ 'core/a.ts': "import { b } from './b'; b();", 'core/b.ts': "export { b } from '@core/c';", 'core/c.ts': text });

  expect(closedBy("import { A } from './a'; new A();")).toContain('core/a.ts → core/b.ts → core/c.ts → core/a.ts');
  expect(closedBy("import type { A } from './a'; export let a: A;")).toBe('');
  expect(closedBy("import { type A } from './a'; export let a: A;")).toBe('');
  expect(closedBy("export const load = () => import('./a');")).toBe('');
});
