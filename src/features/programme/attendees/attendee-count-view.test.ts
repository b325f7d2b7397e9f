import type { AttendeeList } from '@repositories/enrollment/lecture-attendee-list.service';
import { Course } from '@repositories/organization/course';
import { makeAttendeeCountView } from './attendee-count-view';

interface Situation extends Partial<AttendeeList> {
  readonly loaded: number;
  readonly iAmAdmin?: boolean;
  readonly ofEvent?: Course;
  readonly course?: Course;
}

/** Each row as one line, with the attendance mode that its button adds. */
function lines({ loaded, iAmAdmin = false, ofEvent = Course.HYBRID, course = Course.HYBRID, ...counts }: Situation) {
  const list = { array: Array.from({ length: loaded }), localCount: 0, remoteCount: 0, hiddenCount: 0, ...counts } as AttendeeList;
  return makeAttendeeCountView({ iAmAdmin, course: ofEvent }, { course }, list)
    .map(({ label, count, isLocal, showButton }) => `${label} ${count}${showButton ? ` +${isLocal ? 'local' : 'remote'}` : ''}`)
    .join(', ');
}

const five = { loaded: 5, localCount: 3, remoteCount: 2, capacity: 40 };
const organiser = { ...five, iAmAdmin: true };

it.each<[string, Situation, string]>([
  ['a hybrid session', five, 'Attending on-site: 3 / 40, online: 2'],
  ['a hybrid session, for organisers', organiser, 'Attending on-site: 3 / 40 +local, online: 2 +remote'],
  ['a session on site', { ...organiser, course: Course.ON_PREMISE }, 'Attending: 5 / 40 +local'],
  ['any session of an online event', { ...organiser, ofEvent: Course.ONLINE }, 'Attending: 5 / 40 +remote'],
  ['a list with more people than were counted', { loaded: 4 }, 'Attending on-site: 4, online: 0'],
  ['the same, with one online', { loaded: 5, remoteCount: 1 }, 'Attending on-site: 4, online: 1'],
  ['the same, with several online only', { loaded: 5, remoteCount: 2 }, 'Attending on-site: 0, online: 5'],
  ['a list with fewer people than are online', { ...five, loaded: 1 }, 'Attending on-site: 0 / 40, online: 2'],
  ['a list of which more is to come', { ...five, loaded: 1, isLoading: true }, 'Attending on-site: 3 / 40, online: 2'],
  ['a list whose next page has failed', { ...five, loaded: 1, cursor: '1' }, 'Attending on-site: 3 / 40, online: 2'],
  ['a list with somebody hidden', { ...five, hiddenCount: 1 }, ''],
  ['the same, for organisers', { ...organiser, course: Course.ONLINE, hiddenCount: 1 }, 'Attending: 5 / 40 +remote, Hidden: 1'],
])('counts the attendees of %s', (_, situation, expected) => {
  expect(lines(situation)).toBe(expected);
});
