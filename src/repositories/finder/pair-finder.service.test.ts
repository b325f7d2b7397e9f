import { TestBed } from '@angular/core/testing';
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Subject } from 'rxjs';
import { EventType } from '../organization/event-type';
import type { FoundPairSlotsJson } from './finder.api';
import { type FinderState, PairFinderService, type PairFinderQuery } from './pair-finder.service';

describe('PairFinderService', () => {
  /** The answers to the requests, in their order. */
  let answers: Subject<object>[];
  let finder: PairFinderService;
  const json: FoundPairSlotsJson = {
    available: [{ start: 0, end: 900_000 }],
    blocking: [],
    declined: [],
    duration: 15,
    emptyReason: 'NONE',
    timezone: { org: 'Europe/Berlin', own: '' },
    dedicated: [],
    durations: [15, 30],
  };
  const ben = OrgProfileId.make('expo', 'ben');
  const [a, b] = ['a', 'b'].map((it) => ({ eventType: EventType.BOOTH, orgVendorId: OrgVendorId.make('expo', it) }));

  beforeEach(() => {
    answers = [];
    const post = () => {
      answers.push(new Subject());
      return answers.at(-1);
    };
    TestBed.configureTestingModule({ providers: [provideStoreWith(), { provide: HttpApiCallService, useValue: { post } }] });
    finder = TestBed.inject(PairFinderService);
  });

  /** What the service says of a query that has been answered. */
  function found(query: PairFinderQuery, reply: Partial<FoundPairSlotsJson>) {
    let state: FinderState<{ readonly tz: object; readonly more: boolean }> | undefined;
    finder.availablePair(query, true).subscribe((it) => (state = it));
    answers.at(-1)?.next({ success: true, ...json, ...reply });
    return state?.result;
  }

  it.each([
    [EventType.SPOT, { org: 'Europe/Berlin', own: '', remote: 'Asia/Tokyo' }, { own: undefined, meeting: 'Europe/Berlin' }],
    [
      EventType.PHONE_SPOT,
      { org: 'Europe/Berlin', own: 'Europe/Rome', remote: 'Asia/Tokyo' },
      { own: 'Europe/Rome', meeting: 'Asia/Tokyo' },
    ],
    [EventType.PHONE_SPOT, { org: 'Asia/Tokyo', own: '', remote: '' }, { remote: undefined, meeting: 'Europe/Berlin' }],
  ])('knows where %s takes place with %o', (eventType, timezone, expected) => {
    expect(found({ eventType, orgProfileId: ben, dedicated: false }, { timezone })?.tz).toMatchObject(expected);
  });

  it.each([
    [{ dedicated: true }, ['bay'], true],
    [{ dedicated: true }, [], false],
    [{ vendorId: 'a' }, ['table'], false],
  ])('knows whether there is more than %o finds at %o', (kind, dedicated, more) => {
    expect(found({ eventType: EventType.VIP_SPOT, orgProfileId: ben, ...kind }, { dedicated })?.more).toBe(more);
  });

  it('asks once for each query, and again for an exhibitor whose roster has changed', () => {
    const seen: string[] = [];
    finder.availableBooth(a!, true).subscribe(({ status }) => seen.push(status));
    for (const query of [{ ...a! }, b!, { ...b!, eventType: EventType.PHONE_BOOTH }]) finder.availableBooth(query, true).subscribe();
    expect(answers).toHaveLength(3);
    answers[1]!.next({ success: true, ...json });

    TestBed.inject(IncomingMessageService).handleReply([{ type: 'VENDOR_BOOTH_ROSTER_CHANGE', data: { orgId: 'expo', vendorId: 'a' } }]);
    expect(answers).toHaveLength(4);
    // The first answer may be from before the change.
    answers[0]!.next({ success: true, ...json });
    expect(seen).toEqual(['LOADING', 'LOADING']);
    answers[3]!.next({ success: false, reason: 'BoothFinderReason.FORBIDDEN' });
    expect(seen.slice(2)).toEqual(['ERROR']);
  });
});
