/*
 * Answers requests for the livestreams of an event. Whoever may enter the event can read or list
 * them without their name and source; only organisers get the whole record, with the key for
 * sending.
 */
import { livestreamApi } from '../../../src/repositories/livestream/livestream.api';
import { readEach, recordIn, recordsIn } from '../../records/entities';
import { on, refuse } from '../../server/protocol';
import { checkOrganiser, mayEnter } from '../events/event-access';
import type { livestreams } from './livestreams.data';

/** The key lets everybody who has it send pictures. */
function withoutSource({ name: _, stream: __, ...shown }: (typeof livestreams)[number]) {
  return shown;
}

on(livestreamApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId, livestreamIdList }, caller) => ({
  livestreamById: readEach(livestreamIdList, (id) => {
    // Thrown, because the callback has to give a record. The list below can return its refusal as
    // the answer.
    if (!mayEnter(caller, orgId)) throw refuse('FORBIDDEN');
    return withoutSource(recordIn(caller.world.livestream, orgId, id));
  }),
}));

on(livestreamApi.readSource, ['LOGIN'], ({ orgId, livestreamIdList }, caller) => ({
  livestreamById: readEach(livestreamIdList, (id) => {
    // Must come before the lookup, as the record is returned with its key.
    checkOrganiser(caller, orgId);
    return recordIn(caller.world.livestream, orgId, id);
  }),
}));

on(livestreamApi.list, ['LOGIN', 'ORG_ANON'], ({ orgId }, caller) => {
  if (!mayEnter(caller, orgId)) return refuse('FORBIDDEN');
  return { livestreams: recordsIn(caller.world.livestream, orgId).map(withoutSource) };
});
