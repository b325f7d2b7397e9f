/*
 * Turns a compact table of booth visits into complete meetings of the expo. The rows name people
 * and exhibitors by their keys and count days from the start of the event, while the caller passes
 * in the function that makes timestamps of them. Whatever a row leaves out is filled in during the
 * conversion, and its position in the table supplies the meeting's id and creation time.
 */
import { addMinutes } from 'date-fns';
import { type Texts, texts } from '../../world/words';
import { firstDays, partnerQuestion } from '../events/organizations.data';
import { exhibitorRows } from '../exhibitors/exhibitors.rows';
import { type Meeting, quaylineQuestion } from '../meetings/meetings.data';
import { peopleRows } from '../people/people.rows';
import { quaylinePhoneQuestion } from './rosters.data';

type PersonId = keyof typeof peopleRows;

interface Booking {
  /** By default, Quayline. */
  readonly exhibitor?: keyof typeof exhibitorRows;
  /** Counted from 0, the first day of the event. */
  readonly day: number;
  /**
   * The start of the visit. Its length is not part of the row, because each visit ends 20 minutes
   * later.
   */
  readonly time: readonly [hour: number, minute: number];
  /**
   * Becomes the creator and an admin of the meeting, with YES as the reply. The meeting's name is
   * built from this person's row too, which is why 'vera' is allowed only as staff.
   */
  readonly visitor: PersonId;
  /** What the visitor has written. */
  readonly answer: Texts;
  /** Who receives the visitor. */
  readonly staff?: PersonId | 'vera';
  /**
   * Independent of `staff`: a visit can have somebody assigned and still lack the confirmation.
   */
  readonly isConfirmed?: boolean;
  readonly isCancelled?: boolean;
  /**
   * Makes the meeting a PHONE_BOOTH. The question changes with it only for exhibitor0, since the
   * others ask the partner question either way.
   */
  readonly isByPhone?: boolean;
}

/** Visitors of Quayline today and tomorrow, and of some others, besides those who have booked since. */
const bookings: readonly Booking[] = [
  {
    ...{ day: 1, time: [10, 30], visitor: 'person5', staff: 'person29', isConfirmed: true },
    answer: texts('Nothing. I would like to measure how you turn.', 'Nichts. Ich möchte messen, wie Sie wenden.'),
  },
  {
    ...{ day: 1, time: [14, 0], visitor: 'person2', isConfirmed: true },
    answer: texts('Library books, for eleven branches.', 'Bücher für elf Zweigstellen.'),
  },
  {
    ...{ day: 1, time: [16, 0], visitor: 'person6' },
    answer: texts('Batteries, 25 kilos apiece, up a spiral ramp.', 'Batterien, 25 Kilo das Stück, eine Wendelrampe hinauf.'),
  },
  {
    ...{ day: 1, time: [16, 0], visitor: 'person0', staff: 'vera', isConfirmed: true },
    answer: texts('Paving stones, one box of samples.', 'Pflastersteine, eine Kiste Muster.'),
  },
  {
    ...{ day: 1, time: [16, 30], visitor: 'person3', staff: 'person29', isConfirmed: true, isByPhone: true },
    answer: texts('Yes, please: the lights at the back.', 'Ja, gern: die Lichter am Heck.'),
  },
  {
    ...{ day: 2, time: [14, 0], visitor: 'person9', staff: 'person23', isConfirmed: true },
    answer: texts('Tail lifts, 150 kilos each.', 'Ladebordwände, je 150 Kilo.'),
  },
  {
    ...{ exhibitor: 'exhibitor2', day: 0, time: [11, 0], visitor: 'person18', staff: 'person47', isConfirmed: true },
    answer: texts('Whether our kerb data fit into your map.', 'Ob unsere Bordsteindaten in Ihre Karte passen.'),
  },
  {
    ...{ exhibitor: 'exhibitor4', day: 2, time: [10, 30], visitor: 'person38', staff: 'person12', isConfirmed: true },
    answer: texts('Six berths, and one cable for all of them.', 'Sechs Liegeplätze, und ein Kabel für alle.'),
  },
  {
    ...{ exhibitor: 'exhibitor4', day: 2, time: [11, 30], visitor: 'person44' },
    answer: texts('Cold vans that charge at noon.', 'Kühlwagen, die mittags laden.'),
  },
  {
    ...{ exhibitor: 'exhibitor8', day: 2, time: [15, 0], visitor: 'person42', staff: 'person17', isCancelled: true },
    answer: texts('Lockers that are wide enough for atlases.', 'Schließfächer, in die ein Atlas passt.'),
  },
  {
    ...{ exhibitor: 'exhibitor2', day: 0, time: [9, 30], visitor: 'person35', staff: 'person47', isConfirmed: true, isByPhone: true },
    answer: texts('Who parks where, by the minute.', 'Wer wo parkt, minutengenau.'),
  },
  {
    ...{ exhibitor: 'exhibitor9', day: 2, time: [13, 30], visitor: 'person30', isByPhone: true },
    answer: texts('Dough that must not wake up on the way.', 'Teig, der unterwegs nicht aufgehen darf.'),
  },
];

/**
 * `time` must accept day numbers on the scale of `firstDays`, including the one seven days before
 * the expo, on which the bookings are created.
 */
export function makeBookings(time: (day: number, hour: number, minute?: number) => number): readonly Meeting[] {
  // The pattern binds only `hour` and `minute`, so `time` in the body is still the function passed
  // in. The index `i` gives the first row the id booking0 and a creation time of 9:00, the next
  // one booking1 and 9:01. A row inserted in the middle therefore renames those after it.
  return bookings.map(({ exhibitor = 'exhibitor0', day, time: [hour, minute], visitor, answer, staff, ...booking }, i): Meeting => {
    const { isConfirmed, isCancelled, isByPhone } = booking;
    // Day 1 at [10, 30] starts at 10:30 on the day after the expo's first, and ends at 10:50.
    const start = time(firstDays.expo + day, hour, minute);
    const name = `${exhibitorRows[exhibitor]!.name} – ${peopleRows[visitor]![0]}`;
    const ownQuestion = isByPhone ? quaylinePhoneQuestion : quaylineQuestion;
    return {
      ...{ id: `booking${i}`, eventId: `booking${i}`, orgId: 'expo', orgVendorId: exhibitor, mtime: 0 },
      ctime: time(firstDays.expo - 7, 9, i),
      eventType: isByPhone ? 'PHONE_BOOTH' : 'BOOTH',
      nameSource: texts(name, name),
      questionSource: exhibitor === 'exhibitor0' ? ownQuestion : partnerQuestion,
      descriptionSource: answer,
      creator: visitor,
      admins: staff ? [visitor, staff] : [visitor],
      rsvp: { [visitor]: 'YES', ...(staff && { [staff]: 'YES' }) },
      period: { start, end: addMinutes(start, 20).getTime() },
      isConfirmed,
      ...(isCancelled && { eventState: 'CANCELED' }),
    };
  });
}
