import { addMinutes } from 'date-fns';
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { EventJson } from '../../../src/repositories/event/event.api';
import type { EntityRecord } from '../../records/entities';

/** A meeting between people. The accounts in `rsvp` take part. `orgId` is empty for a meeting outside of any event. */
export interface Meeting extends EntityRecord<EventJson> {
  readonly nameSource: TranslatedTextJson;
  readonly descriptionSource?: TranslatedTextJson;
  readonly creator: string;
  readonly admins: readonly string[];
  readonly rsvp: Readonly<Record<string, string>>;
}

type Time = (day: number, hour: number, minute?: number) => number;

export function makeMeetings(time: Time, now: number): readonly Meeting[] {
  const at = (start: number, minutes = 30) => ({ start, end: addMinutes(start, minutes).getTime() });
  const meetings: readonly (Pick<Meeting, 'eventType' | 'nameSource' | 'creator' | 'rsvp'> & Partial<Meeting>)[] = [
    {
      eventType: 'GENERIC',
      nameSource: { EN_US: 'Coffee at the loading dock', DE_DE: 'Kaffee an der Laderampe' },
      place: 'Hall 3, gate 7',
      creator: 'ben',
      rsvp: { ben: 'YES', anna: 'NONE' },
      period: at(time(1, 8, 15)),
    },
    {
      eventType: 'VIDEOCALL',
      nameSource: { EN_US: 'Slides for tomorrow', DE_DE: 'Folien für morgen' },
      creator: 'sam',
      rsvp: { sam: 'YES', anna: 'YES', olga: 'MAYBE' },
      period: at(now - 600_000),
    },
    {
      eventType: 'GENERIC',
      nameSource: { EN_US: 'Dinner by the harbour', DE_DE: 'Abendessen am Hafen' },
      place: 'Fischhaus',
      creator: 'anna',
      rsvp: { anna: 'YES', ben: 'NONE', sam: 'NONE', vera: 'NO' },
      periodCollection: { periods: [at(time(1, 19), 120), at(time(2, 19), 120)] },
      dueDate: time(1, 12),
    },
    {
      eventType: 'BOOTH',
      nameSource: { EN_US: 'A ride in the small van', DE_DE: 'Probefahrt im kleinen Transporter' },
      descriptionSource: { EN_US: '<p>Does it fit into a goods lift?</p>', DE_DE: '<p>Passt er in einen Lastenaufzug?</p>' },
      orgId: 'expo',
      orgVendorId: 'exhibitor0',
      creator: 'anna',
      rsvp: { anna: 'YES' },
      period: at(time(1, 14)),
    },
    {
      eventType: 'GENERIC',
      nameSource: { EN_US: 'Two empty depots', DE_DE: 'Zwei leere Depots' },
      place: 'Hall 1, meeting point 4',
      creator: 'anna',
      rsvp: { anna: 'YES', person2: 'YES' },
      period: at(time(1, 9)),
    },
    {
      eventType: 'GENERIC',
      nameSource: { EN_US: 'A rest room for night drivers', DE_DE: 'Ein Pausenraum für die Nacht' },
      place: 'Hall 2, booth C16',
      creator: 'anna',
      rsvp: { anna: 'YES', person11: 'YES' },
      period: at(time(1, 15)),
    },
  ];
  return meetings.map((meeting, i) => {
    const eventId = `meeting${i}`;
    return { id: eventId, eventId, orgId: '', mtime: 0, ctime: 0, admins: [meeting.creator], ...meeting };
  });
}
