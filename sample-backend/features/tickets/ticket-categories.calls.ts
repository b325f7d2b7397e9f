/*
 * Lets organisers manage the kinds of tickets an event sells, and shows them to buyers. Both
 * `create` and `update` end in `put`, which checks the merged record before it stores it. Replies
 * with a category go through `show`, which turns exact numbers into a rough level unless the
 * source was asked for.
 */
import { ticketCategoryApi as api, type TicketCategoryJson } from '../../../src/repositories/ticket-category/ticket-category.api';
import { newId, readEach, recordIn, recordsIn } from '../../records/entities';
import { changed, only, present } from '../../records/present';
import { checkValue } from '../../records/requests';
import { type Caller, on, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';
import { checkOrganiser, findEvent, rightsOf } from '../../records/event-access';
import type { TicketCategory } from './ticket-categories.data';

/**
 * Kept out of the general copy in `show`, which adds most of them back in a form that fits the
 * reader. `ticket` is not sent at all.
 */
const ownFields = ['quantity', 'sold', 'ticket', 'category', 'isVip'];

/** Buyers do not learn how many are sold. */
function show(caller: Caller, category: TicketCategory, source: boolean): TicketCategoryJson {
  const { quantity: total, sold, isVip } = category;
  // Stays at zero if the quantity was lowered below what is already sold.
  const remaining = Math.max(0, total - sold);
  // Of 100 tickets, 10 left are `FEW` and 11 are `MANY`. Zero is tested first, since it would also
  // pass as `FEW`.
  const quantityLevel = !remaining ? 'SOLD_OUT' : remaining <= total / 10 ? 'FEW' : 'MANY';
  return {
    ...present(
      only(category, (field) => !ownFields.includes(field)),
      caller,
      source,
    ),
    quantity: { quantityLevel },
    ...(source && { quantitySource: { total, sold, remaining }, category: category.category, isVip }),
  };
}

on(api.read, ['NONE'], ({ orgId, ticketCategoryIdList, source }, caller) => ({
  ticketCategoryById: readEach(ticketCategoryIdList, (id) => {
    findEvent(caller, orgId);
    const category = recordIn(caller.world.ticketCategory, orgId, id);
    if (source) checkOrganiser(caller, orgId);
    // To others than organisers, an unpublished category looks as if it did not exist.
    if (!category.isPublished && !rightsOf(caller, orgId).isOrganiser) throw refuse('NOT_FOUND');
    return show(caller, category, source);
  }),
}));

on(api.list, ['NONE'], ({ orgId, source }, caller) => {
  findEvent(caller, orgId);
  const { isOrganiser } = rightsOf(caller, orgId);
  const shown = recordsIn(caller.world.ticketCategory, orgId).filter((it) => it.isPublished || isOrganiser);
  // Asking for the source without the right to it gives the plain form here, whereas `read`
  // refuses.
  return { ticketCategories: shown.map((it) => show(caller, it, source && isOrganiser)) };
});

on(api.create, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  const id = newId();
  // The -1 makes the first category 0; after orders 0 and 3 comes 4.
  const order = Math.max(-1, ...recordsIn(caller.world.ticketCategory, orgId).map((it) => it.order)) + 1;
  return put(caller, { id, orgId, ticketCategoryId: id, ctime: clock.now(), order, sold: 0, ticket: '' }, fields);
});

on(api.update, ['LOGIN'], ({ orgId, ticketCategoryId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  return put(caller, recordIn(caller.world.ticketCategory, orgId, ticketCategoryId), fields);
});

on(api.remove, ['LOGIN'], ({ orgId, ticketCategoryId }, caller) => {
  checkOrganiser(caller, orgId);
  caller.world.ticketCategory.delete(recordIn(caller.world.ticketCategory, orgId, ticketCategoryId).id);
  return {};
});

function put(caller: Caller, record: Partial<TicketCategory> & { readonly id: string; readonly orgId: string }, fields: object) {
  const category = changed(record, fields) as TicketCategory;
  const { quantity, price, availability } = category;
  // Tests the merged record, so an update that moves only the start is still compared with the
  // stored end. `set` comes after the checks, so a refused new category is never stored.
  if (!Number.isInteger(quantity) || quantity < 0 || price < 0 || availability.start > availability.end) throw refuse('BAD_REQUEST');
  // An event without categories passes an empty list to the check.
  if (category.category) checkValue(category.category, caller.world.event.get(record.orgId)?.categories ?? []);
  caller.world.ticketCategory.set(category.id, category);
  return { ticketCategory: show(caller, category, true) };
}
