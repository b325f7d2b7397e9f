/*
 * Checks that OrgGroupListService follows the cursors through three pages without being asked for
 * more, and shows the groups in the order of the pages.
 */
import { TestBed } from '@angular/core/testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { delay, of } from 'rxjs';
import { groupApi } from './group.api';
import { OrgGroupListService } from './org-group-list.service';

it('reads the groups of an event to the last page, in their order', async () => {
  vi.useFakeTimers();
  // Keyed by the cursor of the request. The first request has none and gets the page under ''; its
  // cursor a leads to band, and b to cooks, where `more` is false.
  const pages: Readonly<Record<string, object>> = {
    '': { groups: [{ groupId: 'crew' }, { groupId: 'choir' }], cursor: 'a', more: true },
    a: { groups: [{ groupId: 'band' }], cursor: 'b', more: true },
    b: { groups: [{ groupId: 'cooks' }], cursor: '', more: false },
  };
  const post = ({ url }: { readonly url: string }, request: { readonly cursor?: string; readonly groupIdList?: readonly string[] }) => {
    const model = (groupId: string) => [groupId, { success: true, model: { groupId, name: groupId, mtime: 1, admins: [] } }];
    const byId = { groupById: Object.fromEntries((request.groupIdList ?? []).map(model)) };
    // The delay makes replies arrive later than their requests, so ids and groups come in step by
    // step while the clock advances.
    return of({ success: true, ...(url === groupApi.ofEvent.url ? pages[request.cursor ?? ''] : byId) }).pipe(delay(10));
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(), { provide: HttpApiCallService, useValue: { post } }] });
  let shown: unknown;
  const list = TestBed.inject(OrgGroupListService).list('expo');
  list.subscribe(({ array, status }) => (shown = [status, array.map(({ name }) => name).join()]));
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  expect(shown).toEqual(['COMPLETE', 'crew,choir,band,cooks']);
});
