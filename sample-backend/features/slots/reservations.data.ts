/*
 * Supplies the sample meetings that participants of the expo have with each other. Each row
 * describes one meeting relative to the first day of the event, and `makeReservations` turns it
 * into a full record with the clock function it is given. Rows are not checked against each other
 * or against the spots, so whoever adds one has to keep people and places from being booked twice.
 */
import { addMinutes } from 'date-fns';
import type { EventJson } from '../../../src/repositories/event/event.api';
import { type Texts, texts } from '../../world/words';
import { firstDays } from '../events/organizations.data';
import type { Meeting } from '../meetings/meetings.data';
import { peopleRows } from '../people/people.rows';

/**
 * These keys also serve as account ids: they end up as creator, admin and keys of `rsvp`.
 */
type PersonId = keyof typeof peopleRows;

interface Reservation {
  /** Counted from 0, the first day of the event. */
  readonly day: number;
  readonly time: readonly [hour: number, minute: number];
  readonly minutes: number;
  readonly by: PersonId;
  readonly guest: PersonId;
  /**
   * Left out, it means YES.
   */
  readonly reply?: 'YES' | 'NONE';
  /** What was written with the invitation. */
  readonly message: Texts;
  /**
   * The short form, such as 'SPOT'. Requests carry 'EventType.SPOT', so `isOffered` converts
   * before it compares.
   */
  readonly eventType: EventJson['eventType'];
  /** A video call has none. */
  readonly spot?: string;
  /** Whose networking table it is. */
  readonly vendor?: string;
}

/**
 * The position of a row becomes its id and its minute of creation, so new rows belong at the end.
 * Two rows share day 2 at 10:00, which works because they have different spots and four different
 * people.
 */
const rows: readonly Reservation[] = [
  {
    ...{ day: 0, time: [10, 0], minutes: 30, by: 'person16', guest: 'person22', eventType: 'SPOT', spot: 'spot2' },
    message: texts('Snow on the rails, and who clears what.', 'Schnee auf den Schienen, und wer was räumt.'),
  },
  {
    ...{ day: 0, time: [14, 30], minutes: 15, by: 'person24', guest: 'person34', eventType: 'SPOT', spot: 'spot6' },
    message: texts('Your map has a street that I cannot find.', 'Ihre Karte hat eine Straße, die ich nicht finde.'),
  },
  {
    ...{ day: 2, time: [10, 0], minutes: 30, by: 'person25', guest: 'person43', eventType: 'SPOT', spot: 'spot3' },
    message: texts('Customs at six in the morning?', 'Zoll um sechs Uhr früh?'),
  },
  {
    ...{ day: 2, time: [10, 0], minutes: 30, by: 'person46', guest: 'person37', reply: 'NONE', eventType: 'SPOT', spot: 'spot6' },
    message: texts('We look for somebody who knows every yard.', 'Wir suchen jemanden, der jeden Hinterhof kennt.'),
  },
  {
    ...{ day: 2, time: [16, 0], minutes: 30, by: 'person45', guest: 'person36', eventType: 'PHONE_SPOT' },
    message: texts('What a town may promise an investor.', 'Was eine Stadt einer Investorin versprechen darf.'),
  },
  {
    ...{
      day: 0,
      time: [15, 0],
      minutes: 20,
      by: 'person41',
      guest: 'person23',
      eventType: 'VIP_SPOT',
      spot: 'spot11',
      vendor: 'exhibitor0',
    },
    message: texts('Mill Lane: 1.90 metres, with a bend.', 'Mühlgasse: 1,90 Meter, mit Kurve.'),
  },
  {
    ...{ day: 2, time: [14, 0], minutes: 20, by: 'person31', guest: 'person29', eventType: 'PHONE_VIP_SPOT', vendor: 'exhibitor0' },
    message: texts('The ramp behind our goods station.', 'Die Rampe hinter unserem Güterbahnhof.'),
  },
];

/** What participants have booked with each other at meeting spots and networking tables, or as video calls. */
export function makeReservations(time: (day: number, hour: number, minute?: number) => number): readonly Meeting[] {
  return rows.map(({ day, time: [hour, minute], minutes, by, guest, reply = 'YES', message, eventType, spot, vendor }, i) => {
    // Day 2 at [10, 0] becomes ten o'clock two days after the first day; with 30 minutes the
    // meeting ends at 10:30.
    const start = time(firstDays.expo + day, hour, minute);
    const name = [by, guest].map((id) => peopleRows[id]![0]).join(' – ');
    return {
      ...{ id: `reservation${i}`, eventId: `reservation${i}`, orgId: 'expo', orgSpotId: spot, orgVendorId: vendor, mtime: 0, eventType },
      ctime: time(firstDays.expo - 3, 9, i),
      nameSource: texts(name, name),
      descriptionSource: message,
      creator: by,
      admins: [by],
      rsvp: { [by]: 'YES', [guest]: reply },
      period: { start, end: addMinutes(start, minutes).getTime() },
    };
  });
}
