/*
 * Answers the calls for the products of an event: reading and listing them, and creating, changing
 * and removing them. Reading goes through the functions for what a caller may see, and writing
 * adds the check of what a caller may edit, so that a hidden product is refused in the same way by
 * both. Organisers may change everything; the admins of an exhibitor are held to their own
 * exhibitors, to the marks these have and to the number in their quota. A change is checked
 * completely before it is saved, and the saved product goes back in all languages.
 */
import { productApi, type ProductFields } from '../../../src/repositories/product/product.api';
import { newId, pageOf, readEach, recordIn } from '../../records/entities';
import { isBy } from '../../records/field-uses';
import { changedItems, convertVideos, withPictures } from '../../records/media';
import { changed } from '../../records/present';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { checkOrganiser, rightsOf } from '../../records/event-access';
import { mayEdit, mayReadPages, showExhibitor } from '../exhibitors/exhibitor-access';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { mayEditProduct, ownExhibitors, showProduct, visibleProduct, visibleProducts } from './product-access';
import { productFields } from './product-fields';
import { emptyMedia, type Product } from './products.data';

/**
 * The way to a product for the calls that change or remove it. It throws instead of returning a
 * refusal, so callers can use the result without a check.
 */
function editable(caller: Caller, orgId: string, catalogId: string, productId: string): Product {
  // Seeing comes first: an unknown product, or one from another catalogue than the request names,
  // is refused here, before the question who may edit it.
  const product = visibleProduct(caller, orgId, catalogId, productId);
  // Needed on its own, since a published product is visible to everybody in the event. Being an
  // admin of one of its exhibitors is enough to pass.
  if (!mayEditProduct(caller, product)) throw refuse('FORBIDDEN');
  return product;
}

// Asks for the products without their source, also for those who could edit them. The fields that
// are for editors, such as audit, are left out that way.
on(productApi.read, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId, catalogId, productIdList }, caller) => ({
  productById: readEach(productIdList, (id) => showProduct(caller, visibleProduct(caller, orgId, catalogId, id), false)),
}));

/** Those who may not edit a product get what everybody gets. */
on(productApi.readSource, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId, catalogId, productIdList }, caller) => ({
  productById: readEach(productIdList, (id) => {
    // Decided for each product by itself. One request can thus get some products in all languages
    // and others as everybody sees them.
    const product = visibleProduct(caller, orgId, catalogId, id);
    // The right to edit is passed on as the choice of the form, and isn't a reason to refuse.
    // Nobody gets FORBIDDEN here for a product that they may see.
    return showProduct(caller, product, mayEditProduct(caller, product));
  }),
}));

/**
 * Shared by the two lists, which differ only in the condition that they pass in.
 */
function list(caller: Caller, orgId: string, request: Parameters<typeof pageOf>[1], isWanted: (product: Product) => boolean) {
  // Returns the refusal for the whole list. It can't be left to the single products, because an
  // empty list would look like an event that has none.
  if (!mayReadPages(caller, orgId)) return refuse('FORBIDDEN');
  // What the caller may not see is dropped first, then what isn't asked for, and the pages are cut
  // from the rest. In another order a page could come out shorter than its limit, and its gaps
  // would give away that something is hidden.
  const { page, rest } = pageOf(visibleProducts(caller, orgId).filter(isWanted), request);
  // The products are shown without their source here, even to organisers. To edit one, the client
  // has to ask for it with readSource.
  return { ...rest, products: page.map((it) => showProduct(caller, it, false)) };
}

// The two ids are taken out of the request, so what is left is the part that the paging needs.
on(productApi.catalogList, ['LOGIN', 'ORG_ANON'], ({ orgId, catalogId, ...request }, caller) =>
  list(caller, orgId, request, (it) => it.catalogId === catalogId),
);

// Lists over all catalogues of the event. An exhibitor's products include those where it is only a
// partner: product0 has exhibitor0 and exhibitor12 and is in the lists of both.
on(productApi.vendorList, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId, vendorId, ...request }, caller) =>
  list(caller, orgId, request, (it) => !!it.vendors?.includes(vendorId)),
);

/**
 * Checks no rights and no limits; both callers have done that before. The exhibitor is the one
 * that the product is made for, and it is missing when an organiser makes it.
 */
function create(caller: Caller, orgId: string, catalogId: string, exhibitor?: Exhibitor) {
  // Called for its refusal alone, as the result isn't used. Without it a product could be stored
  // under a catalogue that the event doesn't have.
  recordIn(caller.world.catalog, orgId, catalogId);
  // Taken once, so that the id, the productId and the key in the world are the same, and the times
  // of creation, change and editing are equal to the millisecond.
  const [id, now] = [newId(), clock.now()];
  // Starts as a draft with empty texts, so that nobody but its editors sees it until it is
  // published. With an exhibitor, that one is the first vendor and the creator, which lets its
  // admins edit the product. Without one the list of vendors is empty, and only organisers can
  // edit it until they add some. The size of the gallery is fixed here, from the exhibitor's quota
  // at this moment.
  const product: Product = {
    ...{ id, orgId, catalogId, productId: id, mtime: now, ctime: now, editMtime: now },
    ...{ isPublished: false, isNew: false, nameSource: {}, subtitleSource: {}, descriptionSource: {} },
    ...{ marks: [], subMarks: [], staff: [], vendors: exhibitor ? [exhibitor.id] : [], creator: exhibitor?.id },
    ...emptyMedia(catalogId, exhibitor),
    audit: { creator: caller.account.id, ctime: now },
  };
  // Saved before it is shown, so the reply describes a product that the next call finds.
  caller.backend.save('product', product);
  // Shows the source without asking for the right, since whoever may create a product here may
  // also edit it.
  return { product: showProduct(caller, product, true) };
}

// Organisers create without an exhibitor, so no quota counts the product, and its gallery gets the
// largest size.
on(productApi.create, ['LOGIN'], ({ orgId, catalogId }, caller) => {
  // Without this, anybody who is signed in could get past the limit of the exhibitors by leaving
  // the exhibitor out.
  checkOrganiser(caller, orgId);
  // No exhibitor is passed on; vendors can be added afterwards by an update.
  return create(caller, orgId, catalogId);
});

// The same for an exhibitor's admin, with the number of products limited by the quota. It can also
// be called by an organiser who creates one in the name of an exhibitor, and the limit holds for
// them too.
on(productApi.vendorCreate, ['LOGIN', 'ORG_EDIT'], ({ orgId, catalogId, vendorId }, caller) => {
  // Refuses an exhibitor of another event, so the right below is asked about a record that belongs
  // here.
  const exhibitor = recordIn(caller.world.exhibitor, orgId, vendorId);
  // Comes before the counting, so that a stranger learns nothing about how many products the
  // exhibitor still may add.
  if (!mayEdit(caller, exhibitor)) return refuse('FORBIDDEN');
  // Each catalogue has its own entry in the quota, as an exhibitor may show more in one than in
  // another.
  const perk = exhibitor.quota?.products?.find((it) => it.catalogId === catalogId);
  // Counts what the exhibitor shows in this catalogue, whoever made it: drafts, which its admins
  // can see, and the products where it is a partner. Removing a product, or leaving the list of
  // its vendors, makes room again.
  const held = visibleProducts(caller, orgId).filter((it) => it.catalogId === catalogId && it.vendors?.includes(vendorId));
  // With a maxCount of 3, two held products allow a third, and three refuse a fourth. A catalogue
  // that isn't in the quota counts as 0, and since 0 >= 0 holds, even the first product is
  // refused.
  if (held.length >= (perk?.maxCount ?? 0)) return refuse('LIMIT');
  // The exhibitor goes along in the reply, so the client can show the product and the exhibitor
  // after one call.
  return { ...create(caller, orgId, catalogId, exhibitor), vendor: showExhibitor(caller, exhibitor, 'source') };
});

/**
 * Refuses what an exhibitor's admin may not do: products have only marks that their exhibitors have, or that they had before. Of the
 * exhibitors, they can take away their own.
 */
function checkAdmin(caller: Caller, product: Product, { vendors, ...fields }: ProductFields): void {
  // None of the rules below hold for organisers. For them, the update still checks that the
  // vendors belong to the event.
  if (rightsOf(caller, product.orgId).isOrganiser) return;
  // Taken from the product as it is stored, not from the vendors in the request. Otherwise admins
  // could add their own exhibitor and gain rights from it in the same call.
  const own = ownExhibitors(caller, product);
  // The exhibitors before the change, as the measure for what is added and what is taken away.
  const held = product.vendors ?? [];
  // An id that the caller has no right to. Exhibitors that no longer exist aren't among the own
  // ones either, so an admin can't take their ids out.
  const isOthers = (id: string) => !own.some((it) => it.id === id);
  // Take a product of the exhibitors A and B and an admin of A. Sending [B] is allowed, as it
  // takes away only A. Sending [A] is refused, since B belongs to others, and [A, B, C] is refused
  // because C is added, even if the admin has C as well. The same ids in another order change
  // nothing here. If vendors aren't sent at all, the result is undefined and nothing is refused.
  const changesOthers = vendors && (vendors.some((id) => !held.includes(id)) || held.some((id) => !vendors.includes(id) && isOthers(id)));
  // Vendors were taken out of the fields, because the table gives them to organisers and the line
  // above handles the one exception. Of the other fields, a single one that isn't open to admins
  // refuses the whole update, so nothing is saved in part.
  if (changesOthers || !Object.keys(fields).every((field) => isBy(productFields, field, 'ADMINS'))) throw refuse('FORBIDDEN');
  // The marks that the product had are allowed as well. Without them an admin couldn't save a
  // product to which an organiser gave a mark that the exhibitor lacks. With [x] on the product
  // and [y, z] on the exhibitor, any choice of x, y and z passes.
  const allowed = [...(product.marks ?? []), ...own.flatMap(({ marks }) => marks ?? [])];
  // Looks at the marks alone and only if they are sent; removing marks is possible at any time, as
  // an empty list has none that isn't allowed. The reason is LIMIT, to tell it from a missing
  // right.
  if (fields.marks?.some((it) => !allowed.includes(it))) throw refuse('LIMIT');
}

// The steps up to the vendors only check and throw, and the product is saved after them. A new
// rule belongs before the save, or a refused update would leave a change behind.
on(productApi.update, ['LOGIN', 'ORG_EDIT'], ({ orgId, catalogId, productId, ...fields }, caller) => {
  // Gives the product as stored, which is the base for the checks, for the merged lists and for
  // the new record.
  const product = editable(caller, orgId, catalogId, productId);
  // Being allowed to edit the product isn't enough; this looks at which fields are sent and with
  // what values.
  checkAdmin(caller, product, fields);
  // The gallery and the portfolio are sent as lists of items, while the product stores them as an
  // object with its limits. They are set apart, so that the raw lists don't overwrite these
  // objects.
  const { gallery, portfolio, ...others } = fields;
  // Refuses an id that isn't an exhibitor of this event. The results aren't used. For admins, new
  // ids were refused before; for organisers, this is the only check of the vendors.
  others.vendors?.forEach((id) => recordIn(caller.world.exhibitor, orgId, id));
  // Read once, so that the time of editing and the one in the audit are the same.
  const now = clock.now();
  // The lists are set only if the request has them: for an absent one the condition is undefined,
  // and spreading that adds no field, so the stored gallery stays. An empty list is an object and
  // passes the condition, so it does count as a change. changedItems gets the stored media besides
  // the new items, since the limits and the items that were there are found in it. A missing
  // gallery is replaced by an empty object for that call.
  const saved = changed(product, {
    ...withPictures(caller, others, 'photo'),
    ...{ editMtime: now, audit: { modifier: caller.account.id, mtime: now } },
    ...(gallery && { gallery: { items: changedItems(caller, product.gallery ?? {}, gallery) } }),
    ...(portfolio && { portfolio: { items: changedItems(caller, product.portfolio ?? {}, portfolio) } }),
  });
  // The stored product is replaced as a whole by the new record, in one step, after everything
  // that can refuse has run.
  caller.backend.save('product', saved);
  // Gets the id and not the record, so the product has to be saved before it. A video that was
  // just added is found in what is stored.
  convertVideos(caller.backend, 'product', saved.id);
  // The caller has passed the check for editing, so the source is shown without asking again.
  return { product: showProduct(caller, saved, true) };
});

// For organisers and for the admins of any exhibitor of the product, as with an update.
on(productApi.remove, ['LOGIN', 'ORG_EDIT'], ({ orgId, catalogId, productId }, caller) => {
  // The product is looked up as an argument, so a refusal is thrown before anything is removed.
  caller.backend.remove('product', editable(caller, orgId, catalogId, productId));
  return {};
});
