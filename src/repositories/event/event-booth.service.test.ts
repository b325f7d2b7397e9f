/*
 * Runs an exhibitor's slot list against a fake backend with two pages of search results. Each
 * emission overwrites `found` with the status and the event ids, and `sent` keeps the requests in
 * order. Replies come at once, so the tests compare right after `open()` or a pushed message; only
 * the repeated read has to wait for a timer.
 */
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { BehaviorSubject } from 'rxjs';
import { type BoothChangeMessage, BoothQueryFilter } from './event-booth.api';
import { EventBoothService } from './event-booth.service';
import type { EventJson } from './event.api';

describe('EventBoothService', () => {
  const slot = (eventId: string, fields: Partial<EventJson> = {}): EventJson => ({
    ...{ eventId, mtime: 1, eventType: 'BOOTH', orgId: 'expo', orgVendorId: 'quayline', eventState: 'SCHEDULED_ONE', ...fields },
  });
  // The key is the request's cursor as a string, so the first page is under `null`. Of the six
  // slots, `talk` is of no booth type, `c` is cancelled and `elsewhere` belongs to another
  // exhibitor, which leaves a, call and b.
  const pages: Readonly<Record<string, object>> = {
    null: {
      events: [slot('a'), slot('call', { eventType: 'PHONE_BOOTH' }), slot('talk', { eventType: 'VIP_SPOT' })],
      more: true,
      cursor: '2',
    },
    2: { events: [slot('b'), slot('c', { eventState: 'CANCELED' }), slot('elsewhere', { orgVendorId: 'tern' })], more: false },
  };
  const sent: (readonly [url: string, request: object])[] = [];
  let found: string;
  // Not reset in `beforeEach`, so a test that sets it has to clear it again.
  let isBroken = false;
  const open = () =>
    TestBed.inject(EventBoothService)
      .boothsOf(OrgVendorId.make('expo', 'quayline'), BoothQueryFilter.LATEST)
      .subscribe(({ status, array }) => (found = `${status} ${array.map(({ eventId }) => eventId).join(' ')}`));

  beforeEach(() => {
    sent.length = 0;
    const answer = ({ url }: { readonly url: string }, request: { readonly cursor?: string | null }) => {
      sent.push([url, request]);
      if (isBroken) return { success: false };
      if (url.endsWith('query')) return { success: true, ...pages[`${request.cursor}`] };
      return { success: true, eventById: { new: { success: true, model: slot('new') } } };
    };
    // With `isAdmin` false, a pushed message leads to a read only if it says `iAmAdmin`.
    const login = { provide: LoginService, useValue: { accountId: () => 'vera', isAdmin: () => false } };
    // A BehaviorSubject emits to each new subscriber at once, so every opening of the list
    // restarts the search.
    const online = { provide: OnlineFacade, useValue: { connectedAt: new BehaviorSubject(new Date()) } };
    TestBed.configureTestingModule({ providers: [...provideStoreWith(answer as never), login, online] });
  });

  it('has all slots of an exhibitor, and those that are booked meanwhile', () => {
    open();
    expect([found, sent.length]).toEqual(['COMPLETE a call b', 2]);
    const data: BoothChangeMessage = { orgId: 'expo', vendorId: 'quayline', eventIds: ['new'], iAmAdmin: true };
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'VENDOR_EVENT_BOOTH', data }]);
    const request = { orgId: 'expo', vendorId: 'quayline', eventIdArray: ['new'] };
    // The first two requests are the pages of the search, so the slice leaves what the message
    // caused.
    expect([found, ...sent.slice(2)]).toEqual(['COMPLETE a call b new', ['/api/v1/event/booth/admin-read', request]]);
  });

  it('reads again what was booked, if the backend does not answer at first', () => {
    // Has to come before the push, because the failed read sets the timer for its next attempt.
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    open();
    isBroken = true;
    const data: BoothChangeMessage = { orgId: 'expo', vendorId: 'quayline', eventIds: ['new'], iAmAdmin: true };
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'VENDOR_EVENT_BOOTH', data }]);
    // Cleared before the clock moves, so that the repeated read within the two seconds gets its
    // answer.
    isBroken = false;
    expect(found).toBe('COMPLETE a call b');
    vi.advanceTimersByTime(2_000);
    expect(found).toBe('COMPLETE a call b new');
  });

  it('searches again when the list is opened again', () => {
    open().unsubscribe();
    open();
    // Two pages for each of the two openings make four requests.
    expect([found, sent.length]).toEqual(['COMPLETE a call b', 4]);
  });
});
