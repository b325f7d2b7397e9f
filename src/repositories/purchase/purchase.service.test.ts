/*
 * Runs `PurchaseService` against a scripted backend: `pages` answers the list call by cursor, and
 * `other` answers the rest. Tests change these two between steps to make a page fail or a decision
 * get lost. Fake timers let them step through the pauses between attempts without waiting.
 */
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { StatusArray } from '@core/store/status-array';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { type PurchaseJson, PurchaseType } from './purchase';
import { purchaseApi, type PurchaseReply } from './purchase.api';
import { type PartnerBooking, PurchaseService } from './purchase.service';
import { VendorState, type VendorZygoteJson } from '../vendor/vendor-zygote';
import { VendorService } from '../vendor/vendor.service';

/**
 * The purchase id serves as vendor id too. An empty zygote counts as REQUESTED. Replies to later
 * changes pass an `mtime` of 2, so that they win over the listed 1.
 */
function bought(purchaseId: string, zygote: VendorZygoteJson = {}, mtime = 1): PurchaseReply {
  const order = { orgId: 'expo', purchaseOrderId: 'order', purchaseId, accountId: 'vera', ctime: 1, mtime };
  return { purchase: { ...order, purchaseType: 'CREATE_VENDOR', vendorId: purchaseId, zygote } satisfies PurchaseJson };
}

describe('PurchaseService', () => {
  let pages: Record<string, object | undefined>;
  let other: (call: Call<object, object>) => object;
  // The cursor of every list request in order, failed ones included.
  let cursors: (string | null)[];
  let purchases: PurchaseService;

  beforeEach(() => {
    // Comes before the service is made, so that all its timers run on the fake clock.
    vi.useFakeTimers();
    [cursors, other] = [[], () => ({ success: false })];
    pages = {
      null: { purchases: [bought('a')], cursor: '1', more: true },
      1: { purchases: [bought('b')], cursor: '2', more: true },
      2: { purchases: [bought('c')], more: false },
    };
    const answer = (call: Call<object, object>, request: object) => {
      if (call.url !== purchaseApi.list.url) return other(call);
      const { cursor } = request as { readonly cursor: string | null };
      cursors.push(cursor);
      // The first request has a null cursor, which becomes the key 'null'. A page set to undefined
      // makes the request fail.
      const page = pages[String(cursor)];
      return page ? { success: true, ...page } : { success: false };
    };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    purchases = TestBed.inject(PurchaseService);
  });
  afterEach(() => vi.useRealTimers());

  // Starts to listen and returns handles to look at the latest value. `shown` joins the ids, so
  // 'abc' means three purchases in that order.
  function open() {
    const list = purchases.list('expo', PurchaseType.CREATE_VENDOR);
    const seen: { value?: StatusArray<PartnerBooking> } = {};
    const listening = list.purchases.subscribe((it) => (seen.value = it));
    const ids = () => seen.value?.array.map(({ reference }) => reference.purchaseId).join('');
    return { list, listening, seen, shown: () => [ids(), seen.value?.status] };
  }

  it('reads on to the last page', () => {
    expect(open().shown()).toEqual(['abc', 'COMPLETE']);
    expect(cursors).toEqual([null, '1', '2']);
  });

  it('asks for a failed page after ever longer pauses, or at once when the user wants it', () => {
    const page = pages['1'];
    pages['1'] = undefined;
    const { list, listening, shown } = open();
    expect(shown()).toEqual(['a', 'ERROR']);
    const attempts = () => cursors.filter((it) => it === '1').length;
    // Counts requests for the second page. One was made on opening; the next follow after 1, 2 and
    // 4 seconds. The steps of 1999 and 3999 stop a millisecond short, so the count stays at 2 and
    // then at 3 until the last millisecond passes.
    const after = [1000, 1999, 1, 3999, 1].map((pause) => {
      vi.advanceTimersByTime(pause);
      return attempts();
    });
    expect(after).toEqual([2, 2, 3, 3, 4]);
    pages['1'] = page;
    // The clock stands still here, so the page can only come from `retry`, and reading goes on to
    // the last page from there.
    list.retry();
    expect(shown()).toEqual(['abc', 'COMPLETE']);

    // With a failing page again and both listeners gone, 100 seconds must not bring another
    // request.
    pages['1'] = undefined;
    listening.unsubscribe();
    open().listening.unsubscribe();
    const asked = cursors.length;
    vi.advanceTimersByTime(100_000);
    expect(cursors).toHaveLength(asked);
  });

  it('shows the decision in the list, and knows the new exhibitor', async () => {
    const { seen, shown } = open();
    const [, booking] = seen.value!.array;
    other = () => ({
      success: true,
      ...bought('b', { state: 'ACCEPTED' }, 2),
      vendor: { vendorId: 'b', mtime: 2, name: 'Bee', quota: {} },
    });
    // Nobody subscribes to the result, yet the decision has to be sent and reach the open list.
    purchases.decide(booking!, true);
    expect(shown()).toEqual(['abc', 'COMPLETE']);
    expect(seen.value!.array.map(({ zygote }) => zygote.state)).toEqual([
      VendorState.REQUESTED,
      VendorState.ACCEPTED,
      VendorState.REQUESTED,
    ]);
    const vendor = await firstValueFrom(TestBed.inject(VendorService).vendorModel(OrgVendorId.make('expo', 'b'), false));
    expect(vendor?.name).toBe('Bee');
  });

  it('looks what has become of a decision whose answer was lost', async () => {
    const { seen } = open();
    const [booking] = seen.value!.array;
    let reads = 0;
    other = ({ url }) => {
      // The decision itself fails each time with an uncertain outcome. The first read fails as
      // well, and later ones find the purchase rejected.
      if (url !== purchaseApi.read.url) return { success: false, isUncertain: true, reason: 'DecidePurchaseReason.CONFLICT' };
      return reads++ ? { success: true, ...bought('a', { state: 'REJECTED' }, 2) } : { success: false };
    };
    // Accepting ends in an error, since no read can find the purchase accepted. The list still
    // learns of the rejection.
    expect(await lastValueFrom(purchases.decide(booking!, true))).toMatchObject({ status: 'ERROR' });
    vi.advanceTimersByTime(2_000);
    expect(seen.value!.array[0]!.zygote.state).toBe(VendorState.REJECTED);
    // The call fails again, but a read finds the very state that was asked for, which counts as
    // success.
    expect(await lastValueFrom(purchases.decide(booking!, false))).toMatchObject({ status: 'SUCCESS' });
  });
});
