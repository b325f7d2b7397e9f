/*
 * Registers a suite's hooks and one test per row, and exports the ids that rows can use. Before
 * each test the store gets a backend function that records every request in one shared `Wire` and
 * answers through its `reply`. Call `wireFormat` while tests are being collected, and set another
 * `reply` only inside a test or a later hook, since the hook here resets it.
 */
import { TestBed } from '@angular/core/testing';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { OrgEventId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { EMPTY, type Observable } from 'rxjs';
import { FileStorageService } from './file/file-storage.service';

export const get = TestBed.inject.bind(TestBed);
export const orgId = 'expo';
export const talk = OrgEventId.make(orgId, 'talk');
export const blurb = ChatBlurbId.make(ChatId.fromOrgEventId(talk), '7');
export const saw = OrgProductId.make(orgId, 'tools', 'saw');
export const quayline = OrgVendorId.make(orgId, 'quayline');
export const ann = OrgProfileId.make(orgId, 'ann');
export const firstHundred = { orgId, limit: 100, cursor: null };

/** What the client has asked for, and what it is answered. */
interface Wire {
  sent: (readonly [url: string, body: unknown])[];
  reply: (request: { readonly cursor?: unknown }) => object;
}

/**
 * Tests which request each call sends. Client and sample backend share their declarations, so only literal paths and keys catch a mistake in
 * both.
 */
export function wireFormat(rows: readonly (readonly [url: string, ask: () => Observable<unknown>, body: object])[] = []): Wire {
  const wire: Wire = { sent: [], reply: () => ({ success: false }) };

  beforeEach(() => {
    vi.useFakeTimers();
    // A new array for each test, so read `wire.sent` afresh instead of keeping a reference to it.
    wire.sent = [];
    wire.reply = () => ({ success: false });
    const providers = provideStoreWith(({ url }, request) => {
      // The round trip takes a snapshot and drops undefined keys: { a: 1, b: undefined } is
      // recorded as { a: 1 }.
      wire.sent.push([url, JSON.parse(JSON.stringify(request))]);
      return wire.reply(request);
    });
    TestBed.configureTestingModule({ providers: [providers, { provide: FileStorageService, useValue: { put: () => EMPTY } }] });
  });

  afterEach(() => vi.useRealTimers());

  it.each(rows)('is sent to %s', (url, ask, body) => {
    ask().subscribe();
    vi.advanceTimersByTime(400);
    expect(wire.sent[0]).toEqual([url, body]);
  });
  return wire;
}
