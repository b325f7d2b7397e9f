import { SECOND } from '../../../src/core/time/time-units';
import type { PhoneJson } from '../../../src/repositories/phone/phone.api';
import { texts } from '../../world/words';
import { stageVideo } from '../programme/rooms.data';

/** A video call. It stays after its end, so that everybody can read how it has ended. */
export interface PhoneCall extends Pick<PhoneJson, 'phoneType' | 'url' | 'isEmergency'> {
  readonly id: string;
  readonly chatId: string;
  /** The meeting or session that it belongs to. */
  readonly eventId?: string;
  readonly creatorId: string;
  readonly ctime: number;
  readonly mtime: number;
  /** Its name on the meeting server. Calls in somebody's own video room share one. */
  readonly room: string;
  /** In whose own video room it takes place. */
  readonly ownerId?: string;
  /** The accounts for which it still rings, until the time in `ringsUntil`. */
  readonly called: readonly string[];
  readonly ringsUntil: number;
  /** Nobody has answered yet; it ends if nobody does, unless it is that of a meeting. Rooms that are open to many wait for nobody. */
  readonly isWaiting: boolean;
  /** The accounts in it, each with the time when it was last heard of. */
  readonly members: Readonly<Record<string, number>>;
  readonly end?: 'HANGUP' | 'DECLINED';
  /** The film that plays. */
  readonly filmId?: string;
}

/** The call that runs in a chat. */
export function callIn({ phone }: { readonly phone: ReadonlyMap<string, PhoneCall> }, chatId: string): PhoneCall | undefined {
  return [...phone.values()].find((it) => it.chatId === chatId && !it.end);
}

/** Tests change them. */
export interface CallSettings {
  readonly id: string;
  /** In milliseconds. */
  readonly ringingTime: number;
  /**
   * After so many milliseconds without a word, somebody has left. Clients report every 20 seconds that their user is in a call; browsers
   * slow that down to a minute in hidden tabs.
   */
  readonly longestSilence: number;
  /** New calls are emergencies. */
  readonly isEmergency: boolean;
}

export const callSettings: CallSettings = { id: 'calls', ringingTime: 45 * SECOND, longestSilence: 90 * SECOND, isEmergency: false };

/** By event, the videos that people in a call can watch together. */
export const films: Readonly<Record<string, readonly object[]>> = {
  expo: [
    {
      uniqueId: 'nightShift',
      nameSource: texts('Night shift', 'Nachtschicht'),
      genreSource: texts('Short film', 'Kurzfilm'),
      video: { kind: 'EMBED', url: '/sample/media/talk.mp4' },
    },
    {
      uniqueId: 'mainStage',
      nameSource: texts('Opening on the Main Stage', 'Eröffnung auf der Hauptbühne'),
      genreSource: texts('Recording', 'Aufzeichnung'),
      video: stageVideo,
    },
  ],
};
