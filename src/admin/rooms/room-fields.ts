/*
 * Describes the form of a room: for each field how its value is read from the room and what is
 * sent when it changes. The same fields serve new and existing rooms, as newRoom gives an empty
 * draft of the same shape. roomCreation then fills up what the form left out, because creating
 * needs a full set of fields while an update takes only some.
 */
import { isPlayerAddress, isWebAddress } from '@core/links/web-address';
import { TranslatedText } from '@core/locale/translated-text.api';
import { videoJson } from '@repositories/media/video-json';
import type { RoomFields } from '@repositories/room/room.api';
import { type CardFields, numberField, ownField, textField, translatedField } from '../card/settings-card';
import type { RoomSource } from './rooms.table';

type Draft = Pick<RoomSource, 'nameSource' | 'pubNameSource' | 'capacity' | 'mapUrl' | 'video' | 'orgLivestreamId'>;

export const newRoom: Draft = {
  ...{ nameSource: TranslatedText.makeEmpty(), pubNameSource: TranslatedText.makeEmpty() },
  ...{ capacity: undefined, mapUrl: undefined, video: undefined, orgLivestreamId: undefined },
};

/** What creates a room: also what its form does not show. */
export function roomCreation(fields: Partial<RoomFields>): Required<RoomFields> {
  // The entered fields come last so that they win over the defaults. A form that gives only a name
  // and a capacity of 80 still sends null for the map, the video and the colour.
  return { name: {}, pubName: {}, color: null, capacity: null, mapUrl: null, geoPt: null, video: null, ...fields };
}

/** What organisers enter about a room. */
export function roomFields({ capacity: stored, video }: Draft): CardFields<Draft, Partial<RoomFields>> {
  // The stored capacity decides what may be entered: a room with 0 gets a minimum of 0 and the
  // hint, while a room with 80 or none gets a minimum of 1.
  return {
    name: translatedField({
      label: $localize`:@@org_admin.rooms.name:Name`,
      required: true,
      maxlength: 250,
      read: ({ nameSource }) => nameSource,
      send: (name) => ({ name }),
    }),
    pubName: translatedField({
      label: $localize`:@@org_admin.rooms.public_name:Public name`,
      read: ({ pubNameSource }) => pubNameSource,
      send: (pubName) => ({ pubName }),
    }),
    capacity: numberField({
      label: $localize`:@@org_admin.rooms.capacity:Capacity`,
      hint: stored === 0 ? $localize`:@@org_admin.rooms.by_invitation:0: by invitation only` : undefined,
      min: stored === 0 ? 0 : 1,
      // A plain “or” would turn a stored 0 into an empty field.
      read: ({ capacity }) => capacity ?? null,
      send: (capacity) => ({ capacity }),
    }),
    mapUrl: textField({
      label: $localize`:@@org_admin.rooms.map_url:Map URL`,
      maxlength: 128,
      validators: [isWebAddress],
      read: ({ mapUrl }) => mapUrl ?? '',
      // A cleared field sends null, not an empty text.
      send: (mapUrl) => ({ mapUrl: mapUrl || null }),
    }),
    video: translatedField({
      label: $localize`:@@org_admin.rooms.live_stream:Live stream URL`,
      validators: [isPlayerAddress],
      read: ({ video }) => video?.urlSource ?? TranslatedText.makeEmpty(),
      // The form edits only the address, so the size is taken from the stored video and sent
      // along.
      send: (urlSource) => ({ video: videoJson(urlSource, video?.size) }),
    }),
    /** Shows how to stream into the room, and changes nothing. */
    encoder: ownField({
      label: '',
      read: ({ orgLivestreamId }) => orgLivestreamId,
      send: () => ({}),
      // A room without a livestream has nothing to show here, and neither has a new one.
      isShown: (_, { orgLivestreamId }) => !!orgLivestreamId,
    }),
  };
}
