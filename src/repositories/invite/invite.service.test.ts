/*
 * Checks InviteService and InviteConfigService against one fake backend that records its requests.
 * Before each test the shared variables are reset; a test then sets them to choose the next
 * answers, even between two calls. Time is faked as well, since the queue is read at intervals and
 * lost answers are followed up by looking again. The tests cover how JSON becomes a model, the
 * rhythm of queue reads, the requests sent, and what happens when an answer is lost.
 */
import { TestBed } from '@angular/core/testing';
import { OrgInviteId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { SECOND } from '@core/time/time-units';
import { lastValueFrom } from 'rxjs';
import { inviteApi, type InviteFields, type InviteJson } from './invite.api';
import { InviteConfigService } from './invite-config.service';
import { type InviteQueueStatus, InviteService, type OrgInviteModel } from './invite.service';

const orgId = 'expo';
const config = { mtime: 1, attachIcal: true, isAutoBooking: false, isTicketEmbedded: true, sendPolicy: 'AUTOMATIC', linkButton: [] };
const ann: InviteJson = {
  ...{ inviteId: 'ann', email: 'ann@home.test', firstName: 'Ann', lastName: 'Berg', status: 'SUCCESS', course: 'ONLINE' },
  ...{ isVip: false, isCheckedIn: false, tickets: [], lectures: [], vendors: [], extVendors: [], vendorAdmin: [] },
};

let sent: (readonly [url: string, request: object])[];
let isRunning: boolean;
/**
 * Laid over `ann` when an invitation is read. While it is undefined, the read answers NOT_FOUND.
 */
let read: Partial<InviteJson> | undefined;
let refused: Pick<Call<object, object>, 'url'> | undefined;
let replies: Record<string, object>;

beforeEach(() => {
  vi.useFakeTimers();
  [sent, isRunning, read, refused, replies] = [[], false, undefined, undefined, {}];
  // Records a request before deciding on its answer, so refused ones count too. A refusal goes
  // before a prepared reply, and that before the common answer, which holds the fields of several
  // calls at once.
  const answer = ({ url }: Call<object, object>, request: object) => {
    sent.push([url, request]);
    if (url === refused?.url) return { success: false, message: '2 faults', messageFormatted: 'Row 1\nRow 2' };
    if (replies[url]) return replies[url];
    const model = { ...ann, ...read };
    const queueStatus = { pendingOperation: isRunning ? 'SENDING' : 'NONE', stats: { isRunning } };
    return { success: true, inviteById: { ann: { success: !!read, reason: 'NOT_FOUND', model } }, queueStatus, inviteConfig: config };
  };
  TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
});

afterEach(() => vi.useRealTimers());

const urls = () => sent.map(([url]) => url);

async function inviteWith(json: object): Promise<OrgInviteModel | undefined> {
  read = json;
  let invite: OrgInviteModel | undefined;
  TestBed.inject(InviteService)
    .inviteModel(OrgInviteId.make(orgId, 'ann'), true)
    .subscribe((it) => (invite = it));
  // The model arrives only after pending timers have run; without this the function would return
  // undefined.
  await vi.runOnlyPendingTimersAsync();
  return invite;
}

it('reads what is missing or unknown as absent', async () => {
  // An error type that `errorOf` does not know gives no error at all, and the unknown status
  // becomes undefined, while the rest of the invitation stays readable.
  const error = { errorType: 'NEW_KIND' };
  const json = { locale: null, jobTitle: null, personalCode: '', status: 'POSTPONED', error };
  expect(await inviteWith(json)).toMatchObject({
    ...{ locale: Locale.EN_US, jobTitle: '', personalCode: undefined, status: undefined, error: undefined },
    ...{ email: 'ann@home.test', sortProperty: 'berg ann ann@home.test' },
  });
});

it('names why an e-mail came back', async () => {
  // FULL_MOON is no known subtype, so the fallback of that enum, UNKNOWN, takes its place.
  const error = { errorType: 'BOUNCE_ERROR', type: 'PERMANENT', subtype: 'FULL_MOON', diagnosticCode: null };
  expect((await inviteWith({ error }))?.error).toEqual({
    ...{ errorType: 'BOUNCE_ERROR', bounceType: 'InviteBounceType.PERMANENT', bounceSubType: 'InviteBounceSubType.UNKNOWN' },
    diagnosticCode: undefined,
  });
});

it('asks for the queue more often while it works, at once when it has got work, and not without a subscriber', () => {
  const invites = TestBed.inject(InviteService);
  const statuses: (InviteQueueStatus | 'UNKNOWN')[] = [];
  refused = inviteApi.queue;
  const subscription = invites.inviteQueueStatus(orgId).subscribe((it) => statuses.push(it));
  const reads = () => urls().filter((url) => url === inviteApi.queue.url).length;
  expect(statuses).toEqual(['UNKNOWN']);
  refused = undefined;
  // The first read failed, which counts as rest: the next one is due after 10 seconds, not after
  // 9.
  vi.advanceTimersByTime(9 * SECOND);
  expect(reads()).toBe(1);
  vi.advanceTimersByTime(SECOND);
  expect(reads()).toBe(2);

  isRunning = true;
  // Work for another event must not cause a read of this queue.
  invites.remind('summit');
  expect(reads()).toBe(2);
  invites.remind(orgId);
  expect(reads()).toBe(3);
  expect(statuses.at(-1)).toMatchObject({ pendingOperation: 'InviteQueueOperation.SENDING', stats: { isRunning: true } });
  // While the queue runs it is read every 2 seconds, so 4 seconds add two reads to the three
  // before.
  vi.advanceTimersByTime(4 * SECOND);
  expect(reads()).toBe(5);

  // The sixth read fails, and the last known status has to stay.
  refused = inviteApi.queue;
  vi.advanceTimersByTime(2 * SECOND);
  expect(statuses.at(-1)).toMatchObject({ stats: { isRunning: true } });
  subscription.unsubscribe();
  vi.advanceTimersByTime(60 * SECOND);
  expect(reads()).toBe(6);
});

it('a refused sheet names every fault', async () => {
  // The fake refusal has both a short message and a formatted one; the formatted one must win, as
  // it names the rows.
  refused = inviteApi.addCsv;
  expect(await lastValueFrom(TestBed.inject(InviteService).addCsv(orgId, 'data:,'))).toMatchObject({ message: 'Row 1\nRow 2' });
});

it('sends what the backend expects', () => {
  const invites = TestBed.inject(InviteService);
  const selection = { mode: 'PICKED', ids: ['ann'] } as const;
  // Nobody subscribes to these calls, yet their requests are expected at once and in this order.
  invites.send(orgId);
  invites.remind(orgId, selection);
  invites.removeSelected(orgId, selection);
  invites.forceJoin(OrgInviteId.make(orgId, 'ann'));
  invites.remove(OrgInviteId.make(orgId, 'ann'));
  TestBed.inject(InviteConfigService).update(orgId, { attachIcal: true });
  expect(sent).toEqual([
    ['/api/v1/org/invite/send', { orgId, selection: null }],
    ['/api/v1/org/invite/remind', { orgId, selection }],
    ['/api/v1/org/invite/delete-selected', { orgId, selection }],
    ['/api/v1/org/invite/force-join', { orgId, inviteId: 'ann' }],
    ['/api/v1/org/invite/delete', { orgId, inviteId: 'ann' }],
    ['/api/v1/org/invite/config/update', { orgId, attachIcal: true }],
  ]);
});

it('invites nobody twice whose answer was lost', async () => {
  const find = (...invites: readonly InviteJson[]) => (replies[inviteApi.grid.url] = { success: true, invites, total: invites.length });
  const press = async () => {
    // Without a progress id the email address identifies the attempt, so a second press counts as
    // a repetition of the first.
    const end = lastValueFrom(TestBed.inject(InviteService).invite(orgId, ann as unknown as InviteFields));
    await vi.advanceTimersByTimeAsync(10 * SECOND);
    return end;
  };
  replies[inviteApi.invite.url] = { success: false, isUncertain: true };
  find();
  // An empty list proves nothing while the queue still works, so the outcome stays uncertain.
  isRunning = true;
  expect(await press()).toMatchObject({ status: 'ERROR', isUncertain: true });
  isRunning = false;
  // A fresh `mtime` shows that the first request did its work. The second press therefore succeeds
  // without another creation.
  find({ ...ann, mtime: Date.now() });
  expect(await press()).toMatchObject({ status: 'SUCCESS' });
  expect(urls().filter((url) => url === inviteApi.invite.url)).toHaveLength(1);

  // Too old to stem from this attempt. With the queue at rest, that settles that nothing was
  // added, so the failure is no longer uncertain.
  find({ ...ann, mtime: 1 }); // by somebody else, long ago
  expect(await press()).not.toHaveProperty('isUncertain');
});

it('corrects the address of the same invitation again and again, also when an answer is lost', async () => {
  const invite = TestBed.inject(InviteService).newInvite(orgId);
  const save = (email: string) => lastValueFrom(invite.save({ email } as InviteFields));
  const list = (...invites: readonly InviteJson[]) => (replies[inviteApi.grid.url] = { success: true, invites, total: invites.length });
  list(ann);
  expect(await save(ann.email)).toMatchObject({ status: 'SUCCESS' });
  // Without an entry on the list there is no id to update, so the form reports an error and sends
  // no update.
  list(); // the queue has not added it yet
  expect(await save('second@home.test')).toMatchObject({ status: 'ERROR', message: expect.stringContaining('not on the list yet') });
  list(ann);
  replies[inviteApi.update.url] = { success: false, isUncertain: true };
  expect(await save('second@home.test')).toMatchObject({ status: 'ERROR' });
  // The lost update may have changed the address, so a search for the first one finds nobody. The
  // id remembered from the earlier search still leads to the invitation.
  list(); // nobody has the first address any more
  delete replies[inviteApi.update.url];
  expect(await save('third@home.test')).toMatchObject({ status: 'SUCCESS' });
  const updates = sent.flatMap(([url, request]) => (url === inviteApi.update.url ? [request] : []));
  // Only two updates went out, both for the same id; the attempt made before the invitation was
  // listed is not among them.
  expect(updates).toMatchObject(['second', 'third'].map((name) => ({ inviteId: 'ann', email: `${name}@home.test` })));
});
