/*
 * Lists the connections of an event for its organisers. The rights are checked before anything is
 * read, and connectionId still carries the id that is left out.
 */
import { connectionApi } from '../../../src/repositories/connection/connection.api';
import { only } from '../../records/present';
import { recordsIn } from '../../records/entities';
import { on } from '../../server/protocol';
import { checkOrganiser } from '../../records/event-access';

on(connectionApi.list, ['LOGIN'], ({ orgId }, caller) => {
  checkOrganiser(caller, orgId);
  return { connections: recordsIn(caller.world.connection, orgId).map((it) => only(it, (field) => field !== 'id' && field !== 'orgId')) };
});
