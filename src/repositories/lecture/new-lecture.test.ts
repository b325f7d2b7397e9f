/*
 * Checks the whole request that `newLecture` makes from a few given fields, so that a change to
 * any of the defaults listed here fails the test.
 */
import { Course } from '../organization/course';
import { newLecture } from './new-lecture';

it('completes what is given of a new session, under the names of a creation', () => {
  // Only `urlSource` is sent, as the `video` of the creation; `url` is dropped.
  const video = { url: 'https://a.test/', urlSource: { DE_DE: 'https://a.test/' } };
  const basics = { name: { EN_US: 'Kerbs' }, period: { start: 1, end: 2 } };
  // `speedDate` and `partCollection` are given in part, to show that they are merged into their
  // defaults instead of replacing them: `isEnabled` becomes true while `duration` stays 5.
  // `backgroundImage` has to come out as `photo`, and no longer under its own name.
  const given = {
    ...basics,
    backgroundImage: 'upload',
    video,
    speedDate: { isEnabled: true },
    partCollection: { isDeckEnabled: true },
  };
  expect(newLecture({ orgId: 'expo', course: Course.ONLINE }, 'once', given)).toEqual({
    ...basics,
    progressId: 'once',
    eventType: 'EventType.LECTURE',
    orgId: 'expo',
    description: {},
    descriptionIsMarkdown: true,
    course: 'ONLINE',
    roomId: null,
    capacity: null,
    format: null,
    topics: [],
    photo: 'upload',
    speakers: [],
    moderators: [],
    vendors: [],
    customData: [],
    surveyUrl: null,
    isHighlight: false,
    tags: [],
    languages: [],
    languageOther: {},
    lectureVideo: 'LectureVideo.NONE',
    video: { DE_DE: 'https://a.test/' },
    player: { vodTime: 'ALWAYS' },
    livestreamId: null,
    isPublic: true,
    isBlocker: false,
    isMeetBlocker: true,
    price: { amount: null },
    partCollection: { parts: [], deck: null, adminDeck: null, files: [], customData: [], isDeckEnabled: true, isCustomDataEnabled: false },
    enrollment: 'FREE',
    phone: 'NONE',
    phoneProvider: { phoneProviderType: 'JITSI', phoneType: 'JITSI', orgId: 'expo' },
    excludeTickets: [],
    commentChat: true,
    chatEngagement: 'COMMENTS',
    showAttendeeList: true,
    speedDate: { isEnabled: true, duration: 5 },
    autoPublish: { mode: 'NEVER', limit: 2 },
  });
});
