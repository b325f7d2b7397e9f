/*
 * Checks the card and the buttons for booking a meeting against a fixed time, from free times and
 * the user's own meetings. The helper view fills in an ordinary participant on a desktop with one
 * free time, so each test names just what differs. daysOf then reduces the card to short lines of
 * text that can be compared at a glance.
 */
import { Clock } from '@core/time/clock';
import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { EventState } from '@repositories/event/event-readers';
import { MeetingReply } from '@repositories/event/read-meeting';
import { EventType } from '@repositories/organization/event-type';
import { makeMeetingRequestView, type MeetingOffer, type MeetingRequestInput } from './meeting-request-view';

/**
 * This is 7:00 PM on the 17th in Tokyo, the zone used below. So at(0, 1) reads 8:00 PM, and at(0,
 * 6) already falls on the 18th at 1:00 AM.
 */
const now = new Date('2026-06-17T10:00Z');
/** A time after now. */
const at = (days: number, hours: number) => TimedPeriod.fromStartDate(new Date(now.getTime() + (days * 24 + hours) * 3_600_000), 20);
/**
 * A search that succeeded. A meeting with the id 'declined' counts as turned down by the
 * exhibitor, which a later test uses.
 */
const offer = (eventType: MeetingOffer['eventType'], free: readonly TimedPeriod[], blocking: readonly string[] = []): MeetingOffer => ({
  eventType,
  search: { status: 'SUCCESS', result: { available: new PeriodCollection(free), blocking, declined: ['declined'] } },
});
/**
 * 'anna' booked it and is its only admin, so it has no staff unless a test adds some.
 */
const meeting = (eventState: EventState, period: TimedPeriod, eventId = 'own') => ({
  ...{ eventId, eventType: EventType.BOOTH, eventState, period },
  ...{ periodCollection: new PeriodCollection([]), creator: 'anna', admins: ['anna'], rsvp: new Map([['anna', MeetingReply.YES]]) },
});

describe('the card to book a meeting', () => {
  const { BOOTH, PHONE_BOOTH } = EventType;

  function view(input: Partial<MeetingRequestInput>) {
    // Serves as the clock of the event and of the reader alike, so the two zones never differ
    // here.
    const clock = new Clock('Asia/Tokyo', 'en-US');
    const common = { name: 'Quayline', clock, here: clock, now: new ReferenceDate(now), own: [], isOrganiser: false, isPhone: false };
    // The input is spread last, so it replaces the defaults, the single offer included.
    return makeMeetingRequestView({ ...common, offers: [offer(BOOTH, [at(0, 1)])], ...input });
  }
  /** Each day as `date: status startTime, …`. */
  const daysOf = ({ card }: ReturnType<typeof view>) =>
    card?.days.map(({ day, slots }) => `${day.day}: ${slots.map(({ status, startTime }) => `${status} ${startTime}`).join(', ')}`);

  it('offers the next free times by the days of the event, and none that have begun', () => {
    // The first two have begun and are dropped. The last would open a fourth day, the 20th, and is
    // left out as well.
    const free = [at(0, -1), at(0, 0), at(0, 1), at(0, 6), at(1, 0), at(2, 0), at(3, 0)];
    expect(daysOf(view({ offers: [offer(BOOTH, free)] }))).toEqual([
      '17: AVAILABLE 8:00 PM',
      '18: AVAILABLE 1:00 AM, AVAILABLE 7:00 PM',
      '19: AVAILABLE 7:00 PM',
    ]);
    // Three minutes apart from 8:00 PM to 9:12 PM, so all 25 fall on one day and it is the number
    // of slots that cuts them to 18.
    const many = Array.from({ length: 25 }, (_, i) => at(0, 1 + i / 20));
    expect(view({ offers: [offer(BOOTH, many)] }).card?.days.flatMap(({ slots }) => slots)).toHaveLength(18);
  });

  // A kind without free times still counts if meetings block it, as 'busy' does in the third row.
  // With neither, the kind is gone, and with no kind left there is no card.
  it.each([
    ['a meeting', [offer(BOOTH, [at(0, 1)]), offer(PHONE_BOOTH, [])], 'Book a meeting', false],
    ['a video call', [offer(BOOTH, []), offer(PHONE_BOOTH, [at(0, 1)])], 'Book a video call', false],
    ['one of both', [offer(BOOTH, [], ['busy']), offer(PHONE_BOOTH, [at(0, 1)])], 'Book a meeting or video call', true],
    ['nothing', [offer(BOOTH, []), offer(PHONE_BOOTH, [])], undefined, undefined],
  ])('has a choice only where the exhibitor takes both kinds: %s', (_, offers, title, hasChoice) => {
    const { card } = view({ offers });
    expect([card?.title, card?.hasChoice]).toEqual([title, hasChoice]);
  });

  // The period decides the expected day: at(1, 0) is the 18th at 7:00 PM, and at(0, 3) the 17th at
  // 10:00 PM. The meeting that is over lies two days back and does not appear among the days.
  it.each([
    [
      'an open request',
      EventState.SCHEDULED_ONE,
      at(1, 0),
      'ENOUGH',
      /^You have already requested a meeting which is not yet/,
      ['18: UNCONFIRMED 7:00 PM'],
    ],
    ['a meeting', EventState.SCHEDULED, at(1, 0), 'ENOUGH', /^Congratulations/, ['18: CONFIRMED 7:00 PM']],
    [
      'a cancelled one',
      EventState.CANCELED,
      at(0, 3),
      'FREE',
      /was cancelled/,
      ['17: AVAILABLE 8:00 PM, AVAILABLE 9:00 PM, CANCELLED 10:00 PM'],
    ],
    ['one that is over', EventState.PAST, at(-2, 0), 'FREE', /^Just select/, ['17: AVAILABLE 8:00 PM, AVAILABLE 9:00 PM']],
  ] as const)('shows %s, and offers another only if none is ahead', (_, eventState, period, state, text, days) => {
    // Two times are free in every row, so the rows with ENOUGH show that these are held back while
    // a meeting or a request is ahead.
    const shown = view({ own: [meeting(eventState, period)], offers: [offer(BOOTH, [at(0, 1), at(0, 2)])] });
    expect(shown.card).toMatchObject({ state, text: expect.stringMatching(text) });
    expect(daysOf(shown)).toEqual(days);
  });

  // The ids make the difference: 'own' is not among the declined ones of the search, so its time
  // is simply available again.
  it.each([
    ['own', /was cancelled/, ['17: AVAILABLE 8:00 PM']],
    ['declined', /a meeting which for some reason has been declined/, ['17: DECLINED 8:00 PM']],
  ])('offers a time again that is free after the request was cancelled by the user, or declined: %s', (eventId, text, days) => {
    // The cancelled meeting has the very time of the default offer, so both fall into a single
    // slot.
    const shown = view({ own: [meeting(EventState.CANCELED, at(0, 1), eventId)] });
    expect([shown.card?.text, daysOf(shown)]).toEqual([expect.stringMatching(text), days]);
    // The slot must not lead to the old meeting, since it stands for a new booking.
    expect(shown.card?.days[0]?.slots[0]?.eventId).toBeUndefined();
  });

  it('lets organisers book for others, also when they have no time themselves', () => {
    // For a participant, a kind like this with no free or blocked times brings no card at all, as
    // in the row 'nothing' above.
    const nothing = [offer(BOOTH, [])];
    expect(view({ offers: nothing, isOrganiser: true }).card).toMatchObject({
      ...{ hasGuestSelect: true, state: 'NOTHING_FREE' },
      text: undefined, // no time to select
    });
  });

  it('leaves free times on phones to buttons, and shows only what the user has booked', () => {
    // Video calls have no free time, just a meeting that blocks them, so they get no button.
    const offers = [offer(BOOTH, [at(0, 1)]), offer(PHONE_BOOTH, [], ['busy'])];
    expect(view({ offers, isPhone: true })).toEqual({ buttons: [BOOTH] });
    // A failed search keeps its button, so the user can still try to find a time.
    expect(view({ offers: [{ eventType: BOOTH, search: { status: 'ERROR' } }], isPhone: true })).toEqual({ buttons: [BOOTH] });
    // A meeting ahead takes the buttons away and brings the card back, with that meeting alone and
    // no free times.
    const booked = view({ offers, isPhone: true, own: [meeting(EventState.SCHEDULED, at(1, 0))] });
    expect([booked.buttons, daysOf(booked)]).toEqual([[], ['18: CONFIRMED 7:00 PM']]);
  });

  it('calls a meeting that is over confirmed only if somebody was there for the visitor', () => {
    // Both are past and differ, apart from an hour, in their admins: 'vera' is staff for the
    // second, which makes it CONFIRMED, while the first is merely OVER.
    const over = meeting(EventState.PAST, at(-2, 0));
    const received = { ...meeting(EventState.PAST, at(-2, 1)), admins: ['anna', 'vera'] };
    expect(daysOf(view({ own: [over, received], isPhone: true }))).toEqual(['15: OVER 7:00 PM, CONFIRMED 8:00 PM']);
  });
});
