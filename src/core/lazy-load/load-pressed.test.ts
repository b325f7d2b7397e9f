import { loadPressed } from './load-pressed';

it('opens only what was pressed last, whichever code comes first', async () => {
  const loads = [Promise.withResolvers<string>(), Promise.withResolvers<string>()] as const;
  const opened = loads.map(({ promise }) => loadPressed(() => promise));
  loads[1].resolve('second');
  loads[0].resolve('first');
  expect(await Promise.all(opened)).toEqual([undefined, 'second']);
});
