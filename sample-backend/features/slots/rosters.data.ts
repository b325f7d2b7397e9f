import { addMinutes } from 'date-fns';
import { texts } from '../../world/words';
import { firstDays } from '../events/organizations.data';
import { quaylineQuestion } from '../meetings/meetings.data';
import type { Roster } from './rosters';

export const quaylinePhoneQuestion = texts(
  'Shall we show you a vehicle on camera?',
  'Sollen wir Ihnen ein Fahrzeug vor der Kamera zeigen?',
);

/** What some exhibitors have planned themselves. The others have the roster that the event provides for. */
export function makeRosters(time: (day: number, hour: number) => number): readonly Roster[] {
  /** Every half hour from one hour to another, on days of the event counted from 0. */
  const halfHours = (days: readonly number[], from: number, to: number, numSlots: number) =>
    days.flatMap((day) =>
      Array.from({ length: 2 * (to - from) }, (_, i) => ({
        time: addMinutes(time(firstDays.expo + day, from), 30 * i).getTime(),
        numSlots,
      })),
    );
  const roster = (vendorId: string, own: Partial<Roster>): Roster => ({ id: vendorId, orgId: 'expo', vendorId, mtime: 0, ...own });

  return [
    // Vera confirms each meeting.
    roster('exhibitor0', {
      items: halfHours([0, 1, 2], 10, 17, 2),
      phoneItems: halfHours([1, 2], 14, 17, 1),
      autoConfirm: false,
      phoneAutoConfirm: true,
      questionSource: quaylineQuestion,
      isAnswerRequired: true,
      phoneQuestionSource: quaylinePhoneQuestion,
    }),
    roster('exhibitor1', {
      items: halfHours([0, 1, 2], 10, 13, 1),
      phoneItems: [],
      autoConfirm: true,
      questionSource: texts('Which of your noises shall we make quieter?', 'Welches Ihrer Geräusche sollen wir leiser machen?'),
    }),
    // Only takes video calls, on the last two days.
    roster('exhibitor10', {
      items: [],
      phoneItems: halfHours([1, 2], 10, 16, 3),
      phoneAutoConfirm: true,
      phoneQuestionSource: {},
    }),
  ];
}
