/*
 * Answers the livestream calls from the records of the world. Reading and listing share one
 * projection, which leaves out the fields in `secrets`, while `readSource` first checks for an
 * organiser and then presents the whole record.
 */
import { livestreamApi } from '../../../src/repositories/livestream/livestream.api';
import { readEach, recordIn, recordsIn } from '../../records/entities';
import { only, present } from '../../records/present';
import { type Caller, on, refuse } from '../../server/protocol';
import { checkOrganiser, mayEnter } from '../../records/event-access';

/** Whoever has the key can stream into the event. */
const secrets = ['name', 'stream'];

/**
 * The entry check runs once, when the projection is made and before a record is touched. Somebody
 * without entry therefore gets FORBIDDEN for the whole call, even if the event has no livestreams.
 */
function forViewers(caller: Caller, orgId: string) {
  if (!mayEnter(caller, orgId)) throw refuse('FORBIDDEN');
  return <L extends object>(livestream: L) =>
    present(
      only(livestream, (field) => !secrets.includes(field)),
      caller,
      false,
    );
}

on(livestreamApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId, livestreamIdList }, caller) => {
  const show = forViewers(caller, orgId);
  return { livestreamById: readEach(livestreamIdList, (id) => show(recordIn(caller.world.livestream, orgId, id))) };
});

on(livestreamApi.readSource, ['LOGIN'], ({ orgId, livestreamIdList }, caller) => {
  checkOrganiser(caller, orgId);
  return {
    livestreamById: readEach(livestreamIdList, (id) => present(recordIn(caller.world.livestream, orgId, id), caller, true)),
  };
});

on(livestreamApi.list, ['LOGIN', 'ORG_ANON'], ({ orgId }, caller) => ({
  livestreams: recordsIn(caller.world.livestream, orgId).map(forViewers(caller, orgId)),
}));
