/*
 * Keeps the sample purchases of the event expo as compact tuples and expands them into full
 * records. makePurchases derives ids, order numbers and invoices from a tuple's position, and
 * times from its age in hours, so reordering the tables renumbers what they produce. Two kinds
 * come out: requests to become an exhibitor (CREATE_VENDOR) and session slots booked by exhibitors
 * (VENDOR_SESSION). The two lookups work on such records: one finds a buyer's address, the other
 * the slot behind a session.
 */
import { HOUR } from '../../../src/core/time/time-units';
import type { LectureFormJson } from '../../../src/repositories/lecture-form/lecture-form.api';
import type { Invoice, PurchaseJson } from '../../../src/repositories/purchase/purchase';
import type { VendorZygoteJson } from '../../../src/repositories/vendor/vendor-zygote';
import { recordsIn } from '../../records/entities';
import { list, pick, texts } from '../../world/words';
import type { World } from '../../world';
import { mediaOf, photo } from '../exhibitors/exhibitors.data';
import { cargoBikeSlides } from '../files/files.data';
import { fileJson } from '../../records/files';
import { memberId } from '../../records/event-access';

/**
 * The stored record around a purchase. In what makePurchases builds, id equals purchase.purchaseId
 * and orgId repeats purchase.orgId.
 */
export interface Purchase {
  readonly id: string;
  readonly orgId: string;
  readonly purchase: PurchaseJson;
  readonly invoice?: Invoice;
}

/** The address of who has bought it. Most of the sample's people are in an event, but never log in. */
export function emailOf({ account, person }: World, { orgId, accountId }: PurchaseJson): string {
  // The account's own address wins. The person is looked up by event and account together, and a
  // buyer found in neither map gives an empty string rather than an error.
  return account.get(accountId)?.email ?? person.get(memberId(orgId, accountId))?.email ?? '';
}

/** What the form of a session says of its purchase, if an exhibitor has booked it. */
export function purchaseOf({ purchase }: World, orgId: string, eventId: string): Partial<LectureFormJson> {
  // Slots without a session have a null eventId, so they match nothing here. If a session was
  // booked twice, the first match counts.
  const booked = recordsIn(purchase, orgId).find((it) => it.purchase.purchaseType === 'VENDOR_SESSION' && it.purchase.eventId === eventId);
  if (!booked) return {};
  const { purchaseOrderId, purchaseId, ctime } = booked.purchase;
  return { purchase: { orgId, purchaseOrderId, purchaseId }, purchaseTime: ctime };
}

/**
 * The zygote lacks two fields that makePurchases fills in: accountId is copied into it from the
 * first element, while vendorId is set on the purchase beside it.
 */
type Request = readonly [accountId: string, hoursAgo: number, zygote: Omit<VendorZygoteJson, 'vendorId' | 'accountId'>];

/** Companies that want to take part. Two wait for an answer, one is an exhibitor by now, and one was turned down. */
const requests: readonly Request[] = [
  [
    'ben',
    7,
    {
      name: { EN_US: 'Weserbote Kurier' },
      longName: texts('Weserbote Kurier, a cooperative', 'Weserbote Kurier eG'),
      description: texts(
        'Forty riders, sixty bikes, and a workshop that you can look into. We would like to show how a shift is planned by those who ride it.',
        'Vierzig Leute auf sechzig Rädern und eine Werkstatt, in die man hineinsehen kann. Wir möchten zeigen, wie eine Schicht von denen geplant wird, die sie fahren.',
      ),
      exhibitor: 'standard',
      businessAreas: ['services'],
      ...{ website: 'https://weserbote-kurier.test', email: 'messe@weserbote-kurier.test', phone: '+49 555 2107' },
      ...{ linkedin: 'weserbote-kurier', instagram: 'https://www.instagram.com/weserbote' },
      ...{ photo: '/sample/pictures/weserbote/company.svg', backgroundImage: '/sample/media/photos/harbour.jpg' },
      customData: [{ customId: 'power', value: 'Two sockets, and one for the bikes at night' }],
      gallery: { config: mediaOf.standard.gallery, items: [photo('bikes'), photo('depot')] },
      portfolio: {
        config: mediaOf.standard.portfolio,
        items: [{ portfolioItemType: 'DOCUMENT', preview: fileJson(cargoBikeSlides), titleSource: { EN_US: 'Our bikes' } }],
      },
      billingAddress: {
        ...{ billingAddressType: 'PAID', companyName: 'Weserbote Kurier eG', costCenter: 'Messen 26', street: 'Kapitänsweg 8' },
        ...{ zipCode: '28201', city: 'Bremen', country: 'DE', phone: '+49 555 2100', wantHardcopy: true },
      },
      isAcceptTnC: true,
    },
  ],
  [
    'nina',
    30,
    {
      name: texts('Salt & Sail', 'Salz & Segel'),
      longName: texts('Salt & Sail Freight', 'Salz & Segel Fracht'),
      description: texts(
        'Two sailing barges that bring olive oil and coffee to the quay, and take parcels back.',
        'Zwei Segelkähne, die Olivenöl und Kaffee an den Kai bringen und Pakete wieder mitnehmen.',
      ),
      sponsor: 'silver',
      businessAreas: ['vehicles', 'energy'],
      ...{ website: 'https://salt-and-sail.test', email: 'nina@sample.test', phone: '+34 555 4410' },
      billingAddress: {
        ...{ billingAddressType: 'COMPANY', companyName: 'Salt & Sail', street: 'Muelle Sur 4', zipCode: '29001', city: 'Malaga' },
        country: 'ES',
      },
      isAcceptTnC: true,
    },
  ],
  [
    'person5',
    170,
    {
      state: 'REJECTED',
      name: texts('Varnholm University', 'Universität Varnholm'),
      description: texts('A stand for our students, if it costs nothing.', 'Ein Stand für unsere Studierenden, wenn er nichts kostet.'),
      exhibitor: 'standard',
      businessAreas: ['planning'],
      ...{ website: 'https://varnholm-university.test', email: 'transport@varnholm-university.test' },
      isAcceptTnC: true,
    },
  ],
];

/**
 * Appended after the three requests, so it becomes partner3 with the order number EXPO-0412-04.
 */
const accepted: Request = [
  'person34',
  410,
  {
    state: 'ACCEPTED',
    name: { EN_US: 'Mapplewick' },
    description: texts(
      'Maps of loading bays, drawn by people who have parked in them.',
      'Karten von Ladezonen, gezeichnet von Leuten, die dort gehalten haben.',
    ),
    exhibitor: 'standard',
    businessAreas: ['planning'],
    ...{ website: 'https://mapplewick.test', email: 'hello@mapplewick.test' },
    isAcceptTnC: true,
  },
];

/** Exhibitors that have booked a session. The last one has not said yet what it is about. */
const sessions: readonly (readonly [vendorId: string, accountId: string, eventId: string | null, hoursAgo: number])[] = [
  ['exhibitor15', 'person15', 'session2', 1330],
  ['exhibitor8', 'person17', 'session16', 1210],
  ['exhibitor1', 'person9', 'session6', 980],
  ['exhibitor26', 'person19', 'session20', 742],
  ['exhibitor20', 'person21', 'session10', 615],
  ['exhibitor7', 'person26', 'session26', 433],
  ['exhibitor0', 'vera', 'session28', 220],
  ['exhibitor5', 'person8', null, 49],
];

/** As in "SE-3001". */
const invoice = (number: number): Invoice => ({ invoiceNumber: { label: `SE-${3001 + number}` } });
/** As in "EXPO-0412-07". */
const orderNumber = (group: string, number: number) => `EXPO-${group}-${String(number + 1).padStart(2, '0')}`;

/** `more` is how many further sessions were booked. */
export function makePurchases(now: number, more = 0): readonly Purchase[] {
  const common = (id: string, purchaseOrderId: string, accountId: string, hoursAgo: number) => {
    const ctime = now - hoursAgo * HOUR;
    return { orgId: 'expo', purchaseOrderId, purchaseId: id, ctime, mtime: ctime, accountId };
  };
  // The index runs over both tables together: ben is partner0, nina partner1, person5 partner2 and
  // person34 partner3.
  const partners = [...requests, accepted].map(([accountId, hoursAgo, zygote], i): Purchase => {
    const id = `partner${i}`;
    // An accepted request points at the exhibitor that came of it. The others have none, so their
    // own id stands in, such as partner0.
    const vendorId = zygote.state === 'ACCEPTED' ? 'exhibitor11' : id;
    const purchase = { ...common(id, orderNumber('0412', i), accountId, hoursAgo), vendorId, zygote: { ...zygote, accountId } };
    // A missing state or address does not prevent billing. Of the four, partner0 (PAID) gets
    // SE-3001 and partner3 (accepted, no address) gets SE-3004, while partner1 (COMPANY) and
    // partner2 (REJECTED) get none, which leaves a gap in the numbers.
    const isBilled = zygote.state !== 'REJECTED' && zygote.billingAddress?.billingAddressType !== 'COMPANY';
    return { id, orgId: 'expo', purchase: { ...purchase, purchaseType: 'CREATE_VENDOR' }, invoice: isBilled ? invoice(i) : undefined };
  });
  // Each further slot borrows the exhibitor and account of a row above, has no session, and is at
  // least 1400 hours old, older than the oldest row at 1330. The cast is needed because slice
  // returns a plain array and loses the tuple type.
  const further = list(more, (i) => [...pick(sessions, i).slice(0, 2), null, 1400 + i] as unknown as (typeof sessions)[number]);
  // The fixed rows come first, so slot0 to slot7 keep their ids and numbers whatever the value of
  // more.
  const booked = [...sessions, ...further].map(([vendorId, accountId, eventId, hoursAgo], i): Purchase => {
    const id = `slot${i}`;
    const purchase = {
      ...common(id, orderNumber('0733', i), accountId, hoursAgo),
      purchaseType: 'VENDOR_SESSION' as const,
      vendorId,
      eventId,
    };
    // Slot invoices start at 20, clear of the partners' 0 to 3: slot0 gets SE-3021 and slot6
    // SE-3027. Without a session, as for slot7 and the further slots, there is no invoice.
    return { id, orgId: 'expo', purchase, invoice: eventId ? invoice(20 + i) : undefined };
  });
  return [...partners, ...booked];
}
