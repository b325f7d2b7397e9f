/*
 * Checks which declarations `unusedFaults` reports, on small applications that exist only as
 * strings. A helper lays these texts over the real file system, has the Angular compiler read them
 * as files in src/, and reduces each message to the name it quotes. The tests compare these names
 * in the order in which the sources declare them.
 */
import { resolve } from 'node:path';
import { expect, test } from '@playwright/test';
import ts from 'typescript';
import { unusedFaults } from './unused';

/** Only the named files exist in src/; each of them is part of the application. */
function faultsOf(sources: Record<string, string>, sampleBackend = '') {
  const texts = new Map(Object.entries(sources).map(([file, text]) => [resolve('src', file), text]));
  const host = ts.createCompilerHost({});
  const { fileExists, readFile } = host;
  // What is not among the texts comes from the disk, since the sources import Angular, whose
  // typings the compiler has to find.
  host.fileExists = (path) => texts.has(path) || fileExists(path);
  host.readFile = (path) => texts.get(path) ?? readFile(path);
  // Parses what `readFile` above returns, so that the compiler sees the texts in memory. A path
  // that neither source knows gives undefined, which means that there is no such file.
  host.getSourceFile = (path, options) => {
    const text = host.readFile(path);
    return text === undefined ? undefined : ts.createSourceFile(path, text, options);
  };
  // A message that ends in "uses 'depth'." becomes 'depth'. The sample backend is passed as one
  // file, whose name must not end in .test.ts, or its imports would not count.
  return unusedFaults([...texts.keys()], new Map([['main.ts', sampleBackend]]), host).map((it) => /'(.*)'/.exec(it)?.[1]);
}

test('finds what nothing refers to, also where another thing has the same name', () => {
  const harbour = `
    import { Component } from '@angular/core';
    interface Call { url: string }
    const call = (url: string): Call => ({ url });
    export const portApi = { read: call('read'), close: call('close') };
    export class Harbour implements Iterable<string> {
      [Symbol.iterator]() { return [''].values(); }
      depth() { return 2; }
      open() {}
      close() {}
    }
    export function shipOf() { return { sail: () => 1, sink: () => 2 }; }
    export function forSample() {}
    @Component({ selector: 'mv-quay', template: '<button (click)="harbour.open()">{{ close }}</button>' })
    export class QuayComponent { harbour = new Harbour(); close = portApi.read.url + shipOf().sail(); }
    @Component({ selector: 'mv-pier', template: '{{ length }}' })
    export class PierComponent { length = 3; }
  `;
  const main = `import { QuayComponent } from './harbour'; console.log(QuayComponent);`;
  const widgets = `import { Harbour, PierComponent } from '../../harbour'; console.log(new Harbour().depth(), PierComponent);`;
  const sample = `import { forSample } from '../src/harbour';`;
  const files = { 'harbour.ts': harbour, 'main.ts': main, 'debug/widgets/page.ts': widgets };
  // The first 'close' is the call in `portApi`, which nobody sends, and the second is the method
  // of `Harbour`. The field `close` of `QuayComponent` is used by its template. `depth` and
  // `PierComponent` are reported because uses on the widget page do not count, nor does a
  // component's own template count for its class.
  expect(faultsOf(files, sample)).toEqual(['close', 'depth', 'close', 'sink', 'PierComponent']);
});

test('finds a field of a form that has no input, and a text that people write and nobody sees', () => {
  const ship = `
    import { Component } from '@angular/core';
    import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
    const object = <F extends object>(fields: F) => fields;
    const ship = object({ name: '', nameSource: '', motto: '', mottoSource: '', tons: 1 });
    const field = { read: () => ship.nameSource + ship.mottoSource, send: (text: string) => ({ text }) };
    const fields = { name: field, motto: field, berth: field, cargo: field, crew: field };
    const drawn = { flag: { ...field, look: 'SWITCH' } };
    @Component({
      selector: 'mv-ship',
      imports: [ReactiveFormsModule],
      template: \`
        <h1>{{ name }}</h1>
        <form [formGroup]="group">
          <input [formControl]="group.controls.name" /><input formControlName="motto" />
          @for (it of others; track it) { <input [formControlName]="it" /> }
        </form>
      \`,
    })
    export class ShipComponent {
      name = ship.name + Object.keys(drawn);
      group!: FormGroup<{ [K in keyof typeof fields]: FormControl<string> }>;
      others = ['berth', 'cargo'] as const;
    }
  `;
  const main = `import { ShipComponent } from './features/groups/ship'; console.log(ShipComponent);`;
  // This 'motto' is the text in `ship`, of which only `mottoSource` is read. The form field
  // `motto` has its input by `formControlName`, while `berth` and `cargo` get theirs through the
  // union type of `it`. `crew` has none, and `flag` needs none as it has a `look`.
  expect(faultsOf({ 'features/groups/ship.ts': ship, 'main.ts': main })).toEqual(['motto', 'crew']);
});
