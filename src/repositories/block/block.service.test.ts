/*
 * Runs BlockService against a small fake backend that keeps the blocked accounts in a variable and
 * hands them out one by one. A subscription opened before each test collects what isAnyBlocked
 * says of zoe and cay, and the first test looks at its latest value after each change.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { contactApi } from '../contact/contact.api';
import { blockApi, type BlockMutation } from './block.api';
import { BlockService } from './block.service';

describe('BlockService', () => {
  let blocked: string[];
  let calls: object[];
  let failing: object | undefined;
  let isAnyBlocked: (boolean | string)[];
  const service = () => TestBed.inject(BlockService);

  /** Answers with one blocked account a page. */
  const page = (cursor: string | null) => {
    // The cursor is the index of the next account, and null becomes 0. With three accounts the
    // pages at 0 and 1 announce more, and the one at 2 does not.
    const at = Number(cursor);
    const accounts = blocked.slice(at, at + 1).map((accountId) => ({ accountId, isBlocked: true }));
    return { success: true, accounts, profiles: [], more: at + 1 < blocked.length, cursor: `${at + 1}` };
  };

  beforeEach(() => {
    [blocked, calls, failing, isAnyBlocked] = [['ann', 'ben', 'cay'], [], undefined, []];
    const answer = (call: object, request: object) => {
      calls.push(call);
      // Calls are compared by identity, so a test makes one fail by assigning it to failing. It is
      // recorded all the same.
      if (call === failing) return { success: false, reason: 'NOT_FOUND' };
      if (call === blockApi.list) return page((request as { cursor: string | null }).cursor);
      if (call !== blockApi.update) return { success: true };
      const { blockAccounts, unblockAccounts } = request as BlockMutation;
      blocked = [...blocked, ...blockAccounts].filter((it) => !unblockAccounts.includes(it));
      return page(null);
    };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    service()
      .isAnyBlocked([{ accountId: 'zoe' }, { accountId: 'cay' }])
      .subscribe((it) => isAnyBlocked.push(it));
  });

  it('knows the people of all pages, and forgets those who are unblocked', async () => {
    // cay is on the third page, so this holds only if all pages were read and joined.
    expect(isAnyBlocked.at(-1)).toBe(true);
    await lastValueFrom(service().update({ unblockAccounts: ['cay'] }));
    // The answer to the update shows just ann and announces more, so the list was read again to
    // its end.
    expect(isAnyBlocked.at(-1)).toBe(false);
    await lastValueFrom(service().blockByAccountId('zoe'));
    expect(isAnyBlocked.at(-1)).toBe(true);
    expect(calls).not.toContain(blockApi.markSpam);
  });

  it('does not take a failed look-up of an address for a stranger', async () => {
    failing = contactApi.readEmail;
    expect(await firstValueFrom(service().isAnyBlocked([{ email: 'cay@sample.test' }]))).toBe('FAILED');
    // A blocked account settles the question, even next to an address that could not be looked up.
    expect(await firstValueFrom(service().isAnyBlocked([{ email: 'cay@sample.test' }, { accountId: 'cay' }]))).toBe(true);
  });

  it('reports spam first, and blocks nobody if that fails', async () => {
    // Drops the calls that loaded the list in beforeEach, so that the next two are those of the
    // block.
    calls = [];
    await lastValueFrom(service().blockByAccountId('zoe', true));
    expect(calls.slice(0, 2)).toEqual([blockApi.markSpam, blockApi.update]);
    [calls, failing] = [[], blockApi.markSpam];
    expect(await lastValueFrom(service().blockByAccountId('eve', true))).toMatchObject({ status: 'ERROR' });
    expect(calls).not.toContain(blockApi.update);
  });
});
