/*
 * Plays states of an event through the form of the map card, then switches the map on. The two
 * cases need different values of `orgId`, because the card remembers earlier states by it for as
 * long as the module lives.
 */
import { RecordForm } from '@core/forms/record-form';
import { MapAvailability } from '@repositories/organization/organization-model';
import { mapCard } from './feature.cards';

const { ADMIN, DISABLED } = MapAvailability;

it.each([
  ['everybody', 'new', [DISABLED], 'ENABLED'],
  ['those who saw it before', 'known', [ADMIN, DISABLED], 'ADMIN'],
])('a map that is switched on is for %s', (_, orgId, states, availability) => {
  const [first, ...later] = states.map((it) => ({ orgId, mapConfig: { availability: it, mapTabSource: '' } }) as never);
  const form = new RecordForm(mapCard.fields, first!);
  for (const state of later) form.follow(state);
  form.group.patchValue({ isEnabled: true });
  expect(form.changes()).toEqual({ mapConfig: { availability } });
});
