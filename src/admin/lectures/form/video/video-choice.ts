import { LecturePhone, LectureVideo } from '@repositories/lecture/read-lecture';
import type { LectureFormValue } from '../lecture-fields';

/** What a session shows: a video, or a call. */
export type VideoChoice = LectureVideo | 'PHONE';

type Video = Pick<LectureFormValue['video'], 'lectureVideo' | 'phone'>;

/** What the event has switched off does not count: calls, and the own videos of sessions. Streams belong to the rooms. */
export function videoChoice({ lectureVideo, phone }: Video, hasOwnVideos: boolean, hasCalls: boolean): VideoChoice {
  if (phone !== LecturePhone.NONE && hasCalls) return 'PHONE';
  return lectureVideo === LectureVideo.LECTURE_VOD && !hasOwnVideos ? LectureVideo.NONE : lectureVideo;
}

/** Somebody may join a call, else it is none. */
export function videoOf(choice: VideoChoice, phone: LecturePhone): Video {
  if (choice !== 'PHONE') return { lectureVideo: choice, phone: LecturePhone.NONE };
  return { lectureVideo: LectureVideo.NONE, phone: phone === LecturePhone.NONE ? LecturePhone.ENROLLED : phone };
}
