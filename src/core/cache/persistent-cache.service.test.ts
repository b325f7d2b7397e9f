/*
 * Checks what the cache on the device returns after a page load, and when it has to be empty.
 * Calling start again stands for a reload: new services, same fake database. The database is
 * opened at the first read or write, and old or foreign rows are deleted at that moment, so many
 * tests store, restart and then read. Writes return nothing to wait for; a read that follows on
 * the same store finishes after them.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { OrgRoomId } from '../ids/org-ids';
import { Locale } from '../locale/locale.api';
import { LocaleService } from '../locale/locale.service';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { encodeJwt } from '../session/jwt.testing';
import { fakeIndexedDb } from './indexed-db.testing';
import { PersistentCacheService } from './persistent-cache.service';

const [aula, bar, cellar] = OrgRoomId.addCommonOrgId('o', ['aula', 'bar', 'cellar']) as [OrgRoomId, OrgRoomId, OrgRoomId];
const answer = { success: true, model: { name: 'Aula' } } as const;
const refusal = { success: false, reason: 'NOT_FOUND' } as const;
const day = 24 * 60 * 60 * 1000;

describe('PersistentCacheService', () => {
  let cache: PersistentCacheService;

  /** Loads the page anew. */
  function start({ accountId = 'ada', locale = Locale.EN_US as Locale } = {}): void {
    TestBed.resetTestingModule().configureTestingModule({ providers: [{ provide: LocaleService, useValue: { locale } }] });
    // Comes before the cache is injected, because the cache reads its account once, at
    // construction.
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId, profileId: 'p' }));
    cache = TestBed.inject(PersistentCacheService);
  }

  const put = (id: OrgRoomId, atime = Date.now()): void => cache.putMulti('room', [{ id, answer, atime }]);
  const get = (...ids: OrgRoomId[]) => firstValueFrom(cache.getMulti('room', ids));

  fakeIndexedDb();
  beforeEach(() => start());

  it('finds after a start what was stored, in the order of the ids', async () => {
    const atime = Date.now();
    cache.putMulti('room', [
      { id: cellar, answer: refusal, atime },
      { id: aula, answer, atime },
    ]);
    // Waits for the write above: its transaction was created first, so it is done when this read
    // resolves. Without it, the restart could come before the data is stored.
    await get(aula);
    start();
    expect(await get(aula, bar, cellar)).toEqual([{ answer, atime }, undefined, { answer: refusal, atime }]);
    // The type is part of the key, so the same id under another type is not found.
    expect(await firstValueFrom(cache.getMulti('format', [aula]))).toEqual([undefined]);
  });

  it('finds everything of one organisation', async () => {
    put(aula);
    put(OrgRoomId.make('o2', 'aula'));
    // Type and id are separate parts of the key, so "room" does not match "room2" as a prefix.
    cache.putMulti('room2', [{ id: bar, answer, atime: 0 }]);
    expect(await firstValueFrom(cache.all('room', 'o'))).toHaveLength(1);
  });

  it('keeps languages apart', async () => {
    put(aula);
    start({ locale: Locale.DE_DE });
    expect(await get(aula)).toEqual([undefined]);
    // The entry in the first language is still there: opening deletes by account and age, not by
    // locale.
    start();
    expect(await get(aula)).toMatchObject([{ answer }]);
  });

  // One name sorts before ada and one after, so both delete ranges are exercised, the keys below
  // the account's own and those above.
  it.each(['aaron', 'bob'])('is emptied when %s comes after ada', async (accountId) => {
    put(aula);
    start({ accountId });
    expect(await get(aula)).toEqual([undefined]);
    start();
    expect(await get(aula)).toEqual([undefined]);
  });

  it('is emptied at logout, and stores nothing that arrives later', async () => {
    put(aula);
    await get(aula);
    TestBed.inject(AuthPersistenceService).clearAuth();
    // The cache still holds the account it was built with, but compares it with the current login
    // on every use, and so skips this write.
    put(bar);
    expect(await get(bar)).toEqual([undefined]);
    start();
    expect(await get(aula, bar)).toEqual([undefined, undefined]);
  });

  it('drops at a start what is older than a month', async () => {
    // The limit is 30 days and is applied on opening. Both entries are written after this opening,
    // so it takes the next start to remove the one of 31 days and leave the one of 29.
    put(aula, Date.now() - 31 * day);
    put(bar, Date.now() - 29 * day);
    await get(aula);
    start();
    expect(await get(aula, bar)).toMatchObject([undefined, { answer }]);
  });

  it.each([
    { device: 'has no database', indexedDB: undefined },
    {
      device: 'refuses',
      indexedDB: {
        open: () => {
          throw new DOMException('', 'SecurityError');
        },
      },
    },
  ])('finds nothing where the device $device', async ({ indexedDB }) => {
    // Replacing the global this late works because start has not opened the database yet.
    vi.stubGlobal('indexedDB', indexedDB);
    put(aula);
    expect(await get(aula)).toEqual([undefined]);
    expect(await firstValueFrom(cache.all('room', 'o'))).toEqual([]);
    TestBed.inject(AuthPersistenceService).clearAuth();
  });

  it('finds nothing, and fails nowhere else, when the device breaks off', async () => {
    // Breaks the tidying during opening. The abort also rejects the transaction's done promise;
    // openCache awaits both together, so no rejection is left unhandled to fail the run. It is a
    // plain function because it needs the store as its this.
    const abort = vi.spyOn(IDBObjectStore.prototype, 'delete').mockImplementation(function (this: IDBObjectStore) {
      this.transaction.abort();
      throw new DOMException('', 'AbortError');
    });
    expect(await get(aula)).toEqual([undefined]);
    abort.mockRestore();
  });
});
