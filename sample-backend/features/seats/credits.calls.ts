/*
 * Answers what credit a participant has left in an event, and reads and changes the event's credit
 * settings. What remains is worked out by creditOf at each reading, so a new price also counts for
 * seats that are already taken.
 */
import { creditApi, creditConfigApi } from '../../../src/repositories/credit/credit.api';
import { creditOf } from './credits';
import { checkOrganiser, mayEnter, memberId } from '../../records/event-access';
import { clock } from '../../server/clock';
import { on, refuse } from '../../server/protocol';

on(creditApi.read, ['LOGIN'], ({ orgId }, { account, world }) => {
  const person = world.person.get(memberId(orgId, account.id));
  return person ? { credit: creditOf(world, person) } : refuse('FORBIDDEN');
});

on(creditConfigApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId }, caller) => {
  if (!mayEnter(caller, orgId)) return refuse('FORBIDDEN');
  // An event without settings is no error: it answers with mtime 0 and no prices.
  return { config: caller.world.creditConfig.get(orgId) ?? { mtime: 0 } };
});

on(creditConfigApi.update, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  // Each setting is sent as a whole: prices that it no longer has are gone.
  const config = { ...caller.world.creditConfig.get(orgId), ...fields, id: orgId, mtime: clock.now() };
  // Settings absent from the request come from the stored ones, and id and mtime are set last, so
  // that the request cannot replace them.
  caller.backend.save('creditConfig', config);
  return { config };
});
