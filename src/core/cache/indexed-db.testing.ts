import { IDBFactory } from 'fake-indexeddb';
import 'fake-indexeddb/auto';

/** Gives each test of a file an empty database. */
export function fakeIndexedDb(): void {
  beforeEach(() => void vi.stubGlobal('indexedDB', new IDBFactory()));
  afterEach(() => void vi.unstubAllGlobals());
}
