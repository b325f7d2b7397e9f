import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { type EntityRecord, newId } from '../../records/entities';
import type { Caller } from '../../server/protocol';
import { clock } from '../../server/clock';
import { catalogNames } from '../marks/marks.data';

/** Organisers cannot make catalogues, so an event gets its first one when they switch on its products. */
export function withCatalog({ world }: Caller, event: EntityRecord<OrganizationJson>): EntityRecord<OrganizationJson> {
  const { id: orgId, products } = event;
  if (!products?.isEnabled || products.catalogs?.length) return event;
  const catalog = { catalogId: newId(), nameSource: catalogNames.innovations };
  const { catalogId: id } = catalog;
  world.catalog.set(id, { ...catalog, id, orgId, mtime: clock.now(), nodes: [], markLabelsSource: {} });
  return { ...event, products: { ...products, catalogs: [catalog] } };
}
