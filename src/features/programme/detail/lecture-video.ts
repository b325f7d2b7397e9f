import { Locale } from '@core/locale/locale.api';
import type { TimedPeriod } from '@core/time/period.api';
import type { Grace, ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { EventState } from '@repositories/event/event-readers';
import { LectureVideo, VodTime } from '@repositories/lecture/read-lecture';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import type { EmbeddedVideo, Video } from '@repositories/media/video';

/** Sessions often overrun, and their viewers arrive early. */
const grace: Grace = { graceBefore: 5 * MINUTE, graceAfter: 15 * MINUTE };

const isAvailable: Readonly<Record<VodTime, (period: TimedPeriod, now: ReferenceDate) => boolean>> = {
  [VodTime.ALWAYS]: () => true,
  [VodTime.START]: ({ start }, now) => now.isAfterStartGrace(start, grace.graceBefore),
  [VodTime.DURING]: ({ start, end }, now) => now.isBetweenGrace(start, end, grace),
};

/** The video that a session's page shows now: the stream of its room, or its own. */
export function lectureVideo(lecture: LectureModel, stream: EmbeddedVideo | undefined, now: ReferenceDate): EmbeddedVideo | undefined {
  const { lectureVideo: kind, eventState, period, player, video } = lecture;
  switch (kind) {
    case LectureVideo.NONE:
      return undefined;
    case LectureVideo.ROOM_STREAM:
      return eventState !== EventState.CANCELED && isAvailable[VodTime.DURING](period, now) ? stream : undefined;
    case LectureVideo.LECTURE_VOD:
      return player.vodTime && isAvailable[player.vodTime](period, now) ? video : undefined;
  }
}

export interface TranslatedVideo {
  /** The languages in which the video exists. */
  readonly available: readonly Locale[];
  /** The language in which it plays: the chosen one, if it exists. */
  readonly selected: Locale;
  readonly video: Video;
}

export function translatedVideo(video: EmbeddedVideo, chosen: Locale): TranslatedVideo {
  const available = Locale.values.filter((locale) => video.urlSource.getText(locale));
  // Without the chosen language, it plays as the backend has translated it for the reader.
  const translated = available.find((locale) => video.urlSource.getText(locale) === video.url);
  const selected = available.includes(chosen) ? chosen : (translated ?? available[0] ?? chosen);
  return { available, selected, video: { ...video, url: video.urlSource.getText(selected) || video.url } };
}
