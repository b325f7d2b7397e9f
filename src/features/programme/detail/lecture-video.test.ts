/*
 * Checks the two pure decisions behind a session's video: whether one is shown at a given minute,
 * and in which language it plays. The first table asks lectureVideo at five minutes around the
 * limits of the window, the second gives translatedVideo different sets of addresses. No service
 * or clock is needed, since the time is passed in as a ReferenceDate.
 */
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { ReferenceDate } from '@core/time/reference-date';
import type { LectureJson } from '@repositories/lecture/lecture.api';
import { embeddedVideo } from '@repositories/media/video';
import { addMinutes } from 'date-fns';
import { programItemOf } from '../shared/card/program-item.testing';
import { lectureVideo, translatedVideo } from './lecture-video';

const ofRoom = embeddedVideo({ url: 'stream' });
/**
 * The player's ALWAYS must have no effect here: at minute -6 the stream is still expected to be
 * hidden.
 */
const stream: Partial<LectureJson> = { lectureVideo: 'ROOM_STREAM', orgRoomId: 'stage', player: { vodTime: 'ALWAYS' } };
const own = (vodTime: 'ALWAYS' | 'START' | 'DURING'): Partial<LectureJson> => ({
  lectureVideo: 'LECTURE_VOD',
  video: { kind: 'EMBED', url: 'own' },
  player: { vodTime },
});

// The session lasts an hour.
it.each([
  ['a room stream, whatever the player says', stream, [undefined, 'stream', 'stream', 'stream', undefined]],
  ['a room stream of a cancelled session', { ...stream, eventState: 'CANCELED' as const }, []],
  ['its own, always', own('ALWAYS'), ['own', 'own', 'own', 'own', 'own']],
  ['its own, from the start', own('START'), [undefined, 'own', 'own', 'own', 'own']],
  ['its own, during the session', own('DURING'), [undefined, 'own', 'own', 'own', undefined]],
  ['none', { ...own('ALWAYS'), lectureVideo: 'NONE' as const }, []],
])('shows %s', (_, lecture, expected) => {
  const { item } = programItemOf({ lecture });
  const at = (minute: number) => new ReferenceDate(addMinutes(item.lecture.period.start, minute));
  // With an hour's session the window runs from -5 to 75, both included. The values -6 and 76 lie
  // just outside it, and 30 is in the middle.
  const shown = [-6, -5, 30, 75, 76].map((minute) => lectureVideo(item.lecture, ofRoom, at(minute))?.url);
  // An empty list in the table stands for five times undefined.
  expect(shown).toEqual(expected.length ? expected : Array(5).fill(undefined));
});

it('does not show a video whose rule it does not know', () => {
  // Keeps the expected error out of the test's output and records it.
  const error = vi.spyOn(log, 'error').mockReturnValue();
  // The cast brings a value past the types that only data from outside could contain.
  const { lecture } = programItemOf({ lecture: own('AFTERWARDS' as 'ALWAYS') }).item;
  // Asked at the very start, when each of the known rules would show the video.
  expect(lectureVideo(lecture, undefined, new ReferenceDate(lecture.period.start))).toBeUndefined();
  expect(error).toHaveBeenCalledWith('case not handled:', 'AFTERWARDS');
});

const { EN_US, DE_DE, FR_FR } = Locale;
// The available languages follow the order of Locale.values, not that of the addresses. In the
// second case French is missing, and the main address 'any' equals the German one, so German is
// selected. In the third, the empty English address does not count and nothing equals 'any', which
// leaves the first available language. In the last, French stays selected although only the main
// address can play.
it.each([
  ['the chosen language', { DE_DE: 'de', EN_US: 'en' }, DE_DE, [EN_US, DE_DE], DE_DE, 'de'],
  ['that of the main language where it does not exist', { EN_US: 'en', DE_DE: 'any' }, FR_FR, [EN_US, DE_DE], DE_DE, 'any'],
  ['another one where both do not exist', { DE_DE: 'de', EN_US: '' }, FR_FR, [DE_DE], DE_DE, 'de'],
  ['the only address', {}, FR_FR, [], FR_FR, 'any'],
])('plays %s', (_, urlSource, chosen, available, selected, url) => {
  const video = embeddedVideo({ kind: 'EMBED', url: 'any', urlSource });
  expect(translatedVideo(video, chosen)).toMatchObject({ available, selected, video: { url } });
});
