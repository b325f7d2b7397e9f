/*
 * Drives the service against a fake backend and a fake clock, so that pauses and outages of a
 * minute pass at once. The backend keeps its roster in `held`, which accepted updates change,
 * while two flags make it refuse updates or fail to respond. Each test compares what the
 * subscribed `roster` shows with the requests in `updates` and the states from `saving`.
 */
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import type { Mutation } from '@core/store/mutation';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { lastValueFrom } from 'rxjs';
import type { VendorBoothRosterJson } from './vendor-booth-roster.api';
import { VendorBoothRosterService, type VendorBoothRosterSource } from './vendor-booth-roster.service';

describe('VendorBoothRosterService', () => {
  const id = OrgVendorId.make('expo', 'quayline');
  let held: VendorBoothRosterJson;
  let isRefusing: boolean;
  let isAway: boolean;
  let updates: object[];
  let rosters: VendorBoothRosterService;
  let roster: VendorBoothRosterSource | undefined;

  beforeEach(() => {
    vi.useFakeTimers();
    // The `items` make this a roster read for editing; without them, changes would not show before
    // the backend has answered.
    held = { mtime: 1, items: [{ time: 5, numSlots: 1 }], autoConfirm: true, mapFeatureId: 'booth', question: 'Why?', questionSource: {} };
    updates = [];
    isRefusing = isAway = false;
    const answer = ({ url }: { readonly url: string }, request: object) => {
      // Has no `reason`, which the service takes as a backend that did not respond. It returns
      // before `updates` is filled, so attempts during an outage are not counted.
      if (isAway) return { success: false, message: 'No connection', isUncertain: true, isOutage: true };
      if (url.endsWith('update')) {
        updates.push(request);
        if (isRefusing) return { success: false, reason: 'FORBIDDEN', message: 'No' };
        // The request has `question` as translations but the roster has it as one text, so the old
        // text is put back after the spread.
        held = { ...held, ...request, question: held.question, mtime: held.mtime + 1 };
      }
      return { success: true, roster: held };
    };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    rosters = TestBed.inject(VendorBoothRosterService);
    rosters.rosterSource(id, true).subscribe((it) => (roster = it));
    // Gives the first read time to arrive, so that each test starts with a roster.
    vi.advanceTimersByTime(1000);
  });

  afterEach(() => vi.useRealTimers());

  it('shows changes at once, and sends those of a few seconds together', () => {
    const ends: Mutation[] = [];
    rosters.update(id, { items: [{ time: 7, numSlots: 2 }], question: { EN_US: 'What?' } }).subscribe((it) => ends.push(it));
    expect([roster?.items, roster?.question]).toEqual([[{ time: new Date(7), numSlots: 2 }], 'Why?']);
    expect(roster?.questionSource.toJson()).toEqual({ EN_US: 'What?' });

    vi.advanceTimersByTime(2500);
    rosters.update(id, { mapFeatureId: null, items: [] }).subscribe((it) => ends.push(it));
    expect([roster?.items, roster?.orgMapFeatureId, roster?.autoConfirm]).toEqual([[], undefined, true]);
    // The second change came at 2.5 s and restarted the wait of 3 s. At 5 s nothing has been sent
    // yet; the request goes out at 5.5 s.
    vi.advanceTimersByTime(2500);
    expect(updates).toEqual([]);
    vi.advanceTimersByTime(500);
    // Fields are merged in order: the empty `items` of the second change replace those of the
    // first, whose `question` remains.
    expect(updates).toEqual([{ orgId: 'expo', vendorId: 'quayline', items: [], question: { EN_US: 'What?' }, mapFeatureId: null }]);
    // Both callers get the result of the one request.
    expect(ends.slice(-2).map(({ status }) => status)).toEqual(['SUCCESS', 'SUCCESS']);
    expect(roster?.mtime).toEqual(new Date(2));
  });

  it('sends changes at once when there is no time left to wait for further ones', () => {
    const saving: string[] = [];
    rosters.saving(id).subscribe((it) => saving.push(it));
    // `dispatchEvent` returns false if a listener prevented the default, so false means that the
    // browser would ask before leaving.
    const leave = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
    expect(leave()).toBe(true);
    rosters.update(id, { autoConfirm: false });
    rosters.sendNow(id);
    // Far less than the wait of 3 s, so the request can only come from `sendNow`.
    vi.advanceTimersByTime(500);
    expect([updates.length, saving]).toEqual([1, ['SAVED', 'SAVING', 'SAVED']]);

    rosters.update(id, { autoConfirm: true });
    expect(leave()).toBe(false);
    const session = TestBed.inject(AuthPersistenceService);
    session.isLoggedOut = true;
    expect(leave()).toBe(true);
    session.isLoggedOut = false;
    // Only one more request: the attempt to leave has sent the change, and when the wait ends
    // nothing is left to send.
    vi.advanceTimersByTime(5000);
    expect([updates.length, leave()]).toEqual([2, true]);
  });

  it('keeps changes while the backend cannot be reached, and then makes them in what others have planned meanwhile', () => {
    const saving: string[] = [];
    rosters.saving(id).subscribe((it) => saving.push(it));
    const ends: Mutation[] = [];
    // Passes a function, not finished items, so the slot is added to whatever roster is held when
    // the change is made.
    const open = (time: number) =>
      rosters
        .update(id, ({ items }) => ({ items: [...items.map((it) => ({ ...it, time: it.time.getTime() })), { time, numSlots: 1 }] }))
        .subscribe((it) => ends.push(it));
    const times = () => roster?.items.map(({ time }) => time.getTime());
    isAway = true;
    open(7);
    rosters.update(id, { question: { EN_US: 'What?' } });
    vi.advanceTimersByTime(60_000);
    open(8);
    // The slot for 8 has not been tried yet, but a single delayed change is enough for DELAYED.
    expect([times(), roster?.questionSource.toJson(), saving]).toEqual([[5, 7, 8], { EN_US: 'What?' }, ['SAVED', 'SAVING', 'DELAYED']]);
    expect(dispatchEvent(new Event('beforeunload', { cancelable: true }))).toBe(false);

    // Somebody else replaces the slot at 5 by one at 6 during the outage.
    held = { ...held, mtime: 9, items: [{ time: 6, numSlots: 3 }] };
    isAway = false;
    vi.advanceTimersByTime(60_000);
    // The roster is read again before sending, so 7 and 8 join the 6; sending the items shown
    // earlier would have brought back 5.
    expect(updates).toMatchObject([{ items: [{ time: 6 }, { time: 7 }, { time: 8 }], question: { EN_US: 'What?' } }]);
    expect([times(), saving.at(-1), ends.at(-1)?.status]).toEqual([[6, 7, 8], 'SAVED', 'SUCCESS']);
  });

  it('says why a change was refused, keeps it until it is corrected, and then shows what the backend holds', async () => {
    isRefusing = true;
    const saving: string[] = [];
    rosters.saving(id).subscribe((it) => saving.push(it));
    const end = lastValueFrom(rosters.update(id, { question: { EN_US: '?' } }));
    held = { ...held, mtime: 9, items: [] };
    vi.advanceTimersByTime(60_000);
    expect(await end).toMatchObject({ status: 'ERROR', reason: 'FORBIDDEN', message: 'No' });
    // The refused text lies on top of the newer roster with its empty `items`, and a minute has
    // brought no second attempt.
    expect([roster?.questionSource.toJson(), roster?.items, updates.length]).toEqual([{ EN_US: '?' }, [], 1]);

    isRefusing = false;
    // The next change takes the refused one along in the same request, where the later text wins.
    rosters.update(id, { question: { EN_US: 'What?' } });
    vi.advanceTimersByTime(4000);
    expect([updates.length, saving]).toEqual([2, ['SAVED', 'SAVING', 'REFUSED', 'SAVING', 'SAVED']]);

    isRefusing = true;
    rosters.update(id, { autoConfirm: false });
    vi.advanceTimersByTime(4000);
    expect(roster?.autoConfirm).toBe(false);
    // Drops the refused change, so `autoConfirm` falls back to the backend's true without another
    // request.
    rosters.sendNow(id);
    expect([roster?.autoConfirm, saving.at(-1)]).toEqual([true, 'SAVED']);
  });
});
