import { expect, test } from '@playwright/test';
import { unusedFaults } from './unused';

const faultsOf = (sources: Record<string, string>, template = '') =>
  unusedFaults(new Map(Object.entries(sources)), new Map([['page.html', template]]));

test('finds what nothing but tests uses', () => {
  const file = `
    /** Not a caller: wind(), tide. */
    export class Harbour { private readonly tide = 1; get depth() { return 2; } open() {} }
    export function wind(): void {}
    export type Ship = 'FERRY';
  `;
  const callers = { 'a.test.ts': 'new Harbour().depth; wind(); let ship: Ship; // tide', 'b.ts': 'new Harbour();' };
  const faults = ['tide', 'depth', 'wind', 'Ship'].map((name) => `src/harbour.ts: nothing but tests uses '${name}'.`);
  expect(faultsOf({ 'harbour.ts': file, ...callers }, '<button (click)="harbour.open()">').sort()).toEqual(faults.sort());
});

test('leaves what packages call, and the commands of the console', () => {
  const file = `
    class Field implements Validator { validate() {} }
    class Place extends Path { override isAbsolute() {} }
    use(Field, Place);
  `;
  expect(faultsOf({ 'field.ts': file, 'debug/commands.ts': 'export function ring() {}' })).toEqual([]);
});
