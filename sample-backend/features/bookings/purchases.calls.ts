/*
 * Answers the calls by which organisers list, read, change and decide on the purchases of their
 * event. Every handler checks that the caller is an organiser before it reads a purchase, either
 * itself or through `find`, on which `undecided` builds. Changes go through `save`, which stores a
 * new record in place of the old one. A decision reaches further: it also sends a mail and, for an
 * accepted company, creates the exhibitor.
 */
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import { type PurchaseJson, type PurchaseReferenceJson, PurchaseType } from '../../../src/repositories/purchase/purchase';
import { purchaseApi, type PurchaseReply } from '../../../src/repositories/purchase/purchase.api';
import { pageOf, recordIn, recordsIn } from '../../records/entities';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { emailTo } from '../emails/event-email';
import { checkOrganiser } from '../../records/event-access';
import { showExhibitor } from '../exhibitors/exhibitor-access';
import { type Exhibitor, mediaOf, quotaOf } from '../exhibitors/exhibitors.data';
import { emailOf, type Purchase } from './purchases.data';

type PartnerPurchase = Extract<PurchaseJson, { readonly purchaseType: 'CREATE_VENDOR' }>;

/**
 * Picks the two parts that belong in a reply and leaves out the record's own fields, such as its
 * id.
 */
function show({ purchase, invoice }: Purchase): PurchaseReply {
  return { purchase, invoice };
}

function find(caller: Caller, { orgId, purchaseOrderId, purchaseId }: PurchaseReferenceJson): Purchase {
  checkOrganiser(caller, orgId);
  const found = recordIn(caller.world.purchase, orgId, purchaseId);
  // A purchase under another order counts as not found. The refusal is thrown here, because a
  // helper that returned it would hand it on as if it were a purchase.
  if (found.purchase.purchaseOrderId !== purchaseOrderId) throw refuse('NOT_FOUND');
  return found;
}

function save(caller: Caller, found: Purchase, changes: PartnerPurchase['zygote']): Purchase {
  // The cast relies on the caller having checked the kind, so `found` should come from
  // `undecided`.
  const purchase = found.purchase as PartnerPurchase;
  // The changes are laid over the `zygote`, so fields that they do not name are kept. `found`
  // itself stays as it was, and only the returned record has the new state.
  const saved = { ...found, purchase: { ...purchase, mtime: clock.now(), zygote: { ...purchase.zygote, ...changes } } };
  caller.world.purchase.set(saved.id, saved);
  return saved;
}

/** The request of a company on which nobody has decided yet. */
function undecided(caller: Caller, reference: PurchaseReferenceJson) {
  const found = find(caller, reference);
  const { purchase } = found;
  if (purchase.purchaseType !== 'CREATE_VENDOR') throw refuse('BAD_REQUEST');
  // A request without a state is still open. The result is returned and not refused here, because
  // the two callers answer differently: FORBIDDEN to a change, CONFLICT to a second decision.
  const isDecided = (purchase.zygote.state ?? 'REQUESTED') !== 'REQUESTED';
  return { found, purchase, isDecided };
}

on(purchaseApi.list, ['LOGIN'], ({ orgId, purchaseType, ...request }, caller) => {
  checkOrganiser(caller, orgId);
  // An unknown kind is refused, where the filter below would just give an empty list.
  if (!PurchaseType.getValueOrUndefined(purchaseType)) return refuse('BAD_REQUEST');
  const ofType = recordsIn(caller.world.purchase, orgId).filter(({ purchase }) => purchase.purchaseType === purchaseType);
  // Pages are cut after filtering, so that purchases of other kinds do not use up the limit.
  const { page, rest } = pageOf(ofType, request);
  return { purchases: page.map(show), ...rest };
});

on(purchaseApi.read, ['LOGIN'], (reference, caller) => show(find(caller, reference)));

on(purchaseApi.updateCreateVendor, ['LOGIN'], ({ orgId, purchaseOrderId, purchaseId, ...changes }, caller) => {
  // The three ids only identify the purchase. They are split off from the request so that they do
  // not end up in the `zygote` with the changes.
  const { found, isDecided } = undecided(caller, { orgId, purchaseOrderId, purchaseId });
  if (isDecided) return refuse('FORBIDDEN');
  return show(save(caller, found, changes as PartnerPurchase['zygote']));
});

on(purchaseApi.decide, ['LOGIN'], ({ isAccepted, ...reference }, caller) => {
  const { found, purchase, isDecided } = undecided(caller, reference);
  if (isDecided) return refuse('CONFLICT');
  const saved = save(caller, found, { state: isAccepted ? 'ACCEPTED' : 'REJECTED' });
  const { backend, world } = caller;
  const kind = isAccepted ? CustomEmail.PURCHASE_CREATE_VENDOR_ACCEPT : CustomEmail.PURCHASE_CREATE_VENDOR_REJECT;
  // Both outcomes are told to the buyer. A rejection goes straight to the outbox, while an
  // acceptance is sent by `sendLink`, together with the target for editing the new exhibitor.
  const mail = emailTo(backend, purchase.orgId, kind, emailOf(world, purchase), { company: purchase.zygote.name });
  if (!isAccepted) {
    backend.outbox.push(mail);
    return show(saved);
  }
  // `purchase` is from before the decision was saved. That makes no difference, as `exhibitorOf`
  // does not read the state.
  const exhibitor = exhibitorOf(caller, purchase);
  backend.save('exhibitor', exhibitor);
  const { orgId, vendorId } = exhibitor;
  backend.sendLink(mail, { actionType: 'VENDOR', orgId, vendorId, actionTarget: 'EDIT' });
  return { ...show(saved), vendor: showExhibitor(caller, exhibitor, 'source') };
});

/** The buyer is its first admin. The organisers publish it. */
function exhibitorOf({ world }: Caller, { orgId, vendorId, accountId, zygote }: PartnerPurchase): Exhibitor {
  const { name, description, exhibitor, sponsor, businessAreas, photo, backgroundImage, customData, billingAddress } = zygote;
  const { website, email, phone, facebook, linkedin, twitter, xing, instagram, youtube } = zygote;
  // Whatever is not 'premium' counts as standard, a missing value included. The level sets the
  // media limits, but a sponsor gets the 'partner' quota at either level: a standard company with
  // sponsor 'silver' has standard media and the quota of a partner.
  const level = exhibitor === 'premium' ? 'premium' : 'standard';
  const { gallery, portfolio } = mediaOf[level];
  // Renamed because `gallery` and `portfolio` already stand for the limits of the level. The
  // exhibitor takes its limits from there and just the items from the request, or none if nothing
  // was sent.
  const { gallery: sent, portfolio: documents } = zygote;
  return {
    ...{ id: vendorId, orgId, vendorId, mtime: clock.now(), admins: [accountId], isPublished: false },
    ...{ nameSource: name ?? {}, adminNameSource: name, descriptionSource: description, photo, backgroundImage, customData },
    ...{ vendor: exhibitor, sponsor, subjects: businessAreas },
    quota: quotaOf(sponsor ? 'partner' : level, recordsIn(world.catalog, orgId)),
    ...{ gallery: { config: gallery, items: sent?.items ?? [] }, portfolio: { config: portfolio, items: documents?.items ?? [] } },
    ...{ website, email, phone, facebook, linkedin, twitter, xing, instagram, youtube },
    ...{ address: billingAddress?.street, zipCode: billingAddress?.zipCode, country: billingAddress?.country },
    citySource: billingAddress?.city ? { EN_US: billingAddress.city } : {},
  };
}
