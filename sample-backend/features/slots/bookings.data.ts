import { addMinutes } from 'date-fns';
import { Texts, texts } from '../../world/words';
import { firstDays } from '../events/organizations.data';
import { type Meeting, quaylineQuestion } from '../meetings/meetings.data';
import { peopleRows } from '../people/people.rows';
import { quaylinePhoneQuestion } from './rosters.data';

type PersonId = keyof typeof peopleRows;

interface Booking {
  /** Counted from 0, the first day of the event. */
  readonly day: number;
  readonly time: readonly [hour: number, minute: number];
  readonly visitor: PersonId;
  /** What the visitor has written. */
  readonly answer: Texts;
  /** Who receives the visitor. */
  readonly staff?: PersonId | 'vera';
  readonly isConfirmed?: boolean;
  readonly isByPhone?: boolean;
}

/** Quayline's visitors today and tomorrow, besides those who have booked since. */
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
];

export function makeBookings(time: (day: number, hour: number, minute?: number) => number): readonly Meeting[] {
  return bookings.map(({ day, time: [hour, minute], visitor, answer, staff, isConfirmed, isByPhone }, i): Meeting => {
    const start = time(firstDays.expo + day, hour, minute);
    const name = `Quayline – ${peopleRows[visitor]![0]}`;
    return {
      ...{ id: `booking${i}`, eventId: `booking${i}`, orgId: 'expo', orgVendorId: 'exhibitor0', mtime: 0 },
      ctime: time(firstDays.expo - 7, 9, i),
      eventType: isByPhone ? 'PHONE_BOOTH' : 'BOOTH',
      nameSource: texts(name, name),
      questionSource: isByPhone ? quaylinePhoneQuestion : quaylineQuestion,
      descriptionSource: answer,
      creator: visitor,
      admins: staff ? [visitor, staff] : [visitor],
      rsvp: { [visitor]: 'YES', ...(staff && { [staff]: 'YES' }) },
      period: { start, end: addMinutes(start, 20).getTime() },
      isConfirmed,
    };
  });
}
