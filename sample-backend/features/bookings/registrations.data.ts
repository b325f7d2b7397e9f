/*
 * Supplies the questions that the event's booking form asks and a fixed set of answered
 * registrations. makeRegistrations expands each compact row into a full record, deriving ids and
 * addresses from the row's position and times from its age. The customId values in the records
 * have to match those of the questions, as nothing here links the two.
 */
import { HOUR } from '../../../src/core/time/time-units';
import type { BookingJson } from '../../../src/repositories/booking/booking.api';
import type { CustomFieldJson } from '../../../src/repositories/organization/custom-field/custom-field.api';
import type { Category } from '../../world/words';

/** What somebody has sent by the booking form of an event. */
export type Registration = BookingJson & { readonly id: string; readonly orgId: string };

/** What the booking form of the Sample Expo asks besides. Organisers write these in one language. */
export const bookingQuestions: readonly CustomFieldJson[] = [
  {
    type: 'BookingSelectField',
    customId: 'lunch',
    label: 'Lunch at the quay',
    default: 'none',
    keys: ['none', 'fish', 'plants'],
    options: ['None, thank you', 'With fish', 'Only plants'],
  },
  {
    type: 'BookingStringField',
    customId: 'arrival',
    label: 'How you arrive',
    default: '',
    required: false,
    multiline: false,
    maxlen: 200,
  },
  { type: 'BookingCheckboxField', customId: 'newsletter', label: 'Wants news about the next fair', default: false },
];

type State = BookingJson['inviteState'];
/**
 * The same values as the keys of the lunch question. Nothing ties the two lists together, so
 * change both at once.
 */
type Lunch = 'none' | 'fish' | 'plants';
/**
 * The order must fit the destructuring in makeRegistrations. Null for category or ticket means
 * that none was chosen, and arrival may be empty.
 */
type Row = readonly [
  name: string,
  hoursAgo: number,
  state: State,
  category: Category | null,
  ticket: 'visitor' | 'business' | null,
  course: 'ON_PREMISE' | 'ONLINE' | 'HYBRID',
  isPaid: boolean,
  locale: 'EN_US' | 'DE_DE',
  lunch: Lunch,
  arrival: string,
];

// prettier-ignore
const rows: readonly Row[] = [
  ['Jorinde Achterberg', 2,   'NEW',      'operator', 'visitor',  'ON_PREMISE', false, 'DE_DE', 'fish',   'Mit dem Rad vom Hauptbahnhof'],
  ['Fergus Lochhead',    5,   'NEW',      'town',     'business', 'ON_PREMISE', true,  'EN_US', 'none',   'By the night ferry, on the second day'],
  ['Sabela Carballo',    26,  'NEW',      'research', null,       'ONLINE',     false, 'EN_US', 'none',   ''],
  ['Henrike Osterloh',   31,  'INVITED',  'supplier', 'business', 'ON_PREMISE', true,  'DE_DE', 'plants', 'Mit dem Zug um 8:12 Uhr'],
  ['Bastien Maréchaux',  52,  'REJECTED', 'supplier', 'visitor',  'ON_PREMISE', false, 'EN_US', 'fish',   'With a lorry and two drivers, if there is room'],
  ['Tuuli Kangasniemi',  75,  'INVITED',  'operator', 'visitor',  'HYBRID',     true,  'EN_US', 'plants', 'By tram'],
  ['Ansgar Wohlleben',   99,  'NEW',      null,       'visitor',  'HYBRID',     false, 'DE_DE', 'none',   ''],
];

/**
 * Row 0, two hours old, becomes booking0 with a completeTime of now - 2 * HOUR. The same now gives
 * the same records.
 */
export function makeRegistrations(now: number): readonly Registration[] {
  return rows.map(([name, hoursAgo, inviteState, category, ticket, course, isPaid, locale, lunch, arrival], i) => {
    // Expects a first and a last name with one space between them; a third word would be lost.
    const [firstName = '', lastName = ''] = name.split(' ');
    const id = `booking${i}`;
    const completeTime = now - hoursAgo * HOUR;
    // Each record is completed with accepted terms, whatever its inviteState. The newsletter
    // answer is true for rows 0, 3 and 6.
    return {
      ...{ id, orgId: 'expo', bookingId: id, mtime: completeTime, completeTime, firstName, lastName, email: `${id}@sample.test` },
      ...{ inviteState, category, ticket, course, isPaid, locale, isCompleted: true, isAcceptTnC: true, isDisabled: false },
      customData: [
        { customId: 'lunch', value: lunch },
        { customId: 'arrival', value: arrival },
        { customId: 'newsletter', value: i % 3 === 0 },
      ],
    };
  });
}
