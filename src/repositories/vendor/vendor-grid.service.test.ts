import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { SECOND } from '@core/time/time-units';
import { BehaviorSubject, EMPTY, Subject } from 'rxjs';
import { firstPage } from '../grid/grid-state.api';
import { VendorGridService } from './vendor-grid.service';

describe('the table of exhibitors', () => {
  let requests: { readonly request: object; readonly reply: Subject<object> }[];
  const change = (orgId: string, vendorId = 'aqua') =>
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'VENDOR_CHANGE', data: { orgId, vendorId } }]);
  const open = () => {
    const pages: unknown[] = [];
    const subscription = TestBed.inject(VendorGridService)
      .grid('expo', firstPage, Locale.DE_DE)
      .subscribe((page) => pages.push(page && { ...page, rows: page.rows.map((it) => it.name) }));
    return { pages, close: () => subscription.unsubscribe() };
  };
  const answer = (...names: readonly string[]) => {
    const vendors = names.map((name) => ({ vendorId: name, mtime: Date.now(), name, nameSource: { EN_US: name }, quota: {} }));
    requests.at(-1)!.reply.next({ success: true, atime: Date.now(), vendors, total: 9, more: true });
  };

  beforeEach(() => {
    vi.useFakeTimers();
    requests = [];
    const post = ({ url }: Call<object, object>, request: object) => {
      if (url !== '/api/v1/vendor/grid') return EMPTY;
      const reply = new Subject<object>();
      requests.push({ request, reply });
      return reply;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpApiCallService, useValue: { post } },
        { provide: OnlineFacade, useValue: { connectedAt: new BehaviorSubject(new Date()) } },
      ],
    });
  });

  afterEach(() => vi.useRealTimers());

  it('is read at once, and again after changes of its event, at most every five seconds, until it is closed', () => {
    const { close } = open();
    expect(requests.map(({ request }) => request)).toEqual([{ orgId: 'expo', state: firstPage, locale: 'DE_DE' }]);
    const countAfter = (seconds: number) => {
      vi.advanceTimersByTime(seconds * SECOND);
      return requests.length;
    };
    for (const vendorId of ['aqua', 'tide', 'quay']) change('expo', vendorId);
    expect([countAfter(4.9), countAfter(0.2), countAfter(6)]).toEqual([1, 2, 2]);
    change('summit');
    expect(countAfter(0)).toBe(2);
    change('expo');
    expect(countAfter(0)).toBe(3);
    change('expo');
    close();
    expect(countAfter(10)).toBe(3);
  });

  it('shows the newest answer, and says when there is none', () => {
    const { pages } = open();
    const [late] = requests;
    vi.advanceTimersByTime(6 * SECOND);
    change('expo');
    answer('Tide', 'Aqua');
    expect(late!.reply.observed).toBe(false);
    vi.advanceTimersByTime(6 * SECOND);
    change('expo');
    requests.at(-1)!.reply.next({ success: false, reason: undefined, message: 'No connection' });
    expect(pages).toEqual([{ rows: ['Tide', 'Aqua'], total: 9 }, undefined]);
  });
});
