import { IDBFactory } from 'fake-indexeddb';
import 'fake-indexeddb/auto';

// All test files run in one page: only those that call `fakeIndexedDb` get a database.
Object.assign(globalThis, { indexedDB: undefined });

/** Gives each test of a file an empty database. */
export function fakeIndexedDb(): void {
  beforeEach(() => void vi.stubGlobal('indexedDB', new IDBFactory()));
  afterEach(() => void vi.unstubAllGlobals());
}
