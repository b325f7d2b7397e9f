/*
 * Checks how invitations become table rows and how the state of the queue becomes a view. The
 * first test runs `invitationRows` against a stubbed backend, so the grid answer and the exhibitor
 * answer pass through the real services before the row is looked at. The second one calls
 * `queueView` directly with three states.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { firstPage } from '@repositories/grid/grid-state.api';
import { inviteApi, InviteQueueOperation } from '@repositories/invite/invite.api';
import { NEVER } from 'rxjs';
import type { TablePage } from '../../table/admin-table';
import { queueView } from '../queue-view';
import { invitationRows } from './invitation-rows';
import { errorText, type InvitationRow } from './invitations.table';

/**
 * Names three exhibitors in two lists, one of which the backend stub does not find, so the row has
 * to merge the lists and leave one out.
 */
const invite = {
  ...{ inviteId: 'ann', email: 'ann@home.test', firstName: 'Ann', lastName: 'Berg', status: 'ERROR', course: 'ONLINE' },
  ...{ isVip: false, isCheckedIn: false, tickets: [], lectures: [], extVendors: [], vendors: ['saw', 'gone'], vendorAdmin: ['hammer'] },
  error: { errorType: 'BOUNCE_ERROR', type: 'TEMPORARY', subtype: 'MAILBOX_FULL', diagnosticCode: '452' },
};

it('a row names the exhibitors that are there, and why its e-mail has failed', async () => {
  // Fake timers have to be in place before the subscription, so that whatever it schedules can be
  // run by hand below.
  vi.useFakeTimers();
  // Stands in for the backend: the grid address gets the single invitation, and any other request
  // is answered as a lookup of exhibitors.
  const answer = ({ url }: { readonly url: string }, request: { readonly vendorIdList?: readonly string[] }) => {
    if (url === inviteApi.grid.url) return { success: true, invites: [invite], total: 1 };
    // The answer is given per id: 'gone' fails with NOT_FOUND while 'saw' and 'hammer' succeed
    // within the same response.
    const answers = request.vendorIdList?.map((vendorId) => [
      vendorId,
      vendorId === 'gone'
        ? { success: false, reason: 'NOT_FOUND' }
        : { success: true, model: { vendorId, name: `The ${vendorId}`, mtime: 1 } },
    ]);
    return { success: true, vendorById: Object.fromEntries(answers ?? []) };
  };
  TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  let page: TablePage<InvitationRow> | undefined;
  // `NEVER` as the source of changes means that no reload is triggered during the test.
  const rows = TestBed.runInInjectionContext(() => invitationRows('expo', NEVER));
  rows(firstPage).subscribe((it) => (page = it));
  await vi.runOnlyPendingTimersAsync();
  vi.useRealTimers();

  // If the page is not READY, `row` is undefined and the expectations below fail instead of the
  // destructuring.
  const [row] = page?.status === 'READY' ? page.rows : [];
  expect(row?.vendors).toEqual(['The saw', 'The hammer']);
  expect(errorText(row?.invite.error)).toBe('The email cannot be delivered at the moment: the mailbox is full (452)');
});

it('a failed batch is reported also while the next one runs, and a status that cannot be read says why nothing can be sent', () => {
  // `isRunning` is true with and without an error, which is what shows that the error wins over
  // the progress text.
  const status = (lastError?: string) => ({ pendingOperation: InviteQueueOperation.SENDING, stats: { isRunning: true, lastError } });
  expect([status(), status('timeout'), 'UNKNOWN' as const].map(queueView)).toMatchObject([
    { isLocked: true, text: 'Sending invitation emails in progress...', hasFailed: false },
    { isLocked: true, text: 'An error occurred. Emails could not be sent', hasFailed: true },
    { isLocked: true, text: expect.stringMatching(/^We cannot tell/), hasFailed: true },
  ]);
});
