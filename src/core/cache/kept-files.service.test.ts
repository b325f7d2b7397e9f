/*
 * Checks that files survive a page load for the same account and for nobody else, and that the
 * size limit holds. A page load is played by resetting the TestBed: the services are built anew,
 * while the fake database stays for the length of one test. Results are read through a new
 * service, so they come from the database and not from memory.
 */
import { TestBed } from '@angular/core/testing';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { encodeJwt } from '../session/jwt.testing';
import type { KeptFile } from './cache-database';
import { fakeIndexedDb } from './indexed-db.testing';
import { KeptFilesService } from './kept-files.service';

/** The database of the tests keeps no more of a blob. */
const sized = (megabytes: number) => ({ size: megabytes * 1024 * 1024 }) as Blob;

describe('KeptFilesService', () => {
  /** Loads the page anew. */
  function start(accountId = 'ada'): KeptFilesService {
    TestBed.resetTestingModule();
    // The login has to be set before the service is injected, since the cache beneath fixes its
    // account when it is constructed.
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId, profileId: 'p' }));
    return TestBed.inject(KeptFilesService);
  }

  const file = (filename: string, blob = sized(1)): KeptFile => ({ caption: '', filename, blob, isOriginal: false });

  fakeIndexedDb();

  it('has after a start what nobody has dropped', async () => {
    const before = start();
    expect(await before.keep('a', [file('hall.jpg')])).toBe(true);
    for (const id of ['b', 'c']) await before.keep(id, [file('yard.jpg')]);
    // Neither this nor tidyUp can be awaited. The later reads still see their effect, because
    // IndexedDB runs overlapping transactions on a store in the order they were created. Here b
    // goes by the drop and c by the tidying.
    before.drop('b');
    const after = start();
    after.tidyUp(() => ['a']);
    expect(await Promise.all(['a', 'b', 'c'].map((id) => after.take(id)))).toEqual([[file('hall.jpg')], undefined, undefined]);
  });

  it.each([
    ['somebody else comes', () => start('ben')],
    ['a logout', () => TestBed.inject(AuthPersistenceService).clearAuth()],
  ])('has nothing after %s', async (_, end) => {
    await start().keep('a', [file('hall.jpg')]);
    end();
    // This read also matters for the next one: it opens the database as ben, and opening deletes
    // the rows of all other accounts, ada's included.
    expect(await TestBed.inject(KeptFilesService).take('a')).toBeUndefined();
    expect(await start().take('a')).toBeUndefined();
  });

  it('still has them after an edit link was used beside the login', async () => {
    await start().keep('a', [file('hall.jpg')]);
    TestBed.resetTestingModule();
    const session = TestBed.inject(AuthPersistenceService);
    session.setAuthStr(encodeJwt({ sub: 'edit', accountId: 'stand', profileId: 'q', orgId: 'expo' }));
    // While a login waits beside the edit link, the cache has no account and does not open the
    // database. Opening it as "stand" would delete ada's files.
    await TestBed.inject(KeptFilesService).take('b');
    session.clearAuth();
    expect(await start().take('a')).toEqual([file('hall.jpg')]);
  });

  it('refuses more than there is room for', async () => {
    const files = start();
    const film = (megabytes: number) => [file('tour.mp4', sized(megabytes))];
    // 60 + 60 MB exceeds the 100 MB for all files together. The refused film is not stored, so 60
    // + 1 MB fits again.
    expect([await files.keep('a', film(60)), await files.keep('b', film(60)), await files.keep('c', film(1))]).toEqual([true, false, true]);
  });
});
