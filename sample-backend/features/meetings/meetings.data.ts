import { TZDate } from '@date-fns/tz';
import { addMinutes } from 'date-fns';
import { ChatId } from '../../../src/core/ids/chat-id';
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { Day } from '../../../src/core/time/day.api';
import { HOUR } from '../../../src/core/time/time-units';
import type { VoteJson } from '../../../src/repositories/ballot/ballot.api';
import type { EventJson } from '../../../src/repositories/event/event.api';
import type { EntityRecord } from '../../records/entities';
import { list, texts } from '../../world/words';
import type { FormerTexts } from '../accounts/blocks';

/** A meeting between people. The accounts in `rsvp` take part. `orgId` is empty for a meeting outside of any event. */
export interface Meeting extends EntityRecord<EventJson> {
  readonly nameSource: TranslatedTextJson;
  readonly descriptionSource?: TranslatedTextJson;
  readonly creator: string;
  readonly admins: readonly string[];
  readonly rsvp: Readonly<Record<string, string>>;
  /** By account id, one vote for each time in `periodCollection`. There is none on a time that came later. */
  readonly votes?: Readonly<Record<string, readonly (VoteJson | undefined)[]>>;
  /** The id that its creator's app has made up for it. */
  readonly progressId?: string;
  /** That of whoever has proposed its times, for whole days. */
  readonly timezone?: string;
  /** The exhibitor has agreed to a meeting that was booked with it. */
  readonly isConfirmed?: boolean;
  /** The account that has cancelled it. */
  readonly cancelledBy?: string;
  /** Where an exhibitor receives the visitor. */
  readonly placeSource?: TranslatedTextJson;
  /** What the exhibitor asked whoever booked; `descriptionSource` is the answer. */
  readonly questionSource?: TranslatedTextJson;
  readonly formerTexts?: FormerTexts<Meeting>;
  /** Accounts that have blocked the creator, who does not learn that: to the creator alone, they seem invited. */
  readonly unreached?: readonly string[];
}

type Time = (day: number, hour: number, minute?: number) => number;
type MeetingRow = Pick<Meeting, 'eventType' | 'nameSource' | 'creator' | 'rsvp'> & Partial<Meeting>;

export const berlin = 'Europe/Berlin';
export const quaylineQuestion = texts('What do you want to move, and how heavy is it?', 'Was möchten Sie bewegen, und wie schwer ist es?');
const pair = (...ids: readonly [string, string]) => `${ChatId.fromPairId(...ids)}`;

/** Anna has one in every state. Chats and tests name them by their place in the list, so new ones come last. */
export function makeMeetings(time: Time, now: number): readonly Meeting[] {
  const at = (start: number, minutes = 30) => ({ start, end: addMinutes(start, minutes).getTime() });
  const wholeDay = (day: number) => {
    const json = Day.fromDate(new Date(time(day, 12)), berlin).toJson();
    return { startDay: json, endDay: json };
  };
  /** The next first day of a month that is more than a week away. */
  const newMonth = list(40, (i) => 8 + i).find((day) => new TZDate(time(day, 12), berlin).getDate() === 1)!;

  const meetings: readonly MeetingRow[] = [
    // Waits for Anna's answer.
    {
      eventType: 'GENERIC',
      nameSource: texts('Coffee at the loading dock', 'Kaffee an der Laderampe'),
      place: 'Hall 3, gate 7',
      creator: 'ben',
      rsvp: { ben: 'YES', anna: 'NONE' },
      period: at(time(1, 8, 15)),
      origin: pair('anna', 'ben'),
    },
    // Takes place now.
    {
      eventType: 'VIDEOCALL',
      nameSource: texts('Slides for tomorrow', 'Folien für morgen'),
      creator: 'sam',
      rsvp: { sam: 'YES', anna: 'YES', olga: 'MAYBE' },
      period: at(now - 600_000, 90),
    },
    // Anna's poll, on which Ben and Sam have not voted yet.
    {
      eventType: 'GENERIC',
      nameSource: texts('Dinner by the harbour', 'Abendessen am Hafen'),
      descriptionSource: texts(
        'They fry what came in that morning, and close when it is gone. I would book a table for four.',
        'Dort wird gebraten, was morgens ankam, und geschlossen, wenn es weg ist. Ich würde einen Tisch für vier bestellen.',
      ),
      place: 'Fischhaus',
      backgroundImage: '/sample/media/photos/harbour.jpg',
      creator: 'anna',
      rsvp: { anna: 'YES', ben: 'NONE', sam: 'NONE', vera: 'MAYBE' },
      periodCollection: { periods: [at(time(1, 19), 120), at(time(2, 19), 120)] },
      votes: { anna: ['YES', 'YES'], vera: ['NO', 'MAYBE'] },
      dueDate: time(1, 12),
    },
    {
      eventType: 'BOOTH',
      nameSource: texts('A ride in the small van', 'Probefahrt im kleinen Transporter'),
      questionSource: quaylineQuestion,
      descriptionSource: texts(
        '<p>Parcels, up to 400 kilos. Does the van fit into a goods lift?</p>',
        '<p>Pakete, bis zu 400 Kilo. Passt der Transporter in einen Lastenaufzug?</p>',
      ),
      orgId: 'expo',
      orgVendorId: 'exhibitor0',
      ctime: now - 2 * HOUR,
      creator: 'sam',
      rsvp: { sam: 'YES' },
      period: at(time(1, 14), 20),
    },
    {
      eventType: 'GENERIC',
      nameSource: texts('Two empty depots', 'Zwei leere Depots'),
      place: 'Hall 1, meeting point 4',
      creator: 'anna',
      rsvp: { anna: 'YES', person2: 'YES' },
      period: at(time(1, 9)),
      origin: pair('anna', 'person2'),
    },
    {
      eventType: 'GENERIC',
      nameSource: texts('A rest room for night drivers', 'Ein Pausenraum für die Nacht'),
      place: 'Hall 2, booth C16',
      creator: 'anna',
      rsvp: { anna: 'YES', person11: 'YES' },
      period: at(time(1, 15)),
      origin: pair('anna', 'person11'),
    },
    // Ben's poll over two months, for Anna alone.
    {
      eventType: 'GENERIC',
      nameSource: texts('Eight bikes arrive in Elmsund', 'Acht Räder kommen nach Elmsund'),
      descriptionSource: texts('We need somebody with a key, and two hours.', 'Wir brauchen jemanden mit Schlüssel und zwei Stunden Zeit.'),
      place: 'Old customs yard',
      address: 'Elmsund',
      creator: 'ben',
      rsvp: { ben: 'YES', anna: 'NONE' },
      periodCollection: {
        periods: [
          at(time(newMonth - 2, 10), 120),
          at(time(newMonth - 1, 10), 120),
          at(time(newMonth - 1, 15), 120),
          at(time(newMonth, 10), 120),
          at(time(newMonth + 1, 8), 120),
        ],
      },
      votes: { ben: ['YES', 'YES', 'YES', 'YES', 'YES'] },
      dueDate: time(5, 18),
      origin: pair('anna', 'ben'),
    },
    // Is over.
    {
      eventType: 'GENERIC',
      nameSource: texts('An hour at the Winter Garden', 'Eine Stunde im Wintergarten'),
      place: 'Winter Garden',
      creator: 'ben',
      rsvp: { ben: 'YES', anna: 'YES' },
      period: at(time(-1, 20), 60),
      origin: pair('anna', 'ben'),
    },
    // Is cancelled.
    {
      eventType: 'GENERIC',
      nameSource: texts('Lunch with the locker people', 'Mittagessen mit den Paketstationen'),
      place: 'Café Ballast',
      creator: 'sam',
      rsvp: { sam: 'YES', anna: 'YES' },
      period: at(time(1, 12), 45),
      eventState: 'CANCELED',
      origin: pair('anna', 'sam'),
    },
    // Nobody had time on any of the proposed days.
    {
      eventType: 'GENERIC',
      nameSource: texts('Breakfast after the night shift', 'Frühstück nach der Nachtschicht'),
      place: 'Norrvik booth',
      creator: 'person4',
      rsvp: { person4: 'YES', anna: 'NONE', ben: 'NO', sam: 'NO', person10: 'NONE' },
      periodCollection: { periods: [at(time(1, 6), 60), at(time(2, 6), 60)] },
      votes: { person4: ['YES', 'YES'], ben: ['NO', 'NO'], sam: ['NO', 'NO'] },
      dueDate: time(-1, 20),
      origin: `${ChatId.fromGroupId('nightTable')}`,
    },
    // Anna has declined.
    {
      eventType: 'GENERIC',
      nameSource: texts('Harbour tour in the electric van', 'Hafenrundfahrt im Elektrotransporter'),
      place: 'Test yard',
      creator: 'vera',
      rsvp: { vera: 'YES', ben: 'YES', anna: 'NO', sam: 'NONE' },
      period: at(time(1, 17, 30), 60),
    },
    // Sam has proposed another time.
    {
      eventType: 'SPOT',
      nameSource: texts('Anna Wintermoor – Sam Kilbride', 'Anna Wintermoor – Sam Kilbride'),
      descriptionSource: texts('How do you cool a box that nobody opens?', 'Wie kühlt man eine Kiste, die niemand öffnet?'),
      orgId: 'expo',
      orgSpotId: 'spot4',
      creator: 'anna',
      rsvp: { anna: 'NONE', sam: 'YES' },
      period: at(time(1, 16)),
      counterProposal: { initiator: 'sam', initialPeriod: at(time(1, 10, 30)) },
      origin: pair('anna', 'sam'),
    },
    // Anna's own whole day, and an invitation into it.
    {
      eventType: 'GENERIC',
      nameSource: texts('Day off, without vans', 'Freier Tag ohne Transporter'),
      creator: 'anna',
      rsvp: { anna: 'YES' },
      period: wholeDay(2),
    },
    {
      eventType: 'GENERIC',
      nameSource: texts('Forty bikes on one barge', 'Vierzig Räder auf einem Schiff'),
      place: 'Quay 4, the green boat',
      creator: 'person13',
      rsvp: { person13: 'YES', anna: 'NONE' },
      period: at(time(2, 11), 90),
      origin: pair('anna', 'person13'),
    },
    {
      eventType: 'VIDEOCALL',
      nameSource: texts('The last questions about the contract', 'Die letzten Fragen zum Vertrag'),
      creator: 'anna',
      rsvp: { anna: 'YES', ben: 'YES' },
      period: at(time(6, 9, 30), 45),
      origin: pair('anna', 'ben'),
    },
  ];
  return meetings.map((row, i) => {
    const eventId = `meeting${i}`;
    return { id: eventId, eventId, orgId: '', mtime: 0, ctime: 0, admins: [row.creator], ...row };
  });
}
