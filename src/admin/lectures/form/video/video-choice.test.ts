/*
 * Checks both directions between the stored pair of video and call and the single choice in the
 * form. The first table reads a choice under the event's switches, the second writes one back.
 */
import { LecturePhone, LectureVideo } from '@repositories/lecture/read-lecture';
import { videoChoice, videoOf } from './video-choice';

const { NONE, LECTURE_VOD, ROOM_STREAM } = LectureVideo;

describe('what a session shows', () => {
  it.each([
    [LECTURE_VOD, LecturePhone.NONE, true, true, LECTURE_VOD],
    [LECTURE_VOD, LecturePhone.SPEAKERS, true, true, 'PHONE'],
    [LECTURE_VOD, LecturePhone.ENROLLED, true, false, LECTURE_VOD],
    [LECTURE_VOD, LecturePhone.ENROLLED, false, false, NONE],
    [ROOM_STREAM, LecturePhone.ENROLLED, false, false, ROOM_STREAM],
  ])('is read from %s with a call for %s (own videos enabled: %s, calls: %s)', (lectureVideo, phone, hasOwnVideos, hasCalls, expected) => {
    expect(videoChoice({ lectureVideo, phone }, hasOwnVideos, hasCalls)).toBe(expected);
  });

  // A call and a video exclude each other after writing: any video resets the phone to NONE, and
  // 'PHONE' resets the video. A call for nobody becomes one for ENROLLED, while EVERYONE is kept.
  it.each([
    [NONE, LecturePhone.EVERYONE, { lectureVideo: NONE, phone: LecturePhone.NONE }],
    [ROOM_STREAM, LecturePhone.EVERYONE, { lectureVideo: ROOM_STREAM, phone: LecturePhone.NONE }],
    ['PHONE', LecturePhone.NONE, { lectureVideo: NONE, phone: LecturePhone.ENROLLED }],
    ['PHONE', LecturePhone.EVERYONE, { lectureVideo: NONE, phone: LecturePhone.EVERYONE }],
  ] as const)('becomes %s after a call for %s', (choice, phone, expected) => {
    expect(videoOf(choice, phone)).toEqual(expected);
  });
});
