/*
 * Runs `AgencyEventService` against a fake backend that records each request and answers with a
 * read or one of two list pages. The tests cover paging, sorting and reading again after a
 * message; the table at the end checks `agencyEventDates` by itself.
 */
import { TestBed } from '@angular/core/testing';
import { AgencyOrgId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { agencyEventDates } from './agency-event-model';
import { type AgencyEventProjection, AgencyEventService } from './agency-event.service';

describe('AgencyEventService', () => {
  let requests: (readonly [url: string, request: object])[];
  let name: string;
  let events: AgencyEventService;
  const dates = (start: number) => ({ occursBegin: start, occursEnd: start + 1 });

  beforeEach(() => {
    vi.useFakeTimers();
    // The fake backend looks up `name` at each request, so a test can change it between two reads.
    [requests, name] = [[], 'Expo'];
    TestBed.configureTestingModule({
      providers: provideStoreWith(({ url }, request) => {
        requests.push([url, request]);
        const { cursor } = request as { readonly cursor?: string | null };
        const expo = { orgId: 'expo', mtime: 1, name, ...dates(9) };
        // The key `formMtime` marks a whole event, even when its value is null.
        if (url.endsWith('/read')) return { success: true, orgFormById: { expo: { success: true, model: { ...expo, formMtime: null } } } };
        // Beginning at 1 and ending at 0 means that `someday` has no dates.
        const first = [expo, { orgId: 'someday', mtime: 1, occursBegin: 1, occursEnd: 0 }];
        const second = [
          { orgId: 'early', mtime: 1, ...dates(3) },
          { orgId: 'edited', mtime: 1, ...dates(12), needsApproval: true },
        ];
        // The first request has a null cursor and gets `more: true`; the second sends '2' and gets
        // `more: false`, which ends the paging although a cursor comes along again.
        return { success: true, orgForms: cursor ? second : first, more: !cursor, cursor: '2' };
      }),
    });
    events = TestBed.inject(AgencyEventService);
  });
  afterEach(() => vi.useRealTimers());

  it('lists all events of the agency: those to decide on first, then by date, and at the end those without one', () => {
    let listed: readonly AgencyEventProjection[] = [];
    events.list('townway', true).subscribe(({ array }) => (listed = array));
    // `edited` leads despite the latest date, 12, because it needs approval. Then come 3, 9 and
    // the event without dates.
    expect(listed.map(({ agencyOrgId }) => agencyOrgId.orgId)).toEqual(['edited', 'early', 'expo', 'someday']);
    const page = { agencyId: 'townway', limit: 1000 };
    expect(requests.map(([, request]) => request)).toEqual([
      { ...page, cursor: null },
      { ...page, cursor: '2' },
    ]);
  });

  it('reads the whole event, and again when it has changed', () => {
    const names: unknown[] = [];
    events.agencyEventModel(AgencyOrgId.make('townway', 'expo'), true).subscribe((event) => names.push(event?.name));
    vi.runOnlyPendingTimers();
    // Must change before the message, whose reload is to fetch the new name.
    name = 'Sample Expo';
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'ORG_CHANGE', data: { orgId: 'expo' } }] as never);
    vi.runOnlyPendingTimers();
    expect(names.at(-1)).toBe('Sample Expo');
    expect(requests[0]).toEqual(['/api/v1/agency/org/read', { agencyId: 'townway', orgIdList: ['expo'] }]);
  });
});

// The first row shows that the order of begin and end is checked before the list: its period from
// 3 to 4 is dropped.
it.each([
  ['none if they end before they begin', { occursBegin: 2, occursEnd: 1, occurs: [{ start: 3, end: 4 }] }, []],
  ['those in the list', { occursBegin: 1, occursEnd: 9, occurs: [{ start: 3, end: 4 }] }, [{ start: 3, end: 4 }]],
  ['one from beginning to end without a list', { occursBegin: 1, occursEnd: 9 }, [{ start: 1, end: 9 }]],
])('the dates of an event are %s', (_, json, periods) => {
  expect(agencyEventDates(json).toJson()).toEqual(periods);
});
