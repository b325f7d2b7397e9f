/*
 * Finishes two loads in reverse order: the first still resolves, but to undefined, because the
 * second press replaced its mark.
 */
import { loadPressed } from './load-pressed';

it('opens only what was pressed last, whichever code comes first', async () => {
  const loaded: ((code: string) => void)[] = [];
  const opened = [1, 2].map(() => loadPressed(() => new Promise<string>((resolve) => loaded.push(resolve))));
  loaded[1]!('second');
  loaded[0]!('first');
  expect(await Promise.all(opened)).toEqual([undefined, 'second']);
});
