/*
 * Handles the calls for rooms and passes a room's update or removal on to the sessions in it.
 */
import { roomApi } from '../../../src/repositories/room/room.api';
import { onEntity, recordsIn } from '../../records/entities';
import { changed } from '../../records/present';
import { followChange } from '../seats/enrolling';

onEntity(roomApi, ({ room }) => room, {
  updated: (caller, orgId, roomId) => {
    for (const it of recordsIn(caller.world.session, orgId)) if (it.orgRoomId === roomId) followChange(caller, it, it);
  },
  removed: (caller, orgId, roomId) => {
    for (const it of recordsIn(caller.world.session, orgId))
      if (it.orgRoomId === roomId) {
        // The session outlives its room. It is saved without one before `followChange` gets both
        // the old and the new state.
        const roomless = changed(it, { orgRoomId: null });
        caller.backend.save('session', roomless);
        followChange(caller, it, roomless);
      }
  },
});
