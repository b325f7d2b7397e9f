/*
 * Gives an event its first catalogue at the moment when its products are switched on. It stores
 * the catalogue, raises the quota of all exhibitors of the event to what the standard package
 * includes for it, and returns a changed copy of the event. It doesn't save the event itself, so
 * the caller has to store what it returns; otherwise the catalogue and the quotas are there
 * without an event that lists them.
 */
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { type EntityRecord, newId, recordsIn } from '../../records/entities';
import type { Caller } from '../../server/protocol';
import { clock } from '../../server/clock';
import { quotaOf } from '../exhibitors/exhibitors.data';
import { catalogNames } from '../marks/marks.data';

/**
 * Organisers cannot make catalogues, so an event gets its first one when they switch on its products. Its exhibitors may then show some.
 */
export function withCatalog({ backend, world }: Caller, event: EntityRecord<OrganizationJson>): EntityRecord<OrganizationJson> {
  // The event's own id is the orgId of the catalogue and of the exhibitors, so the event must have
  // its final id before this is called.
  const { id: orgId, products } = event;
  // Makes the call repeatable: an event without products, or with a catalogue, comes back as the
  // same object, and nothing is stored. An empty list of catalogues counts like a missing one,
  // since its length is 0.
  if (!products?.isEnabled || products.catalogs?.length) return event;
  // This small object is what the event lists and what the quota is made for. The stored catalogue
  // below repeats its two fields, so all three agree on the id.
  const catalog = { catalogId: newId(), nameSource: catalogNames.innovations };
  // The same value is the key in the world and the catalogId that products and quotas refer to.
  const { catalogId: id } = catalog;
  // Goes straight into the world, with no nodes and no labels yet. It has to carry the orgId, by
  // which the records of an event are found.
  world.catalog.set(id, { ...catalog, id, orgId, mtime: clock.now(), nodes: [], markLabelsSource: {} });
  // The quota is worked out once, for this one catalogue, and then shared by all exhibitors. The
  // exclamation mark relies on the package 'standard' being known; under another name the
  // destructuring would throw after the catalogue is already stored.
  const { products: included, markLimits } = quotaOf('standard', [catalog])!;
  // Replaces the products and the limits for marks in each quota and keeps its other parts. An
  // exhibitor without a quota gets one with these two alone, as spreading undefined adds nothing.
  // Without this step exhibitors could make no products: their limit for a catalogue that isn't in
  // the quota is 0.
  for (const exhibitor of recordsIn(world.exhibitor, orgId))
    backend.save('exhibitor', { ...exhibitor, quota: { ...exhibitor.quota, products: included, markLimits } });
  // Keeps the other settings of the products, such as isEnabled, and changes neither the event
  // that was passed in nor its products.
  return { ...event, products: { ...products, catalogs: [catalog] } };
}
