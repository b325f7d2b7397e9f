import { renderMarkdown } from '../../records/markdown';
import { recordIn, recordsIn } from '../../records/entities';
import { only, present } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';
import { mayEnter, rightsOf } from '../../records/event-access';
import { mayEdit, mayReadPages } from '../exhibitors/exhibitor-access';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import type { Product } from './products.data';

const sourceFields = ['audit'];

/** The exhibitors that show it, as far as they still exist. */
function exhibitorsOf({ world }: Caller, { vendors }: Product): readonly Exhibitor[] {
  return (vendors ?? []).flatMap((id) => world.exhibitor.get(id) ?? []);
}

/** The exhibitors of the product whose admin the caller is; all of them for organisers. */
export function ownExhibitors(caller: Caller, product: Product): readonly Exhibitor[] {
  return exhibitorsOf(caller, product).filter((it) => mayEdit(caller, it));
}

export function mayEditProduct(caller: Caller, product: Product): boolean {
  return rightsOf(caller, product.orgId).isOrganiser || ownExhibitors(caller, product).length > 0;
}

/** Everybody sees what is published, unless all its exhibitors are still hidden. */
function maySeeProduct(caller: Caller, product: Product): boolean {
  const exhibitors = exhibitorsOf(caller, product);
  const isPublic = product.isPublished && (!exhibitors.length || exhibitors.some((it) => it.isPublished));
  return (isPublic && mayEnter(caller, product.orgId)) || mayEditProduct(caller, product);
}

/** For callers who may look around in the event. */
export function visibleProducts(caller: Caller, orgId: string): readonly Product[] {
  return recordsIn(caller.world.product, orgId).filter((it) => maySeeProduct(caller, it));
}

export function visibleProduct(caller: Caller, orgId: string, catalogId: string, productId: string): Product {
  if (!mayReadPages(caller, orgId)) throw refuse('FORBIDDEN');
  const product = recordIn(caller.world.product, orgId, productId);
  if (product.catalogId !== catalogId) throw refuse('NOT_FOUND');
  if (!maySeeProduct(caller, product)) throw refuse('FORBIDDEN');
  return product;
}

/** With `source`, in all languages, for those who may edit it. */
export function showProduct(caller: Caller, product: Product, source: boolean): Product {
  const shown = present(source ? product : only(product, (field) => !sourceFields.includes(field)), caller, source);
  const { name, subtitle, photo, marks } = shown;
  const isComplete = !!(name && subtitle && shown.description && photo && marks?.length);
  return { ...shown, isComplete, description: renderMarkdown(shown.description) };
}
