/*
 * Defines how rooms appear in the admin table: the row id, the order that can be changed, and the
 * columns with their values. Some columns start hidden, such as the ids and the public name.
 */
import type { ModelOf } from '@core/store/entity-service';
import type { RoomService } from '@repositories/room/room.service';
import type { AdminTable } from '../table/admin-table';

/** A room as organisers edit it. */
export type RoomSource = ModelOf<RoomService, 'source'>;

export const roomsTable: AdminTable<RoomSource> = {
  key: 'ROOM',
  rowId: (room) => room.getId().roomId,
  // Gives the table the stored order of a row; the room page sends changed orders back when rows
  // are moved.
  orderOf: ({ order }) => order,
  columns: [
    {
      id: 'order',
      title: $localize`:@@org_admin.rooms.order:Order`,
      width: 110,
      align: 'end',
      // The stored order and the shown number differ: value gives the former, while text counts
      // the rows. A room with order 70 in the third row has index 2 and shows 3.
      value: ({ order }) => order,
      text: (_room, index) => `${index + 1}`,
    },
    { id: 'capacity', title: $localize`:@@org_admin.rooms.capacity:Capacity`, width: 100, align: 'end', value: ({ capacity }) => capacity },
    {
      id: 'roomId',
      title: $localize`:@@org_admin.rooms.id:Room ID`,
      width: 270,
      isHidden: true,
      value: (room) => room.getId().roomId,
    },
    { id: 'extId', title: $localize`:@@org_admin.rooms.external_id:External ID`, width: 300, isHidden: true, value: ({ extId }) => extId },
    {
      id: 'name',
      title: $localize`:@@org_admin.rooms.name:Name`,
      width: 300,
      isPerLocale: true,
      isTitle: true,
      // Hands over the translated source, as the column is shown per language.
      value: ({ nameSource }) => nameSource,
    },
    {
      id: 'video',
      title: $localize`:@@org_admin.rooms.live_stream:Live stream URL`,
      width: 185,
      isPerLocale: true,
      // A room without a video gives undefined here.
      value: ({ video }) => video?.urlSource,
    },
    { id: 'mapUrl', title: $localize`:@@org_admin.rooms.map_url:Map URL`, width: 185, value: ({ mapUrl }) => mapUrl },
    {
      id: 'pubName',
      title: $localize`:@@org_admin.rooms.public_name:Public name`,
      width: 300,
      isPerLocale: true,
      isHidden: true,
      value: ({ pubNameSource }) => pubNameSource,
    },
  ],
};
