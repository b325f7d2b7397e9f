/*
 * Gives importFaults small made-up sources and compares the messages that it returns, without
 * reading the disk. The table covers the walls between layers and features of src, the tests below
 * it the sample backend and the circles. Imported files need not exist for a wall, but a circle is
 * followed only through files that are in the sources.
 */
import { expect, test } from '@playwright/test';
import { importFaults } from './imports';

const faultsOf = (sources: Record<string, string>, root: 'src' | 'sample-backend' = 'src') =>
  importFaults(new Map(Object.entries(sources)), root).join('\n');

/**
 * A row without a third entry is allowed. Otherwise that entry is a part of the expected message:
 * '../news/list/page' in features/home becomes features/news/list/page, which breaks the feature's
 * wall before the rule on how to write the path is reached.
 */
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
    // Walls hold for type imports, re-exports and dynamic imports alike, unlike circles, which
    // count only what runs at load.
    for (const text of [`import type { A } from '${specifier}';`, `export * from '${specifier}';`, `() => import('${specifier}');`])
      expect(faultsOf({ [file]: text })).toEqual(fault ? expect.stringContaining(fault) : '');
  });

test('the sample backend has layers of its own, and its features are open to each other', () => {
  const faultsOfImport = (file: string, specifier: string) => faultsOf({ [file]: `import '${specifier}';` }, 'sample-backend');

  expect(faultsOfImport('records/media.ts', '../features/files/files.data')).toContain("'records' lies below 'features'");
  expect(faultsOfImport('features/news/posts.calls.ts', '../files/files.data')).toBe('');
  expect(faultsOfImport('features/news/posts.calls.ts', '../../records/media')).toBe('');
  // The first part of this path is 'server.ts', not the layer 'server', so the file belongs to no
  // layer and may import from all.
  expect(faultsOfImport('server.ts', './features/files/storage')).toBe('');
});

test('finds a circle of imports, unless a step of it is only a type or is loaded later', () => {
  // a leads to b and b to c, by a relative path and by an alias. Only the text given for c decides
  // whether the circle closes.
  const closedBy = (text: string) =>
    faultsOf({ 'core/a.ts': "import { b } from './b'; b();", 'core/b.ts': "export { b } from '@core/c';", 'core/c.ts': text });

  expect(closedBy("import { A } from './a'; new A();")).toContain('core/a.ts → core/b.ts → core/c.ts → core/a.ts');
  expect(closedBy("import type { A } from './a'; export let a: A;")).toBe('');
  expect(closedBy("import { type A } from './a'; export let a: A;")).toBe('');
  expect(closedBy("export const load = () => import('./a');")).toBe('');
});
