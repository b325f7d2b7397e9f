import { roomApi } from '../../../src/repositories/room/room.api';
import { onEntity, recordsIn } from '../../records/entities';
import { changed } from '../../records/present';

onEntity(roomApi, ({ room }) => room, {
  removed: ({ backend, world }, orgId, roomId) => {
    for (const it of recordsIn(world.session, orgId))
      if (it.orgRoomId === roomId) backend.save('session', changed(it, { orgRoomId: null }));
  },
});
