import { TestBed } from '@angular/core/testing';
import { OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { StatusArray } from '@core/store/status-array';
import { Clock } from '@core/time/clock';
import { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { LectureCreationMode } from '@repositories/format/format.api';
import { LectureAutoPublishMode } from '@repositories/format/lecture-create-config';
import { readLecture } from '@repositories/lecture/read-lecture';
import { readOrganization } from '@repositories/organization/organization-model';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import { LectureDatesService } from './lecture-dates.service';
import { type LectureDetails, type LectureDetailView, makeLectureDetailView } from './lecture-detail-view';

const now = new Date(2026, 2, 11, 10);
const utc = new Clock('UTC', 'en-US');
const from = (minutes: number) => ({ period: { start: now.getTime() + minutes * MINUTE, end: now.getTime() + (minutes + 45) * MINUTE } });
const person = (profileId: string) => ({ profileId, orgProfileId: OrgProfileId.make('expo', profileId), isNormal: () => true });

interface Case {
  readonly lecture?: object;
  readonly org?: object;
  readonly format?: object;
  readonly data?: object;
  readonly details?: Partial<LectureDetails>;
}

/** The view of a running session in which Sam speaks, as Anna sees it. */
function viewOf(given: Case): LectureDetailView {
  const json = { ...from(-10), speakers: ['sam'], orgSurveyUrl: 'https://ask.test/polls', ...given.lecture };
  const lecture = { ...readLecture(json, 'expo'), orgEventId: OrgEventId.make('expo', 'talk') };
  const item = { lecture, clock: utc, format: given.format } as ProgramItem;
  const data = {
    program: new StatusArray([item], 'COMPLETE'),
    org: readOrganization({ course: 'HYBRID', isSpeakerRatingEnabled: true, isLectureSurveyEnabled: true, ...given.org }, 'expo'),
    referenceDate: new ReferenceDate(now),
    clock: utc,
    today: utc.dayOf(now),
    ownProfile: person('anna'),
    orgAccessPermissions: { isAnonymous: false },
    ...given.data,
  } as unknown as ProgramData;
  const details = { profiles: [person('sam')], vendors: [], languages: '', videoLocale: Locale.EN_US, ...given.details } as LectureDetails;
  return makeLectureDetailView(item, data, details, TestBed.inject(LectureDatesService));
}

const visitor = { isAnonymous: true, isRegistrationEnabled: true };
const onlooker = { isAnonymous: true, isRegistrationEnabled: false };

it.each<[string, Case, boolean]>([
  ['while it runs', {}, true],
  ['when it is over', { lecture: from(-600) }, true],
  ['before it begins', { lecture: from(1) }, false],
  ['when it is cancelled', { lecture: { eventState: 'CANCELED' } }, false],
  ['to its only speaker', { data: { ownProfile: person('sam') } }, false],
  ['where the event has no ratings', { org: { isSpeakerRatingEnabled: false } }, false],
  ['to a visitor', { data: { orgAccessPermissions: visitor } }, true],
  ['to a visitor who cannot register', { data: { orgAccessPermissions: onlooker } }, false],
  ['to that one where all see the averages', { data: { orgAccessPermissions: onlooker }, org: { isSpeakerRatingPublic: true } }, false],
])('decides whether to offer ratings %s', (_, given, expected) => {
  expect(viewOf(given).isSpeakerRatingLive).toBe(expected);
});

const ownVideo = { lectureVideo: 'LECTURE_VOD', video: { kind: 'EMBED', url: 'https://video.test' }, player: { vodTime: 'ALWAYS' } };

it.each([true, false])('shows the own video of a session where the event has such: %s', (isLectureEnabled) => {
  expect(!!viewOf({ lecture: ownVideo, org: { videos: { isLectureEnabled } } }).video).toBe(isLectureEnabled);
});

const speedDate = { speedDate: { isEnabled: true, duration: 5 } };
const speedDates = { lectures: { isSpeedDateEnabled: true } };

it.each<[string, Case, boolean | undefined]>([
  ['while it runs', { lecture: speedDate, org: speedDates }, true],
  ['shortly before', { lecture: { ...speedDate, ...from(10) }, org: speedDates }, true],
  ['long before, without a way in', { lecture: { ...speedDate, ...from(11) }, org: speedDates }, false],
  ['not when it is over', { lecture: { ...speedDate, ...from(-46) }, org: speedDates }, undefined],
  ['not when it is cancelled', { lecture: { ...speedDate, eventState: 'CANCELED' }, org: speedDates }, undefined],
  ['not to people who are no participants', { lecture: speedDate, org: speedDates, data: { ownProfile: false } }, undefined],
  ['not where the event has none', { lecture: speedDate }, undefined],
  ['not for other sessions', { org: speedDates }, undefined],
])('shows the waiting room of a speed date %s', (_, given, expected) => {
  expect(viewOf(given).speedDate?.canEnter).toBe(expected);
});

it.each<[string, Case, boolean]>([
  ['a participant, if the session shows them', { lecture: { showAttendeeList: true } }, true],
  ['a participant, if it does not', {}, false],
  ['its speaker', { lecture: { iAmSpeaker: true } }, true],
  ['an organiser', { org: { iAmAdmin: true } }, true],
  ['a visitor', { lecture: { showAttendeeList: true }, data: { orgAccessPermissions: { isAnonymous: true } } }, false],
])('decides whether to show the attendees to %s', (_, given, expected) => {
  expect(viewOf(given).showAttendeesTab).toBe(expected);
});

it.each<[string, Case, readonly boolean[]]>([
  ['in a frame', { details: { surveyIn: 'FRAME' } }, [true, false]],
  ['by a button', { details: { surveyIn: 'LINK' } }, [false, true]],
  ['not where the event has none', { details: { surveyIn: 'FRAME' }, org: { isLectureSurveyEnabled: false } }, [false, false]],
])('offers a survey %s', (_, given, expected) => {
  const { survey, enrollment } = viewOf(given);
  expect([!!survey, !!enrollment?.surveyButton]).toEqual(expected);
});

it.each([
  [12, 10, { text: '12 / 10', isOverCapacity: true }],
  [10, 10, { text: '10 / 10', isOverCapacity: false }],
  [12, undefined, { text: '12', isOverCapacity: false }],
])('shows %s check-ins against a capacity of %s', (checkIns, capacity, expected) => {
  expect(viewOf({ details: { checkIns: { checkIns, capacity, atime: 0 } } }).stats.checkIns).toEqual(expected);
});

it('shows the topics that have a label as tags, the own ones first', () => {
  const org = { topicLabels: { a: 'Trams', b: 'Bikes', c: 'Cold', d: 'Alleys' } };
  const ownProfile = { ...person('anna'), topics: ['a', 'b', 'gone'] };
  const { topics } = viewOf({ lecture: { orgTopics: ['gone', 'a', 'c', 'b', 'd'] }, org, data: { ownProfile } });
  expect(topics.map(({ label, isMatch }) => (isMatch ? `*${label}` : label))).toEqual(['*Bikes', '*Trams', 'Alleys', 'Cold']);
});

const { ATTENDEES_CREATOR, ATTENDEES_ORG_ADMIN, NEVER } = LectureAutoPublishMode;

it.each<[string, object | undefined, LectureAutoPublishMode, object]>([
  ['its proposer, who has chosen the number', { mode: 'ATTENDEES_CREATOR', limit: 5 }, ATTENDEES_CREATOR, { missingAttendees: 2 }],
  ['others, who do not know that number', undefined, ATTENDEES_CREATOR, {}],
  ['anybody, if it holds for all proposals', undefined, ATTENDEES_ORG_ADMIN, { missingAttendees: 1 }],
  ['anybody, if organisers decide', undefined, NEVER, {}],
])('tells how many people a proposed session lacks to %s', (_, autoPublish, mode, expected) => {
  const attendees = { status: 'COMPLETE', localCount: 2, remoteCount: 1 };
  const format = { lectureCreationMode: LectureCreationMode.UNCONFERENCE, lectureCreateConfig: { autoPublish: { mode, limit: 4 } } };
  expect(viewOf({ lecture: { autoPublish, orgIsPublished: false }, format, details: { attendees } as never }).proposal).toEqual(expected);
  expect(viewOf({ lecture: { autoPublish, orgIsPublished: true }, format }).proposal).toBeUndefined();
});

const deck = (name: string) => ({ fileId: name, fileType: 'BINARY', name, size: 1 });
const decks = {
  deck: deck('all.pdf'),
  parts: [
    { partId: 'a', name: 'Opening' },
    { partId: 'b', name: 'Figures', deck: deck('b.pdf') },
  ],
};
const always = { lectures: { handoutVisibility: 'ALWAYS' } };

it.each<[string, Case, readonly string[] | undefined]>([
  ['once the session has begun', { lecture: { partCollection: decks } }, ['Cold chains', 'Figures']],
  ['not before', { lecture: { ...from(1), partCollection: decks } }, undefined],
  ['before, where the event wants that', { lecture: { ...from(1), partCollection: decks }, org: always }, ['Cold chains', 'Figures']],
  ['to a visitor', { lecture: { partCollection: decks }, data: { orgAccessPermissions: visitor } }, ['Cold chains', 'Figures']],
  ['not to one who cannot register', { lecture: { partCollection: decks }, data: { orgAccessPermissions: onlooker } }, undefined],
  ['not without a deck', { lecture: { partCollection: { parts: decks.parts.slice(0, 1) } } }, undefined],
])('hands out the decks %s', (_, { lecture, ...given }, expected) => {
  const { handout } = viewOf({ lecture: { name: 'Cold chains', ...lecture }, ...given });
  expect(handout?.portfolio.items.map(({ title }) => title)).toEqual(expected);
});

it('does not offer a seat before it knows that the user has none', () => {
  expect(viewOf({ data: { program: new StatusArray([], 'PARTIAL') } }).enrollment).toBeUndefined();
});

it.each<[string, Case, boolean]>([
  ['while it runs', {}, true],
  ['three minutes before it begins', { lecture: from(3) }, true],
  ['earlier', { lecture: from(4) }, false],
  ['when it is over', { lecture: from(-600) }, true],
  ['if it has a survey', { lecture: { orgSurveyUrl: 'https://ask.test/polls' } }, false],
  ['if the organisers have closed it', { lecture: { commentChat: false } }, false],
  ['if the event has no chats', { org: { lectures: { isChatEnabled: false } } }, false],
  ['for a visitor', { data: { orgAccessPermissions: { isAnonymous: true } } }, false],
])('decides whether a session has a chat %s', (_, { lecture, org, data }, expected) => {
  const view = viewOf({
    lecture: { commentChat: true, orgSurveyUrl: null, ...lecture },
    org: { lectures: { isChatEnabled: true }, ...org },
    data,
  });
  expect(view.chatId?.toString()).toBe(expected ? 'LECTURE-expo-talk' : undefined);
});
