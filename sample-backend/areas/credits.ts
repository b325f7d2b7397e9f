/*
 * Serves a participant's own credit and the credit settings of an event. Members read the
 * settings, organisers change them.
 */
import { creditApi, creditConfigApi } from '../../src/repositories/credit/credit.api';
import { creditOf } from '../credits';
import { changed, rightsOf } from '../entities';
import { personId } from '../people';
import { on, refuse } from '../protocol';

on(creditApi.read, ['LOGIN'], ({ orgId }, { account, world }) => {
  const person = world.person.get(personId(orgId, account.id));
  // Whoever has no person record in this event is refused, not shown an empty credit.
  return person ? { credit: creditOf(world, person) } : refuse('FORBIDDEN');
});

on(creditConfigApi.read, ['LOGIN'], ({ orgId }, caller) => {
  if (!rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  return { config: caller.world.creditConfig.get(orgId) ?? { mtime: 0 } };
});

on(creditConfigApi.update, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  if (!rightsOf(caller, orgId).isOrganiser) return refuse('FORBIDDEN');
  const { world, backend } = caller;
  // The first update creates the record; until then, reading gives a bare mtime of 0.
  const config = changed(world.creditConfig.get(orgId) ?? { id: orgId, mtime: 0 }, fields);
  world.creditConfig.set(orgId, config);
  backend.channels.tellAll({ type: 'CREDIT_CHANGE', data: { orgId } });
  return { config };
});
